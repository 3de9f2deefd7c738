/*
 * Fights the world boss once per call of Play, from the main panel through to the reward.
 * IsOffered judges by the record as it stands; Play looks at it again when the boss's panel is
 * open and throws EnoughForToday if no fight is left.
 */
#include "game/app/text/TimeFormat.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "game/world/WorldRecords.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"
#include "tests/month/pastimes/Evenings.h"

using namespace Finger;

bool WorldBoss::IsOffered() {
	const BossOfWorld &boss = BossOfWorldModule::Record();
	// A record that is not open yet, or whose last day is not today, may show no fights although
	// there are some, so it does not rule the boss out.
	return See("MainPanel/RightDown/BossOfWorld") && BossOfWorldModule::BossOfWorldIsOpen() &&
	       (!boss.IsOpen || boss.HaveFightTimes > 0 || boss.LastGetTimesDay != TimeFormat::GetNowDay());
}

bool WorldBoss::Play(Player &player) {
	Tap("MainPanel/RightDown/BossOfWorld");
	Do("until BossOfWorldPanel/Right/ResidualsTimes 20 tapping RankRewardPanel/Button");
	if (BossOfWorldModule::Record().HaveFightTimes == 0) throw EnoughForToday("no fight with the world boss is left");
	Tap("BossOfWorldPanel/Right/Fight");
	Tap("BossOfWorldPanel/FightHintUI/True");
	// Counted before the wait, so a fight that never reaches its reward panel is counted too.
	player.fights++;
	Do("until BossOfWorldRewardPanel 150 tapping BossOfWorldFightPanel/Button");
	Tap("BossOfWorldRewardPanel/Button");
	player.Note("has hurt the world boss");
	return true;
}

bool WorldBoss::IsGoalReached() { return BossOfWorldModule::Record().AllHadFightTimes > 0; }
