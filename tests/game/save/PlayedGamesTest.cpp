/*
 * Resumes saves of real games and checks that they go on, and that they leave no trace in a game
 * begun after them. Each folder is entered twice, so the second entry reads what the first one
 * saved. The other test takes the files of a new game begun right after a played one and compares
 * them with those of a new game begun after a restart; NewGameFiles makes the two comparable by a
 * fixed seed and by clearing the times of the present.
 */
#include "tests/game/save/PlayedGames.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/PlayerData.h"
#include "game/save/files/SlotFile.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

#include <gmock/gmock.h>

TEST(PlayedGames, OfEarlierVersionsLoadAndGoOn) {
	struct {
		const char *folder;
		int task, day;
		double date;
	} const cases[] = {{"before-the-maps", 7, 2, 0},
	                   {"middle-of-the-story", 25, 4, 0},
	                   {"end-of-the-story", 30, 15, 0},
	                   {"after-a-month", 30, 127, AfterPlayedGames}};
	for (auto [folder, task, day, date] : cases) {
		SCOPED_TRACE(folder);
		Game game;
		CopyPlayedGame(folder, game.data.path);
		// A date of 0 leaves the clock as it is; for the last folder it is moved on to when the
		// saves had been made, and never back.
		Clock::SetDate(std::max(Clock::Date(), date));
		int64_t time = 0;
		for (int entry = 0; entry < 2; entry++) {
			game.Restart();
			ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
			EXPECT_EQ(PlayerData::Me->mainTaskInfo->TaskID, task);
			EXPECT_EQ(PlayerData::GetWorldInfo()->Day(), day);
			// The first entry only needs a time above 0. The second must lie beyond the end of the
			// first, which shows that its progress was saved.
			EXPECT_GT(PlayerData::GetWorldInfo()->TheWorldTimeLong, time);
			game.Pass(5);
			time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
			ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
			EXPECT_THAT(Files::Read(Log::GetLogPath()).value_or(""), Not(testing::HasSubstr("Error")));
		}
	}
}

/// A game that is begun now, as its six files would have it.
static std::vector<std::string> NewGameFiles() {
	LoadPanel::ClosePanel("MainPanel"); // as the end of a game does
	Random::Seed(5);
	EnterNewGame(false);
	// The present moment
	PlayerData::Me->homeInvasion->InitTime = 0;
	PlayerData::Me->handyManSystem->TrialPassTime = PlayerData::Me->handyManSystem->UpdateBossTime = 0;
	std::vector<std::string> files;
	for (const SlotFile &file : SlotFile::All()) files.push_back(file.Text(0, nullptr));
	return files;
}

TEST(PlayedGames, LeaveNothingToTheNextOfTheSameRun) {
	Game game;
	CopyPlayedGame("end-of-the-story", game.data.path);
	game.Restart();
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	// Set by hand, so that there is surely something a new game has to clear.
	IslandAssassin::IslandAssassin::Instance->IsLook = true;
	game.Pass(20);
	ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
	std::vector<std::string> second = NewGameFiles();
	EXPECT_FALSE(IslandAssassin::IslandAssassin::Instance->IsLook);

	game.Restart();
	game.Pass(5);
	std::vector<std::string> fresh = NewGameFiles();
	for (size_t i = 0; i < fresh.size(); i++) EXPECT_EQ(second[i], fresh[i]);
}
