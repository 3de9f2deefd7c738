/*
 * Moves things between the home backpack and the expedition's bag, and then sets out. A tap goes
 * through Choose, which moves a single thing directly and otherwise asks for a number; holding an
 * item always asks. Both paths end in Move, which changes the real lists and redraws both shelves.
 * Nothing is kept as a draft, so leaving the panel does not undo what was packed.
 */
#include "game/modes/expedition/OutChoosePropPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/expedition/OutChoosePetPanel.h"
#include "game/modes/expedition/bag/ItemCountPanel.h"
#include "game/modes/expedition/bag/Packing.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(OutChoosePropPanel)
SCREEN(OutChoosePropPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

namespace {

enum : int { AtHome = 2519, Packed = 2522, Advice = 2523, OtherCompanions = 2524, SetOutWithThese = 2525 };

// A reference to the player's own list, so that Packing::Move takes things out of the real store.
Records<PropInfo> &Home() { return PlayerData::GetbackpackInfo()->PropList; }

} // namespace

void OutChoosePropPanel::Created() {
	home = Find<BagShelf>("Left/Shelf");
	bag = Find<BagShelf>("Right/Shelf");
	home->tapped = [this](const auto &item) { Choose(item, true); };
	bag->tapped = [this](const auto &item) { Choose(item, false); };
	home->held = [this](const auto &item) { AskHowMany(item, true); };
	bag->held = [this](const auto &item) { AskHowMany(item, false); };
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Go", &OutChoosePropPanel::OnClickGo);
	OnClick("Reset", &OutChoosePropPanel::OnClickReset);
	SetText("Title", Word(Packed));
	SetText("Hint", Word(Advice));
	SetText("Left/T1", Word(AtHome));
	SetText("Right/T1", Word(Words::InTheBag));
	SetText("Go/Text", Word(SetOutWithThese));
	SetText("Reset/Text", Word(OtherCompanions));
}

void OutChoosePropPanel::Init(int Map) {
	GoMapID = Map;
	home->ShowTabs();
	bag->ShowTabs();
	ShowBoth();
}

void OutChoosePropPanel::ShowBoth() {
	home->Show(Home());
	bag->Show(OutMapSystem::Instance->outBackpack.propList);
	SetText("Right/Weight", WeightOf(OutMapSystem::Instance->outBackpack));
}

void OutChoosePropPanel::Choose(const std::shared_ptr<PropInfo> &item, bool intoBag) {
	// Into the bag, what fits is the limit; out of it, the whole stack. If 3 of 12 fit, the player
	// is asked; if 1 fits, it moves at once; if none does, he is told so. Equipment goes piece by
	// piece.
	int most = intoBag ? Packing::FitsIn(*item) : item->Num;
	if (most < 1) return Packing::TellNoRoom(*item);
	if (most == 1 || item->Type == PropType::Equipment) return Move(item, 1, intoBag);
	AskHowMany(item, intoBag);
}

void OutChoosePropPanel::AskHowMany(const std::shared_ptr<PropInfo> &item, bool intoBag) {
	// The item is held by the callback, and the panel is checked, since either may have left the
	// screen by the time of the answer.
	ItemCountPanel::Ask(item, intoBag, [=, self = Ref(this)](int count) {
		if (self) self->Move(item, count, intoBag);
	});
}

/// Each thing stays what it is: a worn axe comes home as worn as it was.
void OutChoosePropPanel::Move(const std::shared_ptr<PropInfo> &item, int count, bool intoBag) {
	if (intoBag) {
		// Limited again here, because holding an item skips the check in Choose.
		Packing::Move(item, std::min(count, Packing::FitsIn(*item)), Home(),
		              OutMapSystem::Instance->outBackpack.propList);
	} else {
		// What comes out is gathered first and then handed to BackpackModule one by one, so home
		// takes it in by its own rules instead of having its list written directly.
		Records<PropInfo> moved;
		Packing::Move(item, count, OutMapSystem::Instance->outBackpack.propList, moved);
		for (const auto &one : moved) BackpackModule::PutInBackpack(one);
	}
	ShowBoth();
}

void OutChoosePropPanel::OnClickGo() {
	// A refused entry leaves both panels and the packed bag as they are.
	if (!MapEntry::SetOut(GoMapID)) return;
	// Closed by name, as the choice of pets may still lie beneath this panel.
	LoadPanel::ClosePanel("OutChoosePetPanel");
	LoadPanel::ClosePanel(node);
}

void OutChoosePropPanel::OnClickReset() {
	// Passes the same map on, so the way back through the pets leads to the same expedition.
	if (auto company = Open<OutChoosePetPanel>()) company->Init(GoMapID, ScenarioType::新副本);
	LoadPanel::ClosePanel(node);
}
