/*
 * Fights one round of the wheel battle from the world map, offered after scene 1009 until the
 * record counts as cleared.
 */
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/world/WorldRecords.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

static const WheelBattle::WheelBattle &Record() { return *WheelBattle::WheelBattle::Instance; }

bool EchoValley::IsOffered() {
	constexpr int SceneBefore = 1009;
	return WorldRecords::IsPassed(SceneBefore) && !Record().IsCleared();
}

bool EchoValley::Play(Player &player) {
	if (!WorldMap::Enter(player)) return false;
	Tap("WorldMapPanel/StrengthenBuild/7");
	// A plot may come first; its background is tapped until the challenge panel shows.
	Do("until WheelBattleChallengePanel 20 tapping HintPlotPanel/BG");
	Tap("WheelBattleChallengePanel/Content/Right/Challenge");
	Formation::Fight(player, "WheelBattleSquarePanel", "WheelBattleSettlePanel");
	return true;
}

// One level is enough, so the goal can be met while the valley is still offered.
bool EchoValley::IsGoalReached() { return Record().maxLevel > 0; }
