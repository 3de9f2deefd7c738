/*
 * Takes one raid through its fights and adds up the stars. Init turns the guards into a list of
 * rounds, and current walks along it. A fight starts in OnClickFightBtn, is counted in
 * FightResult, shown by MuseumSettlePanel and closed by FightEnd, which sets up the next. Between
 * FightResult and FightEnd isDecided is true, so that no fight counts twice and no new one begins.
 * The last fight reports the raid, but the player hears of it only after the panel has left.
 */
#include "game/modes/museum/raids/attack/MuseumSquarePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/attack/MuseumSettlePanel.h"
#include "game/modes/museum/raids/attack/RaidSettlement.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumSquarePanel)
SCREEN(MuseumSquarePanel, .hidesHealth = true, .hasMusic = true)

using AttackType = MuseumCombatProcess::AttackType;
enum : int { Rules = 3430, MuseumOf = 3437, TeamRules = 18020 };

/// What a star takes.
static int RulesOf(const MuseumCombatProcess &raid) { return raid.isTeam ? TeamRules : Rules; }

static void Note(std::string_view what, std::string_view value = "*") {
	TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", what, value);
}

void MuseumSquarePanel::Created() {
	constexpr int Attack = 3401;
	SquareBase::Created();
	SetText("FightBtn/Text", Word(Attack));
	heroPart = HeroPart::Removable;
	isParty = true;
	canDrag = false;
	isFullHP = true;
	newFightType = NewFightType::博物馆;
	projectionType = MuseumFormations::Attacks;
}

void MuseumSquarePanel::Init(std::shared_ptr<MuseumCombatProcess> raid) {
	constexpr int ForNobody = 3; // stars
	museumCombatProcess = std::move(raid);
	const Json &guards = museumCombatProcess->opponentDefenseFormation["battleFormation"],
	           &others = museumCombatProcess->opponentTeammateDefenseFormation["battleFormation"];
	for (int i = 1; i <= MuseumFormations::Formations; i++) {
		// A guard number without an entry is not fought for and counts three stars at once: with
		// two such numbers the raid starts with 6 more.
		auto *combat = museumCombatProcess->combatFormationDic.Find(i);
		if (!combat) {
			museumCombatProcess->totalStar += ForNobody;
			continue;
		}
		std::vector<Json> opponents{guards[AsText(i)]};
		if (combat->opponentTeammateFormationIndex > 0) opponents.push_back(others[AsText(i)]);
		fightRoundList.emplace_back(i, std::move(opponents),
		                            museumCombatProcess->GetTeammateFormationByIndex(combat->teammateFormationIndex));
	}
	// Has to come before InitFormationData, which reads the round at current and would go past the
	// end of an empty list.
	if (fightRoundList.empty()) return Leave();
	SetText("Raid/Whose", Format(Word(MuseumOf), museumCombatProcess->nickName));
	SetText("Raid/Rules", Word(RulesOf(*museumCombatProcess)));
	// Collects the line-ups that have fought in this raid, so it starts empty; OnClickFightBtn
	// fills it.
	Museum::Instance->setStatusValueFormationIndexList.clear();
	InitFormationData();
}

// The entry is there because Init makes rounds only for numbers it has found in the dictionary.
// Needs current to be inside the list.
int MuseumSquarePanel::OwnFormation() const {
	return museumCombatProcess->combatFormationDic.Find(fightRoundList[current].Round)->formationIndex;
}

// Preparing a fight

void MuseumSquarePanel::InitFormationData() {
	const FightRound &round = fightRoundList[current];
	// Without a partner's line-up in this round the player's own one fights. LoadHero and Apply
	// both go by this flag, so it is settled before the fight data are built.
	IsNeedLoadlineup = round.Teammate().IsNull();
	if (IsNeedLoadlineup) Museum::InitFormationProjection(projectionType, OwnFormation());
	InitFightData();
	SetText("Level", round.GetRoundString());
	SetText("Star/Text", AsText(museumCombatProcess->totalStar));
}

void MuseumSquarePanel::LoadHero() {
	const std::string *place = PlayerData::GetHero()->ProjectionDataDic.Find(KeyOf(projectionType));
	if (place && IsNeedLoadlineup) lineUp.Put(nullptr, BoardCell::Read(*place));
}

void MuseumSquarePanel::Apply() {
	const FightRound &round = fightRoundList[current];
	if (IsNeedLoadlineup) {
		SquareBase::Apply();
	} else {
		// A partner's line-up comes out of the round's JSON instead of the player's save, so
		// whatever heroes stood there are cleared first.
		newFightData->HeroSquareDic.Clear();
		PVPModule::AnalysisSquareData_3(*newFightData, round.Teammate());
		NewFightUnitCode::InitHeroMatrix(*newFightData);
	}
	// Follows both branches, once the heroes are in their squares. True means the heroes' side;
	// InitMonsterUnit passes false for the guards.
	round.ReadHPData(*newFightData, true);
}

