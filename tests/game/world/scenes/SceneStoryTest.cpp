/*
 * Plays the told moments of the first scenes: the steps a pointing hand leads through, plots,
 * pictures that fly over the map, and scenes that are shown once. A test sets the records, tasks
 * or widgets that make a moment due, lets time pass, and looks at which panel has opened. GuideID
 * holds the step of the tutorial, IsLookPuzzleAnmation is true while a scene is shown on the map,
 * and LookPuzzleAnmationIDs collects those that have been shown. Several tests make two things due
 * at once, because one has to wait for the other.
 */
#include "engine/sound/Sound.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/items/PropModule.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/herds/HerdEvents.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"
#include "tables/plot_def.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

class SceneStoryTest : public OnTheMaps {
protected:
	// Taps through the lines until the panel closes. The limit of 20 taps keeps a panel that does
	// not close from hanging the test.
	void Listen() {
		game.Pass(0.6);
		for (int taps = 0; taps < 20 && IsOpen("HintPlotPanel"); taps++) Do("tap HintPlotPanel/BG");
	}
	// Marks a widget as used without tapping it. Its state is added first, so that there is one to
	// change.
	static void SetUsed(int widget) {
		MapInfoModule::AddMapWidgetNature(widget);
		MapInfoModule::StateOf(*CSV::part_respond_event_def::Get(widget))->SetIsUse(true);
	}
	// Returned by reference, so a test can also jump to a step by assigning to it.
	static int &Step() { return Progress().GuideID; }
};

class FirstStepsTest : public SceneStoryTest {
protected:
	void SetUp() override { Begin(false); }
	/// Taps where the hand points, once it has come to rest.
	void Follow() {
		game.Pass(1.5);
		// It presses where the hand is and not on a named node, so a hand that points to the wrong
		// place makes the test fail. Time passes between press and release so that the game sees
		// both.
		Input::Press(Canvas::ToScreen(At("GuidePanel/Hand")->WorldPos()));
		game.Pass(0.1);
		Input::Release();
		game.Pass(0.1);
	}
};

TEST_F(SceneStoryTest, PicturesFlyToWhatTheyTellOf) {
	// The first line's picture flies to the widget 110003, the second one's to the herd of 50101.
	ChangedRows lines(CSV::plot_def::ms_table, R"([
		{"id": 901, "plot_id": 9, "words": "A pool.", "res_id": 1, "ani_type": 1, "ani_para1": 1, "ani_para2": 110003},
		{"id": 902, "plot_id": 9, "words": "Boars.", "res_id": 1, "ani_type": 5, "ani_para1": 5, "ani_para2": 10, "ani_para3": 50101}])");
	Enter(1001);
	Tidy();
	Open<HintPlotPanel>()->Init(9, 0, HintPlotType::其他);
	// Both places are asked for anew at each call, because the map can move underneath.
	auto pool = [] { return Vec2(*SceneMapPanel::Me->GetWightPostion(110003)); };
	auto boars = [] { return Vec2(*SceneMapPanel::Me->GetMonsterPostion(10, 50101, false)); };
	/// Where the picture was last seen.
	auto fly = [&] {
		game.Pass(0.6);
		Do("tap HintPlotPanel/BG");
		Vec2 place;
		// The place is read in each frame while the panel is open, so the last value is where the
		// flight ended. 300 frames are 5 seconds.
		for (int frames = 0; frames < 300 && IsOpen("MainTaskAnimation"); frames++, game.Pass(1 / 60.0))
			place = At("MainTaskAnimation/Image")->WorldPos();
		return place;
	};
	EXPECT_LT(Distance(fly(), pool()), 0.1f);
	Do("is HintPlotPanel/2/Desc Boars.");
	// Measured before the second flight, to compare with the distance after it.
	float away = Distance(boars(), Vec2());
	fly();
	EXPECT_LT(Distance(boars(), Vec2()), away) << "the map has brought them nearer to the middle";
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
}

TEST_F(FirstStepsTest, LeadFromTheBottleToTheFlotsam) {
	EXPECT_FALSE(IsSeen("SceneMapPanel/Image/WidgetList/110002/Image"));
	Do("tap SceneMapPanel/FunctionBtn/Export");
	// During the first steps the exit does not react, so the player cannot leave before he has
	// been led through.
	EXPECT_FALSE(IsOpen("ExitPanel"));
	Follow();
	Listen();
	EXPECT_GT(Step(), 0);
	EXPECT_FALSE(IsSeen("SceneMapPanel/Image/WidgetList/110001/Image"));
	// Skips the steps between and goes on at the one that leads to the flotsam.
	Step() = 12;
	Follow();
	EXPECT_EQ(Step(), 13);
	EXPECT_TRUE(IsOpen("AutomaticBattlePanel"));
}

