/*
 * Settles a 陷阱挑战 fight: the result goes to the statistics with the boss ID and its stored level,
 * then to the boss dialog if one is open.
 */
#include "engine/base/Texts.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/pets/snares/SnaresBossPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"

static void Settle(FightSimulation &fight) {
	bool isWon = fight.FightResult == FightSimulation::Won;
	int boss = fight.fightData->GroupMonsterGrowID;
	const int *challenges = PlayerData::Me->snaresSystem->SnaresExtraChallengeTimesDic.Find(AsText(boss));
	// Sent before the dialog hears of it, because a win raises the stored level there.
	TalkingDataMoudle::GameMonitorByKeyValuePair("陷阱", isWon ? "抓捕额外挑战成功新战斗" : "抓捕额外挑战失败新战斗",
	                                             Format("{0}_{1}", boss, challenges ? *challenges : 1));
	if (SnaresBossPanel::Me) SnaresBossPanel::Me->FormationIsDecided(isWon);
}

static const FightSimulation::Report report(NewFightType::陷阱挑战, nullptr, Settle);
