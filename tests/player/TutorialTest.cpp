/*
 * Plays the opening tutorial and disturbs it on the way: by a restart, by skipping it, by a double
 * click and by an unsteady finger. FollowTutorial brings a fresh game to the step in question, and
 * single commands or raw input do the rest. Where the flotsam is at stake, heaps and timber are
 * counted before and after, to show that nothing is lost or paid twice. A command that succeeds
 * gives std::nullopt, so a result other than that is a failure.
 */
#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/items/BackpackModule.h"
#include "game/ui/LoadPanel.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/Game.h"
#include "tests/player/Player.h"

#include <gtest/gtest.h>
#include <map>

/// The game is saved and killed as soon as the tutorial has come to that step.
class TutorialRestart : public testing::TestWithParam<int> {};

// FollowTutorial stops at the first step that is not below the parameter, so with one that is
// already reached the game is restarted without a step taken.
TEST_P(TutorialRestart, GoesOnAndTheFlotsamPaysOnce) {
	constexpr int Flotsam = 9, FlotsamHerd = 50000, AtHome = 25, Timber = 10002;
	Game game;
	game.Begin("washed-up");
	// Looks the herd up at each call, because the restart lies between the two readings.
	auto heaps = [] { return PlayerData::Me->RaceDic[AsText(FlotsamHerd)]->Num; };
	auto timber = [] { return BackpackModule::GetPropNum(PropType::Material, Timber); };
	int heapsBefore = heaps(), timberBefore = timber();
	// Has to be read before the tutorial is played, which takes this team away.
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
	// The heaps must match exactly: with a team of 4, a second payment would take 8. Timber has
	// only a lower bound, one piece for each heap.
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
	// The find is on the screen but not yet in the bag, so it is the skipping that has to pay it.
	EXPECT_EQ(timber(), timberBefore);
	ASSERT_EQ(PlayHand().Do("tap GuidePanel/Pass"), std::nullopt);
	EXPECT_EQ(heapsBefore - flotsam.Num, inTeam);
	EXPECT_GE(timber() - timberBefore, inTeam);
}

TEST(TutorialSkipped, WhileHeapsAreSearchedTheSummaryListsAll) {
	constexpr int SeeWhatTurnedUp = 14, Timber = 10002;
	Game game;
	game.Begin("second-start");
	int before = BackpackModule::GetPropNum(PropType::Material, Timber);
	Player().FollowTutorial(SeeWhatTurnedUp);
	PlayHand hand;
	ASSERT_EQ(hand.Do("until OtherEventPanel/Reward 10"), std::nullopt); // that of the first heap
	// Ret is not there yet, which proves that the search is still going on when the tutorial is
	// skipped.
	EXPECT_NE(hand.Do("see OtherEventPanel/Ret"), std::nullopt);
	ASSERT_EQ(hand.Do("tap GuidePanel/Pass"), std::nullopt);
	ASSERT_EQ(hand.Do("until ShowRewardPanel 20"), std::nullopt);
	int found = BackpackModule::GetPropNum(PropType::Material, Timber) - before;
	EXPECT_EQ(hand.Do(Format("see ShowRewardPanel ×{0}", found)), std::nullopt);
}

TEST(TutorialsFind, GrowsWithEachHeapAndLosesNothing) {
	constexpr int SeeWhatTurnedUp = 14, Heaps = 4;
	using Find = std::map<std::string, int>;
	Game game;
	game.Begin("washed-up");
	Player().FollowTutorial(SeeWhatTurnedUp);

	std::vector<Find> shown;
	NodeRef panel = LoadPanel::GetPanelTrans("OtherEventPanel"), list = panel->At("Reward");
	// Looks at each frame for up to 20 seconds of play, and keeps a find when it differs from the
	// last one kept. Frames in which the list is hidden give an empty find and are passed over.
	for (int frame = 0; frame < 20 * 60 && shown.size() < Heaps; frame++) {
		Find find;
		for (int slot = 1; list->Shown() && slot <= 5; slot++)
			if (NodeRef item = list->At(AsText(slot)); item->Shown())
				find[item->Find<Image>("Icon")->sprite->name] = ToInt(item->Find<Text>("Text")->text);
		if (!find.empty() && (shown.empty() || shown.back() != find)) shown.push_back(find);
		game.Pass(1 / 60.0);
	}
	ASSERT_EQ(shown.size(), size_t(Heaps));
	Find sum;
	// Each heap is expected to add as much as the first: if that shows 2 of a thing, the next must
	// show 4, 6 and 8.
	for (const Find &find : shown) {
		for (auto &[picture, count] : shown.front()) sum[picture] += count;
		EXPECT_EQ(find, sum);
	}
}

TEST(TutorialsReading, ADoubleClickOpensItAndLeavesItOpen) {
	constexpr int TapTheTime = 4;
	Game game;
	game.Begin("washed-up");
	Player().FollowTutorial(TapTheTime);
	game.Pass(2);
	Vec2 clock = Canvas::ToScreen(GuidePanel::Me->node->At("Hand")->WorldPos());
	// The second press comes 0.18 s after the first, at the same place, where the panel may have
	// opened in the meantime.
	for (int click = 0; click < 2; click++) {
		Input::Press(clock);
		game.Pass(0.08);
		Input::Release();
		game.Pass(0.1);
	}
	game.Pass(1);
	EXPECT_TRUE(LoadPanel::PanelIsActive("MainAttribInfoPanel"));
	ASSERT_EQ(PlayHand().Do("tap MainAttribInfoPanel"), std::nullopt);
	EXPECT_FALSE(LoadPanel::PanelIsActive("MainAttribInfoPanel"));
	EXPECT_EQ(WorldRecords::Progress().GuideID, TapTheTime + 2);
}

TEST(TutorialsBottle, OpensUnderAFingerThatIsNotQuiteStill) {
	Game game;
	game.Begin("washed-up");
	game.Pass(2);
	Vec2 bottle = Canvas::ToScreen(GuidePanel::Me->node->At("Hand")->WorldPos());
	Input::Press(bottle);
	game.Pass(0.05);
	// The finger strays by nearly 6 units between press and release, and this must still count as
	// a tap.
	Input::Move(bottle + Vec2{5, -3});
	game.Pass(0.05);
	Input::Release();
	EXPECT_EQ(PlayHand().Do("until HintPlotPanel 2"), std::nullopt);
}