TEST_F(FirstStepsTest, LeadFromTheFirstTaskHome) {
	// Finishes the first task in advance, so that the hand can lead to handing it in.
	ScenePassModule::EventPass(9);
	for (Step() = 16; Step() < 24;) {
		int step = Step();
		// Step 18 is told in a panel and has nothing to point at, so it is listened to.
		if (step == 18)
			Listen();
		else
			Follow();
		// Each action must lead exactly one step on. The assertion also ends the loop when a step
		// is stuck.
		ASSERT_EQ(Step(), step + 1);
	}
	EXPECT_EQ(MapInfoModule::FindSceneTask(1001, 1100100)->TaskState, MainTaskInfo::HandedIn);
	EXPECT_EQ(Whereabouts().DestinationID, MapIds::Home);
	EXPECT_TRUE(Whereabouts().IsMoving);
}

TEST_F(FirstStepsTest, GoOnWhenTheGameWasLeftAtTheDoorOfTheHome) {
	Step() = 24;
	Hero::IntoMap(MapIds::Home);
	Enter(MapIds::WorldMap);
	SaveAndRestart();
	// After a restart on the world map, step 24 falls back to 22, so that the way home is shown
	// again. The two taps below take him through 22 and 23.
	EXPECT_EQ(Step(), 22);
	game.Pass(1);
	LoadPanel::ClearPanel();
	Follow();
	Follow();
	EXPECT_EQ(Whereabouts().MapID, MapIds::Home);
}

TEST_F(SceneStoryTest, TheTurtlesBetWaitsForTheBagAndForATutorial) {
	constexpr int Bet = 10201;
	auto task = std::make_shared<MainTaskInfo>();
	task->TipsState = MainTaskInfo::Open;
	task->TaskID = Bet;
	GameInfoData::Me->SideTaskDic["3"] = task;
	Enter(1001);
	Do("tap MainPanel/RightDown/Bag");
	game.Pass(3);
	EXPECT_TRUE(IsOpen("PlayerInfoPanel") && !IsOpen("PlotPanel"));
	constexpr int TapTheBush = 2008;
	// The tutorial begins before the bag is closed, so there is no moment in between in which the
	// plot could open.
	GuidePanel::Begin(TapTheBush);
	LoadPanel::ClosePanel("PlayerInfoPanel");
	game.Pass(2);
	EXPECT_FALSE(IsOpen("PlotPanel"));
	LoadPanel::ClosePanel("GuidePanel");
	game.Pass(1);
	EXPECT_TRUE(IsOpen("PlotPanel"));
}

// Both stories are due on entering. The turtle's comes first, and the fox's opens only after that
// panel is closed.
TEST_F(SceneStoryTest, TheFoxIsSeenAfterTheTurtleHasSpoken) {
	auto task = std::make_shared<MainTaskInfo>();
	task->TipsState = MainTaskInfo::Open;
	task->TaskID = 10201;
	GameInfoData::Me->SideTaskDic["3"] = task;
	SetUsed(WidgetIds::FoxDen);
	Enter(1001);
	game.Pass(3);
	EXPECT_TRUE(IsOpen("PlotPanel") && !IsOpen("HintPlotPanel"));
	LoadPanel::ClosePanel("PlotPanel");
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("HintPlotPanel"));
}

TEST_F(SceneStoryTest, TheRabbitsStoryWaitsForTheBag) {
	Enter(1002);
	Do("tap MainPanel/RightDown/Bag");
	// The bag is already open when the clue is used, otherwise the story could start before it.
	SetUsed(WidgetIds::WaterClue);
	game.Pass(1);
	EXPECT_TRUE(IsOpen("PlayerInfoPanel") && !IsOpen("HintPlotPanel"));
	LoadPanel::ClosePanel("PlayerInfoPanel");
	game.Pass(0.5);
	EXPECT_TRUE(IsOpen("HintPlotPanel"));
}

TEST_F(SceneStoryTest, TheFireBurnsOnceAndTheTutorialLeadsToWhatItUncovers) {
	SetUsed(WidgetIds::FireSlab);
	Enter(1001);
	game.Pass(1);
	EXPECT_TRUE(Progress().IsLookPuzzleAnmation);
	// The tutorial that follows the fire appears within 10 seconds.
	Do("until GuidePanel/Pass 10");
	game.Pass(0.1);
	EXPECT_EQ(Progress().LookPuzzleAnmationIDs, std::vector{1});
	EXPECT_TRUE(Has(Happened().PuzzelEventStart, 2) && IsSeen("SceneMapPanel/Image/PuzzleMapPart/1"));

	// The slab is still used, but the fire is noted as shown, so entering again does not start it.
	Enter(1001);
	game.Pass(1);
	EXPECT_FALSE(Progress().IsLookPuzzleAnmation);
	// At this step an arrow shows the way to a widget. Bringing the widget into view is what
	// completes the step and removes the arrow.
	Step() = 2007;
	game.Pass(0.1);
	EXPECT_TRUE(IsSeen("SceneMapPanel/GuideArraw"));
	Do("bring SceneMapPanel/Image/WidgetList/400000");
	EXPECT_EQ(Step(), 2008);
	EXPECT_FALSE(IsSeen("SceneMapPanel/GuideArraw"));
}

