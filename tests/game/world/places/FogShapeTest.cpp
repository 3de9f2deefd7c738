/*
 * Plays a boss fight that a hero cut down to 300 Hp must lose, restarts the game once he has
 * fallen, and checks that the resumed game has him alive, healed and back on the world map.
 */
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

/// Its screen promises that nothing is lost in this fight.
TEST(FogShape, SparesAHeroWhoseGameEndsAtItsLastBlow) {
	Game game;
	game.Begin("second-chain");
	WorldRecords::Progress().IsOpenCodeDoor = true;
	PlayerData::GetHero()->Hp = 300;
	for (const char *step :
	     {"tap SceneMapPanel/FunctionBtn/Export", "until WorldMapPanel/Boss/1012 10 tapping ExitPanel/True", "wait 2",
	      "tap WorldMapPanel/Boss/1012", "until SkillSetPanel 60 tapping Chapter2BossInfoPanel/Fight",
	      "tap SkillSetPanel/Fight"})
		ASSERT_EQ(PlayHand().Do(step), std::nullopt) << step;
	while (PlayerData::GetHero()->Hp > 0 && Clock::Real() < 300) Engine::Step(1 / 60.0f);
	// The defeat must not be recorded yet, or the restart would have nothing left to settle.
	ASSERT_FALSE(WorldRecords::Progress().IsDefeatedByMutants);

	ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
	game.Restart();
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	EXPECT_FALSE(LoadPanel::PanelIsActive("DeadPanel"));
	// He went into the fight with 300, so this much means he was healed.
	EXPECT_GT(PlayerData::GetHero()->Hp, 500);
	EXPECT_EQ(PlayHand().Do("until WorldMapPanel/MapElement/Purifier"), std::nullopt);
}
