#include "engine/plays/PlayHand.h"
#include "game/items/BackpackModule.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldRecords.h"
#include "tests/Game.h"
#include "tests/player/Player.h"

#include <gtest/gtest.h>

/// The game is saved and killed as soon as the tutorial has come to that step.
class TutorialRestart : public testing::TestWithParam<int> {};

TEST_P(TutorialRestart, GoesOnAndTheFlotsamPaysOnce) {
	constexpr int Flotsam = 9, FlotsamHerd = 50000, AtHome = 25, Timber = 10002;
	Game game;
	game.Begin("washed-up");
	auto heaps = [] { return PlayerData::Me->RaceDic[AsText(FlotsamHerd)]->Num; };
	auto timber = [] { return BackpackModule::GetPropNum(PropType::Material, Timber); };
	int heapsBefore = heaps(), timberBefore = timber();
	int inTeam =
	    PlayerData::Me->RaceDic[AsText(FlotsamHerd)]->RaceModelList.back().Num; // the one that the hand points at

	Player().FollowTutorial(GetParam());
	ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
	game.Restart();
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	Player().FollowTutorial(AtHome);

	EXPECT_EQ(WorldRecords::Progress().GuideID, AtHome);
	EXPECT_EQ(WorldRecords::Whereabouts().MapID, 1000);
	EXPECT_EQ(WorldRecords::Progress().PassEventNumDic[AsText(Flotsam)], 1);
	EXPECT_EQ(heapsBefore - heaps(), inTeam);
	EXPECT_GE(timber() - timberBefore, inTeam);
}
INSTANTIATE_TEST_SUITE_P(UpToTheWayHome, TutorialRestart,
                         testing::Values(-1, 0, 1, 2, 3, 4, 5, 6, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23));

TEST(TutorialSkipped, PaysTheFlotsamThatLiesOnTheScreen) {
	constexpr int FlotsamHerd = 50000, SeeWhatTurnedUp = 14, Timber = 10002;
	Game game;
	game.Begin("second-start");
	auto &flotsam = *PlayerData::Me->RaceDic[AsText(FlotsamHerd)];
	auto timber = [] { return BackpackModule::GetPropNum(PropType::Material, Timber); };
	int heapsBefore = flotsam.Num, timberBefore = timber(), inTeam = flotsam.RaceModelList.back().Num;

	Player().FollowTutorial(SeeWhatTurnedUp);
	ASSERT_EQ(PlayHand().Do("until OtherEventPanel/Ret 20"), std::nullopt);
	EXPECT_EQ(timber(), timberBefore);
	ASSERT_EQ(PlayHand().Do("tap GuidePanel/Pass"), std::nullopt);
	EXPECT_EQ(heapsBefore - flotsam.Num, inTeam);
	EXPECT_GE(timber() - timberBefore, inTeam);
}