TEST_F(SceneStoryTest, TheWhirlpoolTellsItsTwoStoriesAndGivesTheMapBack) {
	Enter(1008);
	EXPECT_FALSE(IsSeen("SceneMapPanel/Image/WidgetList/100050/Image"));
	TapWidget(WidgetIds::WhirlpoolCause);
	// The map stays blocked from the first story to the end of the second, and not just while a
	// panel is open.
	for (int story = 0; story < 2; story++) {
		EXPECT_TRUE(Progress().IsLookPuzzleAnmation);
		Do("until HintPlotPanel/BG 10");
		Listen();
	}
	EXPECT_FALSE(Progress().IsLookPuzzleAnmation);
	// The same tap opens the widget's panel now, which shows that the map reacts again.
	TapWidget(WidgetIds::WhirlpoolCause);
	EXPECT_TRUE(IsOpen("MapWidgetPanel_1"));
}

TEST_F(SceneStoryTest, TheWaterRunsWhenTheRabbitIsBeatenAndLeavingMeanwhileBlocksNothing) {
	Happened().PlotPlayed.push_back(20034);
	Enter(1002);
	EXPECT_FALSE(Progress().IsLookPuzzleAnmation);
	Progress().PassEventID.push_back(HerdEvents::GiantRabbit);
	game.Pass(0.1);
	EXPECT_TRUE(Progress().IsLookPuzzleAnmation);
	// Leaving in the middle has to clear the flag, or it would go on blocking in the next scene.
	// The scene was not finished, so it runs again on return and is noted once.
	Enter(1003);
	EXPECT_FALSE(Progress().IsLookPuzzleAnmation);
	Enter(1002);
	game.Pass(8);
	EXPECT_EQ(Progress().LookPuzzleAnmationIDs, std::vector{3});
}

TEST_F(SceneStoryTest, TheBirdsCallOnlyOnTheFirstMorning) {
	auto calls = [] { return At("SceneMapPanel/Birds")->Get<Sound>()->Playing(); };
	EXPECT_FALSE(calls());
	World().TheWorldTimeLong = 1200;
	game.Pass(0.05);
	EXPECT_TRUE(calls());
	// One second past four hours of the first day. The whole node is gone by then, not just its
	// sound.
	World().TheWorldTimeLong = 14401;
	game.Pass(0.05);
	EXPECT_FALSE(At("SceneMapPanel/Birds"));
}

TEST_F(SceneStoryTest, ASnareCountsDownAndShowsItsResultByItself) {
	EXPECT_FALSE(IsSeen("SceneMapPanel/FunctionBtn/Snares") || IsSeen("SceneMapPanel/FunctionBtn/Automatic"));
	// The two buttons are hidden until these scenes are passed.
	Progress().PassSceneID = {1001, 1004};
	// The pointer is shared with the dictionary, so the change of PlaceTime below reaches the
	// snare that the game looks at.
	auto snare = std::make_shared<Snares>(PropModule::CreatSnares(1, 1001));
	PlayerData::Me->snaresSystem->PlaceSnaresDic["10012"] = snare;
	Do("bring SceneMapPanel/Image/Snares/1");
	Do("see SceneMapPanel/Image/Snares/1/Text 00:");
	EXPECT_FALSE(IsSeen("SceneMapPanel/Image/Snares/0"));
	for (auto [button, panel] :
	     {std::pair{"Snares", "BuddyCabinCapturePanel"}, {"Automatic", "AutomaticAcquisitionPanel"}}) {
		Do(std::string("tap SceneMapPanel/FunctionBtn/") + button);
		EXPECT_TRUE(IsOpen(panel));
		Tidy();
	}
	// Moves the placing back by a day, so the snare is due at once.
	snare->PlaceTime -= 86400;
	game.Pass(0.05);
	EXPECT_TRUE(IsOpen("SnaresReapedPanel"));
	LoadPanel::ClearPanel(); // as when he falls
	game.Pass(0.1);
	EXPECT_TRUE(IsOpen("SnaresReapedPanel")) << "nobody has seen it yet";
}

} // namespace
