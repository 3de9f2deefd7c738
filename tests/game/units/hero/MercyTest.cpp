/*
 * Plays a settled game with a weak hero and checks on which screens Mercy::Spares holds back a
 * deadly loss.
 */
#include "game/units/hero/Mercy.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tests/game/ui/Playing.h"

TEST_F(PlayingTest, NobodyDiesOfHungerBehindADialogThatHidesTheBars) {
	game.Begin("settled");
	PlayerData::GetHero()->Hp = 5;
	struct {
		const char *screen;
		bool isSpared;
	} cases[] = {{nullptr, false}, {"SmallHintPanel", false}, {"AchievementPanel", true}};
	for (auto &c : cases) {
		if (c.screen) LoadPanel::AddPanel(c.screen);
		game.Pass(0.5);
		// At 5 hit points a loss of 10 kills and a loss of 1 does not.
		EXPECT_EQ(Mercy::Spares(10), c.isSpared) << (c.screen ? c.screen : "the main screen");
		EXPECT_FALSE(Mercy::Spares(1)); // it is no cure
		if (c.screen) LoadPanel::ClosePanel(c.screen);
		game.Pass(0.5);
	}
}
