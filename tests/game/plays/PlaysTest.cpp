/*
 * Checks the two tools that other tests and plays stand on: games prepared from a JSON
 * description, and scripts of commands that are run against the game. Both report trouble as a
 * value, a text or an exit code, and the tests provoke that trouble as well as the good case.
 */
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/plays/PlayRunner.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/units/HeroInfo.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

TEST(PreparedGames, SayHowTheyDifferFromANewOne) {
	Game game;
	auto describe = [&](const std::string &name, const char *text) {
		Files::Write(game.data / (name + ".json"), text);
		return game.data / (name + ".json");
	};
	// Save returns the complaint, or nothing when it went well. A misspelt field is named with its
	// path, so it cannot be passed over in silence.
	EXPECT_THAT(*PreparedGame::Save(describe("typo", R"({"game": {"hero": {"Gould": 5}}})")), HasSubstr("hero.Gould"));
	EXPECT_THAT(*PreparedGame::Save(describe("circle", R"({"like": "circle"})")), HasSubstr("like itself"));

	game.Restart();
	describe("base",
	         R"({"items": [[1, 10060, 2]], "game": {"hero": {"Gold": 5}, "explorationSchedule": {"GuideID": 50}}})");
	auto file =
	    describe("rich", R"({"like": "base", "role": 2, "items": [[1, 10060, 1]], "game": {"hero": {"Gold": 9}}})");
	ASSERT_EQ(PreparedGame::Save(file), std::nullopt);
	game.Restart();
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	EXPECT_EQ(PlayerData::GetHero()->ID, 2);
	EXPECT_EQ(PlayerData::GetHero()->Gold, 9);
	// Items of both descriptions add up, 2 from "base" and 1 from "rich", while a plain value such
	// as Gold is replaced: 9, not 5.
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10060), 3);

	double before = TimeFormat::GetNowSecondsTime();
	ASSERT_EQ(PlayHand().Do("later 1.5h"), std::nullopt);
	EXPECT_NEAR(TimeFormat::GetNowSecondsTime() - before, 5400, 1);
	// A number without a unit is refused.
	EXPECT_NE(PlayHand().Do("later 3"), std::nullopt);
}

TEST(Plays, FailWhenTheGameLogsWhatTheyDoNotExpect) {
	TempFolder folder;
	Files::Write(folder / "waiting.play", "wait 0.1\n");
	auto play = [&](const char *lines) {
		// Written anew for each run. The damaged file makes the game log a complaint, which fails
		// a play that does not expect it.
		Files::Write(folder / "SaveResult.txt", "torn");
		Files::Write(folder / "test.play", lines);
		std::string before = std::filesystem::current_path();
		std::filesystem::current_path(folder.path); // where the picture of a failure goes
		int code = PlayRunner({Paths::Packaged() + "/../keldmoor", {"--headless", "--data", folder.path}, "2026-03-02"})
		               .Run(folder / "test.play");
		std::filesystem::current_path(before);
		return code;
	};
	EXPECT_EQ(play("include waiting.play\n"), 1);
	EXPECT_EQ(play("expect something else\ninclude waiting.play\n"), 1);
	EXPECT_EQ(play("expect SaveResult\noptions --language en\ninclude waiting.play\nsee StatementPanel fraud\n"), 0);
	// A play that includes itself must come to an end with a failure.
	EXPECT_EQ(play("include test.play\n"), 1);
}
