/*
 * Carries the steps that the relic puzzles share: loading the relic, showing a reward, punishing,
 * fighting and finishing. Begin has to come first, as it sets the lavaRelicData that the fight and
 * Finish use. The reward and fight callbacks hold a Ref to the panel and do nothing if it is gone
 * when they are called.
 */
#include "game/modes/exploration/lava/LavaRelicPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/RoleController.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"

namespace NewMap_2::LavaMap {

SCREEN(LavaRelicPanel, .taps = Screen::Guided)

void LavaRelicPanel::Begin(int relic) {
	lavaRelicData = LavaRelicManager::Instance->GetLavaRelic(relic);
	lavaRelicData->InitData();
	// The caller goes on after this return, so it has to test the row itself before it uses it.
	if (!lavaRelicData->lava_Relic_Def) return LoadPanel::ClosePanel(node);
	if (RoleController::Me) RoleController::Me->BeginWork(this);
	SetText("Title", lavaRelicData->GetRelicName());
	OnClick("Ret", &LavaRelicPanel::OnClose);
	OnClick("Help", [help = lavaRelicData->GetHelpDesc()] {
		if (auto panel = Open<LongHintPanel>()) panel->Init(Word(Words::Note), help);
	});
	TalkingDataMoudle::GameMonitorByKeyValuePair("熔岩", Format("遗迹{0}进入", relic), "*");
}

void LavaRelicPanel::PuzzleDrop(const Records<PropInfo> &items, std::function<void()> taken) {
	auto panel = Open<OutMapEventSettlePanel>();
	// If the reward window does not open, the puzzle still goes on.
	if (!panel) return taken();
	panel->Init(Word(Words::YouReceived), items, [self = Ref(this), taken = std::move(taken)](int) {
		if (self) taken();
	});
}

void LavaRelicPanel::Punish(int text, std::function<void()> ended) {
	auto fight = [self = Ref(this), ended = std::move(ended)] {
		// The outcome is dropped: won or not, the puzzle continues in the same way. The false
		// means he may not leave the first line-up.
		if (self) self->Fight([ended](bool) { ended(); }, false);
	};
	if (auto warning = Open<SmallHintPanel>())
		warning->Init_2(Word(Words::Note), Word(text), Word(Words::Confirm), "", fight);
}

void LavaRelicPanel::Fight(std::function<void(bool)> ended, bool mayLeave) {
	auto end = [self = Ref(this), ended](int result) {
		if (!self) return;
		// A lost fight is offered again only while the hero has health left, and now with mayLeave
		// at its default of true. At 0 health, or with a result that is neither lost nor won,
		// `ended` hears false.
		if (result == FightSimulation::Lost && PlayerData::GetHero()->Hp > 0) return self->Fight(ended);
		ended(result == FightSimulation::Won);
	};
	if (auto lineUp = Open<AutumnSquarePanel>()) lineUp->Init_EventID(lavaRelicData->GetErrorEvent(), end, mayLeave);
}

void LavaRelicPanel::Finish() {
	lavaRelicData->IsFinish = true;
	LavaRelicManager::Instance->FinishRelic(lavaRelicData->ID);
	// The callback is taken out before it is called, so a second Finish cannot run it again.
	if (auto callback = std::exchange(FinishCallBack, {})) callback();
}

void LavaRelicPanel::OnClose() { LoadPanel::ClosePanel(node); }

} // namespace NewMap_2::LavaMap
