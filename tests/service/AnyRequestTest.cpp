#include "tests/fuzz/AnyRequest.h"

#include "game/config/CSVManager.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

TEST(AnyRequest, CountsOnceAndCanBeTakenBack) {
	Game game;
	CSVManager::LoadAll("tab");
	AnyRequest players(game.data / "service", "any request");
	for (int i = 0; i < 1000; i++) ASSERT_EQ(players.Ask(), "") << "after " << i;
	EXPECT_GT(players.Given(), 100);
}
