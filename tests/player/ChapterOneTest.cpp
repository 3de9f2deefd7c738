/*
 * Plays the first chapter from a cleared save with a scripted player, and fails when that takes
 * too long or costs too many deaths. The save is cleared before the hero is created, and the hero
 * exists before the game is entered; then the player goes through tutorial, story and five scenes.
 * The limits are checked at the end, against his own counters and the game's clocks.
 */
#include "game/items/BackpackModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EnterGameModule.h"
#include "tests/Game.h"
#include "tests/player/Player.h"

#include <gtest/gtest.h>

/// By role and seed. With ALOUD set in the environment the player tells what he does.
class ChapterOne : public testing::TestWithParam<std::tuple<int, int>> {};

TEST_P(ChapterOne, IsClearedWithWhatIsFoundAndMade) {
	constexpr int FirstTaskAboutPets = 14, Draughts = 3;
	auto [role, seed] = GetParam();
	Game game;
	Random::Seed(seed);
	LoadPanel::ClosePanel("StatementPanel");
	FileSaveData::Me->FileList[0] = "new";
	PlayerData::Clear();
	Hero::CreateHero(0, role, "Ann");
	EnterGameModule::CreateGame();

	Player player;
	player.thinksAloud = std::getenv("ALOUD");
	player.FollowTutorial();
	player.FollowStory(7);
	// Taken here, between the two stretches of the story, because the clock runs on through the
	// second.
	double minutesToBoar = Clock::Real() / 60;
	player.FollowStory(FirstTaskAboutPets);
	for (int scene = 1001; scene <= 1005; scene++) player.ClearScene(scene);

	std::cout << Format("role {0}, seed {1}: first boar after {2} min; {3} days, {4} min, {5} fights, {6} sleeps, {7} "
	                    "deaths, waited {8} s at most\n",
	                    role, seed, Fixed(minutesToBoar, 1), TimeSchedule::GetDay(), Truncate(Clock::Real() / 60),
	                    player.fights, player.nights, player.deaths, Truncate(player.longestWait));
	EXPECT_LT(minutesToBoar, 10);
	EXPECT_LT(player.deaths, Draughts);
	EXPECT_LE(TimeSchedule::GetDay(), 14);
	EXPECT_LT(player.longestWait, 15 * 60);
}
// Two roles with three seeds each make six runs.
INSTANTIATE_TEST_SUITE_P(FreeRoles, ChapterOne, testing::Combine(testing::Values(1, 2), testing::Values(1, 2, 3)));