void MuseumSquarePanel::InitMonsterUnit() {
	const FightRound &round = fightRoundList[current];
	newFightData->MonsterSquareDic.Clear();
	PVPModule::AnalysisSquareData_2(*newFightData, round.Opponent());
	round.ReadHPData(*newFightData, false);
}

// Fighting

void MuseumSquarePanel::OnClickFightBtn() {
	// The fight before is still waiting for FightEnd. Starting now would rebuild the data of a
	// round that is already counted.
	if (isDecided) return;
	InitFormationData(); // a fight that was left before it was decided has used up the last one
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	DailyBuff::DailyBuffModule::InitUnitDailyBuff(*newFightData);
	auto screen = Open<NewFightPanel>();
	if (!screen) return;
	screen->Init(0, newFightData, newFightType);
	int formation = OwnFormation();
	Museum::SetAllStatusValue(Museum::FormationKey(projectionType, formation), 0);
	auto &worn = Museum::Instance->setStatusValueFormationIndexList;
	// A line-up can fight more than once, but is listed once.
	if (!std::ranges::count(worn, formation)) worn.push_back(formation);
	isFight = true;
	switch (museumCombatProcess->attackType) {
	case AttackType::Attack:
		return museumCombatProcess->isTeam
		           ? Note("开始以集结形式掠夺", AsText(Museum::Instance->museumTeamInfo.rewardPercent))
		           : Note("掠夺");
	case AttackType::Revenge: return Note("复仇");
	case AttackType::Steal: return Note("盗窃");
	case AttackType::Recapture: return Note("夺回");
	}
}

/// With the last fight the raid is booked, before anybody has watched it.
void MuseumSquarePanel::FightResult(bool won, int fightRound) {
	constexpr int Most = 9; // stars
	// The exchange returns the old value, so a second call for the same fight ends here and adds
	// no stars.
	if (std::exchange(isDecided, true)) return;
	isWon = won;
	FightRound &round = fightRoundList[current];
	round.FightEnd(isWon, *newFightData);
	museumCombatProcess->star = round.Stars(*museumCombatProcess, isWon, *newFightData, fightRound);
	museumCombatProcess->totalStar += museumCombatProcess->star;
	Note(isWon ? "战斗胜利" : "战斗失败");
	// A round that has not ended is fought again, and earlier rounds have others behind them. With
	// three rounds, current 1 gives 2 < 3 and returns; current 2 gives 3 < 3, which is false, and
	// the raid is reported.
	if (!round.RoundIsEnd() || current + 1 < fightRoundList.size()) return;
	museumCombatProcess->totalStar = std::clamp(museumCombatProcess->totalStar, 0, Most);
	RaidSettlement::Report(museumCombatProcess);
}

void MuseumSquarePanel::ShowResult() {
	if (auto panel = Open<MuseumSettlePanel>()) panel->Init(isWon, museumCombatProcess->star);
}

/// Whoever looks away before the end has fought it all the same.
void MuseumSquarePanel::Frame() {
	// Stays true over many frames until FightEnd; asking for MuseumSettlePanel::Me keeps it from
	// opening one panel after another.
	if (isDecided && !NewFightPanel::Me && !MuseumSettlePanel::Me) ShowResult();
}

void MuseumSquarePanel::FightEnd() {
	if (!std::exchange(isDecided, false)) return;
	// An unfinished round keeps its place, and InitFormationData then sets up the same one again.
	if (fightRoundList[current].RoundIsEnd()) current++;
	if (current < fightRoundList.size()) return InitFormationData();
	// A pointer of its own, as Show needs the raid after Leave, when the panel's member may be
	// gone.
	auto raid = museumCombatProcess;
	Leave(); // the raid is over, whatever has come of the report
	RaidSettlement::Show(raid);
}

// Leaving

void MuseumSquarePanel::OnClose() {
	constexpr int AskLeave = 3433;
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(AskLeave), Word(Words::OK), Word(Words::Cancel), [] {
			// The answer can come after the panel has closed, so it is looked up through Me
			// instead of being captured.
			if (!Me) return;
			if (Me->isFight) Note("中途退出战斗");
			Me->Leave();
		});
}

// Calls the base directly and so skips the question that OnClose asks.
void MuseumSquarePanel::Leave() { SquareBase::OnClose(); }

void MuseumSquarePanel::OnClickHelpBtn() {
	if (auto hint = Open<SmallHintPanel>())
		hint->Init_2(Word(Words::Note), Word(RulesOf(*museumCombatProcess)), Word(Words::OK), "", {});
}

}
