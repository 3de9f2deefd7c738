#include "tests/game/home/invasion/OnGuard.h"

using namespace InvasionRecords;

namespace {

constexpr int ArrowTower = 2200, Dog = 10030;

using InvasionRun = OnGuard;

TEST_F(InvasionRun, GoesFromTheStartToTheSettlementOnTheSecondMap) {
	Choose(201);
	ASSERT_TRUE(HomePanel::Me);
	ASSERT_TRUE(Build(ArrowTower, {20, 14}));
	ASSERT_TRUE(Post(Dog, {20, 15}));
	ASSERT_TRUE(StartRun());
	RunToEnd();
	EXPECT_EQ(Invasion().InvasionState, Scored);
	Settle();
	EXPECT_EQ(Invasion().InvasionState, Settled);
	SaveAndKill();
	EXPECT_EQ(Invasion().MapID, 1002);
	EXPECT_EQ(Errors(), "");
}

} // namespace
