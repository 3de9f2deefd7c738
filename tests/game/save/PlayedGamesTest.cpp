#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"
#include "tests/game/save/PlayedGames.h"

#include <gmock/gmock.h>

TEST(PlayedGames, OfEarlierVersionsLoadAndGoOn) {
	struct {
		const char *folder;
		int task, day;
	} const cases[] = {{"before-the-maps", 7, 2}, {"middle-of-the-story", 25, 4}, {"end-of-the-story", 30, 15}};
	for (auto [folder, task, day] : cases) {
		SCOPED_TRACE(folder);
		Game game;
		CopyPlayedGame(folder, game.data.path);
		int64_t time = 0;
		for (int entry = 0; entry < 2; entry++) {
			game.Restart();
			ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
			EXPECT_EQ(PlayerData::Me->mainTaskInfo->TaskID, task);
			EXPECT_EQ(PlayerData::GetWorldInfo()->Day(), day);
			EXPECT_GT(PlayerData::GetWorldInfo()->TheWorldTimeLong, time);
			game.Pass(5);
			time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
			ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
			EXPECT_THAT(Files::Read(Log::GetLogPath()).value_or(""), Not(testing::HasSubstr("Error")));
		}
	}
}
