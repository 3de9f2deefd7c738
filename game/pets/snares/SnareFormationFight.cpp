#include "game/fight/engine/NewFightType.h"
#include "game/fight/replay/FightMode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"

/// Whoever began the fight closes its screen.
static bool HandOver(NewFightPanel &screen) {
	int boss = screen.Data()->GroupMonsterGrowID;
	const int *challenges = PlayerData::Me->snaresSystem->SnaresExtraChallengeTimesDic.Find(AsText(boss));
	std::string label = Format("{0}_{1}", boss, challenges ? *challenges : 1);
	screen.RestoreHero();
	if (screen.fightEndCallback) screen.fightEndCallback(screen.fight->FightResult);
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    "陷阱", screen.IsWon() ? "抓捕额外挑战成功新战斗" : "抓捕额外挑战失败新战斗", label);
	return true;
}

static const FightMode::Of snare(NewFightType::陷阱挑战,
                                 {.leavesWounds = false, .stopsWorld = true, .handsOver = HandOver});
