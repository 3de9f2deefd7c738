/*
 * Shows how a tournament battle ended and goes on after ten seconds. Init ends the fight at
 * PeakPVP and reads the result from battleData; if there is none yet, the waiting panel takes this
 * one's place. Frame counts down to the same step as the button, OnClickNext, which opens the
 * waiting panel while battles go on and then closes this panel and the fight. The fight kept by
 * Init is for the report behind the other button.
 */
#include "game/modes/tournament/screens/PeakPVPSettlePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/fight/replay/FightReportPanel.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/modes/tournament/screens/BattleLines.h"
#include "game/modes/tournament/screens/PeakPVPAwaitPanel.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPSettlePanel)

void PeakPVPSettlePanel::Created() {
	Singleton_Simple::Created();
	OnClick("Normal/Button", &PeakPVPSettlePanel::OnClickNext);
	OnClick("Normal/Look", &PeakPVPSettlePanel::OnClickLookBtn);
}

void PeakPVPSettlePanel::Init(std::shared_ptr<NewFightData> fight) {
	enum : int { Score = 3303, HadNoFoe = 3327, Figures = 2292 };
	using Battle = PeakPVPBattleData;
	const Battle &battle = PeakPVP::Instance->battleData;
	// Since battle is a reference, the lines below also see what this call changes in it.
	PeakPVP::Instance->FightEnd();
	if (battle.roundResult_BattleResult == Battle::NoResult) {
		Open<PeakPVPAwaitPanel>();
		return OnClose();
	}
	fightData = std::move(fight);
	fightResult = battle.battleResult_BattleResult;
	At("Normal")->Show(true);
	// Whatever is not a defeat shows as won, a bye too.
	At("Normal/Win")->Show(fightResult != Battle::Lost);
	At("Normal/Fail")->Show(fightResult == Battle::Lost);
	At("Normal/Look")->Show(bool(fightData));
	SetText("Normal/Look/Text", Word(Figures));
	SetText("Normal/Button/Text", Word(Words::Confirm));
	SetText("Normal/Result", Word(fightResult == Battle::Bye    ? HadNoFoe
	                              : fightResult == Battle::Lost ? Words::Defeat
	                                                            : Words::Victory));
	// Only a defeat that was really fought gets a reason; without a fight there is nothing to read
	// it from.
	SetText("Normal/Reason", fightData && fightResult == Battle::Lost ? SettlePanel::RoundsAreOver(*fightData) : "");
	SetText("Normal/Stage", PeakPVPBaseInfo::GetStageString(battle.matchStage_BattleResult));
	SetText("Normal/BattleCount", BattleLines::Count());
	SetText("Normal/Round", BattleLines::Round());
	int score = battle.score_BattleResult, change = battle.scoreModify_BattleResult;
	// The score already holds the change: 1020 with a change of 20 reads "1020 (1000+20)", and
	// with -20 "1020 (1040-20)". A negative number brings its own sign.
	SetText("Normal/Score", Format("{0}{1}{2} ({3}{4}{5})", Word(Score), Word(Words::Colon), score, score - change,
	                               change < 0 ? "" : "+", change));
}

void PeakPVPSettlePanel::Frame() {
	constexpr int BackIn = 3331; // a text
	timer -= Clock::Step();
	SetText("Normal/Hint", Format("---{0}{1}---", Word(BackIn), int(timer)));
	if (timer <= 0) OnClickNext();
}

/// Of this evening, or of the whole cup.
static bool WasHisLast() {
	constexpr int FirstKnockout = 3;
	const PeakPVPBattleData &battle = PeakPVP::Instance->battleData;
	int stage = battle.matchStage_BattleResult;
	// With a target of stage 4, a defeat in stage 2 is not the last battle, but one in stage 3 is;
	// stage 4 is the last however it ends.
	return stage >= PeakPVP::Instance->peakPVPBaseInfo.targetMatchStage ||
	       (stage >= FirstKnockout && battle.battleResult_BattleResult == PeakPVPBattleData::Lost);
}

void PeakPVPSettlePanel::OnClickNext() {
	constexpr int EveningIsCounted = 9910; // a text
	if (PeakPVP::Instance->IsInBattles()) {
		auto wait = Open<PeakPVPAwaitPanel>();
		// Only for one who has no further battle are the usual waiting words replaced.
		if (wait && WasHisLast()) wait->Init(Word(EveningIsCounted));
	}
	OnClose();
}

void PeakPVPSettlePanel::OnClose() {
	LoadPanel::ClosePanel(node);
	LoadPanel::ClosePanel("NewFightPanel");
}

void PeakPVPSettlePanel::OnClickLookBtn() {
	if (auto report = fightData ? Open<FightReportPanel>() : Ref<FightReportPanel>())
		report->Init(fightResult, 0, fightData, NewFightType::巅峰对决);
}

} // namespace PeakPVP
