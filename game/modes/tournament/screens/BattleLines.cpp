/*
 * Builds the short texts about stage, battles and round from what PeakPVP holds at the moment of
 * the call, so a text must be fetched again after a change.
 */
#include "game/modes/tournament/screens/BattleLines.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/tournament/PeakPVP.h"

namespace PeakPVP {

// Joins a label, a colon and a fraction, so that 2 of 5 ends in "2/5".
static std::string Part(int word, int now, int all) {
	return Format("{0}{1}{2}/{3}", Word(word), Word(Words::Colon), now, all);
}

std::string BattleLines::Stage() {
	return PeakPVPBaseInfo::GetStageString(PeakPVP::Instance->peakPVPBaseInfo.matchStage);
}
std::string BattleLines::Count() {
	constexpr int Matches = 3323; // a text
	const PeakPVPBaseInfo &cup = PeakPVP::Instance->peakPVPBaseInfo;
	return Part(Matches, cup.stageBattleCount, cup.stageNeedBattleCount);
}
std::string BattleLines::Round() {
	constexpr int Rounds = 3302; // a text
	const PeakPVPBattleData &battle = PeakPVP::Instance->battleData;
	return Part(Rounds, battle.currentRound, battle.totalRound);
}

} // namespace PeakPVP
