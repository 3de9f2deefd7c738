/*
 * Switches between the pages of the arcane weapon screen and keeps the amounts at the top up to
 * date. One table ties the tabs to modes and page nodes, and all switching goes through
 * OnClickMode. The saved filters are prepared before the first page is shown. Opening the screen
 * also clears the red point, and weapons that arrive while it is open do not bring it back.
 */
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/views/TotemShopPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"

namespace Entry {

COMPONENT_NAME(ArcaneWeaponPanel)
SCREEN(ArcaneWeaponPanel, .taps = Screen::Guided)

using enum ArcaneWeaponPanel::ModeEnum;

// The order here is that of the tabs, "Top/1" being the first row. It differs from ModeEnum, where
// Synthesis comes before BreakDown, so a tab number cannot be cast to a mode.
static constexpr struct {
	ArcaneWeaponPanel::ModeEnum mode;
	const char *page;
} Pages[] = {{Wear, "HomePage"},
             {Warehouse, "Warehouse"},
             {BreakDown, "BreakDown"},
             {Synthesis, "Synthesis"},
             {Refining, "Refined"}};

/// Makes the lists of the saved filters, which then stay where they are as long as the screen is open.
static void InitFilterData() {
	auto &store = *ArcaneWeaponWarehouse::Instance;
	for (int type : {Live, Fight}) {
		// Indexing alone creates an entry that is missing; one that is already there keeps its
		// contents.
		for (auto *levels : {&store.BreakDownFilterLevel, &store.SynthesisFilterLevel}) (*levels)[AsText(type)];
		for (auto *effects : {&store.BreakDownFilterEffect, &store.SynthesisFilterEffect}) (*effects)[AsText(type)];
	}
}

void ArcaneWeaponPanel::Created() {
	InitFilterData();
	ArcaneWeaponManager::IsShowRedPoint = false;
	// Whoever buys one here has seen it, too.
	ArcaneWeaponManager::came->Add(*this, [] { ArcaneWeaponManager::IsShowRedPoint = false; });
	for (int tab = 1; tab <= int(std::size(Pages)); tab++)
		OnClick("Top/" + AsText(tab), [this, tab] { OnClickMode(Pages[tab - 1].mode); });
	OnClick("Exchange", [] { Open<TotemShopPanel>(); });
	OnClick("Gift", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::秘器);
	});
	OnClick("Help", [this] { OnClickHelp(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	At("Animation")->Show(false);
	// The mode starts as InformationDisplay, which has no page, so this first call is not dropped
	// as a repeat.
	OnClickMode(Wear);
}

void ArcaneWeaponPanel::OnClickMode(ModeEnum next) {
	if (next == mode) return;
	mode = next;
	for (int tab = 1; tab <= int(std::size(Pages)); tab++) {
		ShowAsTab(At("Top/" + AsText(tab)), Pages[tab - 1].mode == mode);
		// All pages are hidden before the right one is shown, so two are never visible together.
		At(Pages[tab - 1].page)->Show(false);
	}
	for (auto &page : Pages)
		if (page.mode == mode) At(page.page)->Show(true);
}

void ArcaneWeaponPanel::Frame() {
	constexpr int Dust = 10092;
	SetText("Property/Prop/Num", AsText(BackpackModule::GetPropNum(PropType::Material, Dust)));
	SetText("Property/Gold/Num", AsText(PlayerData::GetHero()->Gold));
	SetText("Property/Diamond/Num", DiamondCount::Text());
}

void ArcaneWeaponPanel::OnClickHelp() {
	// The texts follow each other from 3693, so OfRefining is 3696. Wear and Warehouse share the
	// general one.
	enum { General = 3693, OfBreaking, OfCombining, OfRefining };
	int text = mode == BreakDown   ? OfBreaking
	           : mode == Synthesis ? OfCombining
	           : mode == Refining  ? OfRefining
	                               : General;
	if (auto help = Open<LongHintPanel>()) help->Init(Word(Words::Note), Word(text));
}

void ArcaneWeaponPanel::AnimationPlay(std::function<void()> callBack) { Run(Glow(std::move(callBack))); }

// Waits 0.6 seconds between showing and hiding the glow. The callback may be empty, and runs after
// the glow is gone.
Task ArcaneWeaponPanel::Glow(std::function<void()> callBack) {
	At("Animation")->Show(true);
	co_await Seconds(0.6f);
	At("Animation")->Show(false);
	if (callBack) callBack();
}

} // namespace Entry
