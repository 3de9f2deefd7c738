/*
 * Plays the guided first defence in three window sizes, tapping only where the guide's hand
 * points. SetUp loads a saved game and taps on until the guide has its first step here, and Follow
 * checks the step number before each tap, so a skipped or repeated step shows at once.
 */
#include "game/world/WorldRecords.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/ui/Looks.h"

namespace {

/// In a window of that width and height.
class InvasionTutorial : public PlayingTest, public testing::WithParamInterface<std::pair<int, int>> {
protected:
	static int Step() { return WorldRecords::Progress().GuideID; }

	void SetUp() override {
		game.Begin("before-the-gate");
		UseScreen(GetParam().first, GetParam().second, 0);
		Do("bring HomeFunctionPanel/Image/Defend");
		Do("tap HomeFunctionPanel/Image/Defend");
		Do("until GuidePanel 20 tapping HintPlotPanel/BG");
		Do("listen");
	}
	/// The finger goes where the hand points, whatever lies there.
	void Follow(int step) {
		// Gives the hand time to arrive before its place is read.
		game.Pass(1.5);
		ASSERT_EQ(Step(), step);
		TakePicture(Format("gate-step-{0}-{1}", step, GetParam().first));
		Vec2 hand = Canvas::FromScreen(Canvas::ToScreen(Canvas::Node()->At("GuidePanel/Hand")->WorldPos()));
		// Canvas coordinates start in the middle, so half the size is the edge.
		EXPECT_TRUE(std::abs(hand.x) < Canvas::Size().x / 2 && std::abs(hand.y) < Canvas::Size().y / 2) << step;
		Do("follow");
	}
};

TEST_P(InvasionTutorial, IsWonByTappingWhereTheHandPoints) {
	for (int step = 101; step <= 104; step++) {
		// A failed ASSERT only leaves Follow itself; this wrapper ends the test too.
		ASSERT_NO_FATAL_FAILURE(Follow(step));
		Do("later 1h"); // longer than an attack takes to come
	}
	game.Pass(1.5);
	ASSERT_EQ(Step(), 105);
	Do("bring HomePanel/Image/BirthPoint/1/Icon");
	for (int step = 106; step <= 111; step++) ASSERT_NO_FATAL_FAILURE(Follow(step));
	ASSERT_EQ(InvasionRecords::Defences().size(), 1u);
	EXPECT_EQ(Lattice::CellOf(*InvasionRecords::Defences()[0]), (Cell{23, 21}));

	Do("until TaskChallengePanel/Star/3 120");
	Do("tap TaskChallengePanel/Ret");
	Follow(112);
	EXPECT_FALSE(IsOpen("GuidePanel"));
	EXPECT_FALSE(IsOpen("InvasionSettlePanel"));
}

INSTANTIATE_TEST_SUITE_P(In, InvasionTutorial,
                         testing::Values(std::pair{1024, 768}, std::pair{1920, 1080}, std::pair{1680, 720}));

} // namespace
