/*
 * Shows two lists in one panel, the layers and the levels of one layer, and tmp_SelectLayer tells
 * which is on. Show rebuilds the entries from what Suggestions has loaded. A tap on a layer calls
 * Show again, while a tap on a level fetches the snapshots and opens them in a panel of their own.
 */
#include "game/modes/wheelbattle/SuggestBrowserPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/wheelbattle/StageRewardsPanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleSuggestDataPanel.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/wheel_battle_def.h"

namespace WheelBattle {

COMPONENT_NAME(SuggestBrowserPanel)
SCREEN(SuggestBrowserPanel, .taps = Screen::Guided)

namespace {
enum : int { WinningLineUps = 2739, NobodysYet = 13320 };
constexpr const char *Entries = "Scroll View/Viewport/Content";
} // namespace

void SuggestBrowserPanel::Created() {
	SetText("RewardHelp/Text", Word(Words::Rewards));
	// From the levels back to the layers, and from there out of the panel.
	OnClick("Ret", [this] { tmp_SelectLayer ? Show(0) : LoadPanel::ClosePanel(node); });
	OnClick("RewardHelp", [this] {
		if (auto rewards = Open<StageRewardsPanel>()) rewards->Init(tmp_SelectLayer);
	});
}

void SuggestBrowserPanel::Show(int layer) {
	const Suggestions &all = WheelBattle::Instance->suggestions;
	tmp_SelectLayer = layer;
	At("RewardHelp")->Show(layer > 0);
	SetText("Title", layer ? WheelStages::LayerName(layer) : Word(WinningLineUps));
	DeleteNoUsePanel::DeleteChild(At(Entries), "");
	for (auto *stage : WheelStages::GetLayerAllLevel(layer)) {
		int level = stage->level();
		AddEntry(level, DescFormat::GetDesc(stage->name()), all.HasAny(layer, level), [=] {
			// The inner callback captures nothing, so a late answer does not depend on this panel.
			Suggestions::GetLevelSuggestData(layer, level, [](const SuggestLevelData &found) {
				// Can be empty although the entry was open: SetDetailedInfo drops those without a
				// snapshot.
				if (found.suggestDataList.empty()) return Toast(NobodysYet);
				if (auto panel = Open<WheelBattleSuggestDataPanel>()) panel->Init(found);
			});
		});
	}
	if (layer) return;
	// Layers are counted up from 1 until one has no levels, so a gap in their numbers would hide
	// all layers after it.
	for (int one = 1; !WheelStages::GetLayerAllLevel(one).empty(); one++)
		AddEntry(one, WheelStages::LayerName(one), all.HasAny(one), [=, this] { Show(one); });
}

void SuggestBrowserPanel::AddEntry(int number, const std::string &name, bool isOpen, std::function<void()> open) {
	NodeRef item = PanelUtil::CloneObj(At("Item"), At(Entries));
	// The guide looks up the first layer by this name.
	item->name = AsText(number);
	item->Find<Text>("Name")->text = name;
	item->At("Lock")->Show(!isOpen);
	item->Find<Button>("")->click.Set(isOpen ? std::move(open) : [] { Toast(NobodysYet); });
}

Vec3 SuggestBrowserPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	// Entry "1" is a layer only while the layers are listed; among the levels it would be the
	// first level.
	case 3106: return PositionOf(tmp_SelectLayer ? NodeRef() : At(Entries)->Child("1"));
	case 3107: return PositionOf(At("RewardHelp"));
	// Two steps for one button: the first tap leads back to the layers, the second closes the
	// panel.
	case 3109:
	case 3110: return PositionOf(At("Ret"));
	default: return PositionOf({});
	}
}

} // namespace WheelBattle
