/*
 * Plays the part of the tutorial that takes place at home, from a prepared save, by doing what a
 * player would: tapping where the guiding hand points and clicking through the stories.
 * FollowUntil drives this until GuideID reaches a step, and ExpectFinished then asks for the
 * results. The variants change the window, spend as much as possible on the way, or restart the
 * game at each step in turn.
 */
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/game/home/AtHome.h"
#include "tests/game/ui/Looks.h"

using WorldRecords::Progress;

namespace {

constexpr int FirstStep = 24, AfterTheLast = 50;

class TutorialAtHome : public AtHome {
protected:
	// Does not call AtHome::SetUp; the prepared save alone decides what the player has and which
	// step he is at.
	void SetUp() override { game.Begin("tutorial-at-home"); }

	/// Taps where the hand points, and through the stories, until that step has come.
	void FollowUntil(int step) {
		// The 300 rounds and HasFailure end a tutorial that is stuck or already failing. A story
		// is dealt with first because it lies over the button the hand points to.
		for (int tries = 0; tries < 300 && !HasFailure() && Progress().GuideID < step; tries++) {
			if (IsOpen("HintPlotPanel")) {
				hand.Do("tap HintPlotPanel/BG");
			} else if (IsOpen("TalentSkillPanel")) {
				Do("tap TalentSkillPanel/Ret"); // it lies where the hand points
			} else if (NodeRef target = Pointed()) {
				// Do expects paths below the canvas, so the canvas's own path and the slash behind
				// it are cut off.
				Do("tap [" + target->Path().substr(Canvas::Node()->Path().size() + 1) + "]");
			} else {
				game.Pass(0.2);
			}
		}
		ASSERT_GE(Progress().GuideID, step);
	}
	// Finds the button by position: the hand rests exactly on its target. While it is still moving
	// it could pass over another button, so there is no target until it stops, and the caller lets
	// time pass.
	static NodeRef Pointed() {
		if (!GuidePanel::Me || GuidePanel::Me->IsMove) return {};
		for (auto &button : Canvas::Node()->All<Button>())
			if (button->Active() && Distance(button->node->WorldPos(), Widget("GuidePanel/Hand")->WorldPos()) < 1e-4f)
				return button->node;
		return {};
	}
	static void ExpectFinished() {
		EXPECT_FALSE(GuidePanel::Me);
		EXPECT_TRUE(BuildGenerate::IsHaveBuild(1004));
		EXPECT_TRUE(BuildGenerate::IsHaveBuild(1000));
		EXPECT_GE(FileSaveData::Me->GAchievement.MakeProp, 1);
	}
};

TEST_F(TutorialAtHome, CanBeFollowedInAWideWindow) {
	UseScreen(2400, 1080, 2);
	// The yard was laid out for the former screen; opening it anew lays it out for 2400 by 1080.
	LoadPanel::ClosePanel("HomeFunctionPanel");
	Open<HomeFunctionPanel>();
	FollowUntil(AfterTheLast);
	ExpectFinished();
}

TEST_F(TutorialAtHome, LeavesEnoughForTheBedHoweverManyAxesAreAskedFor) {
	FollowUntil(29);
	// Asks for the largest number of axes the smithy allows. The materials for the bed must
	// survive that, or ExpectFinished would miss building 1000.
	Do("tap SmithyPanel/Center/Right/SetNum/Max");
	FollowUntil(AfterTheLast);
	ExpectFinished();
}

class TutorialInterrupted : public TutorialAtHome, public testing::WithParamInterface<int> {};

TEST_P(TutorialInterrupted, CanStillBeFinished) {
	constexpr int SeeTheMaterials = 26; // only shown to one who is not yet counted as arrived
	if (GetParam() == SeeTheMaterials) WorldRecords::Whereabouts().StartPlaceID = 1001;
	FollowUntil(GetParam());
	// At these two steps a building bar is running. Waiting lets it finish, so the restart comes
	// after the building stands but before the tutorial has moved on.
	if (GetParam() == 28 || GetParam() == 39) game.Pass(3); // the building stands
	SaveAndRestart();
	FollowUntil(AfterTheLast);
	ExpectFinished();
}
// Range leaves out its end, so the steps are 24 to 49, and each test is named after its step.
INSTANTIATE_TEST_SUITE_P(AtStep, TutorialInterrupted, testing::Range(FirstStep, AfterTheLast),
                         testing::PrintToStringParamName());

} // namespace
