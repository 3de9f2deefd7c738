/*
 * Checks the buttons of the main screen: which of them are there, what they open, how their groups
 * fold and where the tutorial points. The tests set progress, invasion or the time of the world
 * directly, let the game pass a moment so that the panel reads them, and then tap or read widgets
 * by their path. Panels stay open until they are closed and would cover the next tap, so the
 * fixture's Opens closes whatever it finds. Timers are tested with the world's clock stopped,
 * which makes the expected texts exact.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class MainScreenButtons : public MainScreen {
protected:
	/// Screens of later features, as plain dialogs with a way out.
	static void Define(std::initializer_list<const char *> screens) {
		// An empty layout is enough for the panel to be opened and found under its name.
		for (const char *screen : screens) Layouts::Define(std::string("UIPanel/") + screen, "<node/>");
	}
	/// The screen that a tap on a button opens; empty for none.
	std::string Opens(const std::string &button, std::initializer_list<const char *> screens) {
		// The names of the open screens are strung together, so two at once would not match either
		// name. They are closed again, with a moment to go, so that the same button can be tapped
		// next.
		Do("tap MainPanel/" + button);
		std::string opened;
		for (const char *screen : screens) {
			if (IsOpen(screen)) opened += screen;
			LoadPanel::ClosePanel(screen);
		}
		game.Pass(0.1);
		return opened;
	}
	/// The home's map, on which the home is defended.
	static void GoToDefence() {
		PlayerData::Me->homeInvasion->MapID = 1001;
		PlayerData::Me->homeInvasion->LookPlotMapList = {1001};
		Open<HomePanel>();
	}
};

// The strip has three stops at x = -778, -618 and -518. Starting from the middle one, each tap on
// the arrow goes one further and from the last back to the first, hence the order 2, 0, 1.
TEST_F(MainScreenButtons, TheStripIsDrawnOutWithArrowAndFinger) {
	EXPECT_FALSE(Widget("IconsIncluded")->Shown()) << "nothing of it is unlocked";
	Progress().OpenFunctionList = {1, 8, 9};
	MainPanel::Me->OpenFuncton();
	const float folded = -512 - 266, stops[] = {folded, folded + 160, folded + 260};
	auto place = [] { return Widget("IconsIncluded")->LocalPos().x; };
	MainPanel::Me->InitTakeInState(1);
	for (int stop : {2, 0, 1}) {
		Do("tap MainPanel/IconsIncluded/Arrow");
		EXPECT_EQ(place(), stops[stop]);
	}
	// A drag leaves it at the last stop that it has passed.
	Do("drag MainPanel/IconsIncluded/Arrow MainPanel/UpRight/TimeBG");
	Do("wait 1");
	EXPECT_EQ(place(), stops[2]);

	const auto groups = {"RightDown", "IconsIncluded", "Contractility_1"};
	MainPanel::Me->Hide();
	for (const char *group : groups) EXPECT_FALSE(Widget(group)->Shown()) << group;
	MainPanel::Me->Show();
	for (const char *group : groups) EXPECT_TRUE(Widget(group)->Shown()) << group;
	EXPECT_FALSE(Widget("HomeInvasion")->Shown()) << "the hero is not on the home's map";
	// Showing the screen again also folds the strip, which the drag had left at its last stop.
	EXPECT_EQ(place(), folded);
}

// The conditions are added one after another and none is taken back, which shows their rank: being
// on the home's map outweighs a running exploration, and an invasion outweighs both and keeps the
// button shut.
TEST_F(MainScreenButtons, LostLandDependsOnWhereTheHeroIs) {
	const auto Screens = {"GoToLostLandPanel", "LostLandPanel", "LostLandExplorePanel"};
	Define(Screens);
	Progress().OpenFunctionList = {1};
	MainPanel::Me->OpenFuncton();
	MainPanel::Me->InitTakeInState(2);
	const std::string button = "IconsIncluded/LostLand";
	EXPECT_EQ(Opens(button, Screens), "LostLandPanel");
	PlayerData::Me->ThisLostLandInfo->IsEndExplore = false;
	EXPECT_EQ(Opens(button, Screens), "LostLandExplorePanel");
	GoToDefence();
	EXPECT_EQ(Opens(button, Screens), "GoToLostLandPanel");
	PlayerData::Me->homeInvasion->InvasionIsHappen = true;
	EXPECT_EQ(Opens(button, Screens), "");
}

TEST_F(MainScreenButtons, LookingAtTheDailyTasksIsNoted) {
	FileSaveData::Me->GSystem.RechargeAmount = 6;
	std::vector<std::string> events;
	// Events are kept as name and action in one text, so that one particular tap can be counted.
	TalkingDataMoudle::Events->Add([&](auto &event) { events.push_back(event.name + "|" + event.Action()); });
	game.Pass(0.5);
	for (int times : {1, 2}) {
		EXPECT_EQ(Opens("UpLeft/DayTask", {"DayAndWeekTaskPanel"}), "DayAndWeekTaskPanel");
		EXPECT_EQ(std::ranges::count(events, "月卡|点击【生命之轮】入口"), times);
	}
	// Unlike the events, which are sent for each tap, these marks are set once and not repeated by
	// the second visit.
	EXPECT_THAT(PlayerData::Me->eventHappenTimes->DayTaskInitList, ElementsAre("Into3", "ClickTag_5"));
}

// Holding for a second offers the choice and must not also count as a tap, which would open the
// main tasks. A short tap still opens them.
TEST_F(MainScreenButtons, HoldingTheTasksOffersMainAndSideTasks) {
	Do("hold MainPanel/RightDown/Task 1");
	EXPECT_FALSE(IsOpen("TaskPanel"));
	EXPECT_EQ(Opens("RightDown/List3/SideTask", {"SideTaskPanel"}), "SideTaskPanel");
	EXPECT_EQ(Opens("RightDown/Task", {"TaskPanel"}), "TaskPanel");
}

TEST_F(MainScreenButtons, GroupsFoldAway) {
	// The button that folds the lower right group lies within it and vanishes with it, so another
	// one outside brings it back. For the other two groups the same button does both.
	const struct {
		const char *fold, *unfold, *group;
	} cases[] = {{"RightDown/chilun", "chilun", "RightDown"},
	             {"Retracted", "Retracted", "UpRight"},
	             {"Contractility_1", "Contractility_1", "UpLeft"}};
	for (auto &[fold, unfold, group] : cases) {
		Do(std::string("tap MainPanel/") + fold);
		EXPECT_FALSE(Widget(group)->Shown()) << group;
		Do(std::string("tap MainPanel/") + unfold);
		EXPECT_TRUE(Widget(group)->Shown()) << group;
	}
}

TEST_F(MainScreenButtons, TheTutorialPointsAtThem) {
	LoadPanel::AddPanel("GuidePanel");
	// Sets the step, draws one frame and returns the numbers of the visible hints, taken from what
	// follows the underscore: "UpRight/Guide_3" gives "3 ".
	auto shown = [&](int step) {
		Progress().GuideID = step;
		MainPanel::Me->Frame();
		std::string all;
		for (const char *button : {"Guide_1", "UpLeft/Guide_2", "UpRight/Guide_3", "RightDown/Guide_4", "Guide_100",
		                           "Guide_103", "Guide_112"})
			if (Widget(button)->Shown()) all += std::string(button).substr(std::string(button).find('_') + 1) + " ";
		return all;
	};
	const std::pair<int, const char *> cases[] = {{2, "1 2 3 4 "}, {4, "1 2 4 "}, {7, ""},
	                                              {100, "100 "},   {105, "103 "}, {114, "112 "}};
	for (auto [step, buttons] : cases) EXPECT_EQ(shown(step), buttons) << step;
	EXPECT_EQ(MainPanel::Me->GetGuidePosition(4), Widget("UpRight/TimeBG")->WorldPos());
	EXPECT_EQ(MainPanel::Me->GetGuidePosition(47), Widget("RightDown/Task")->WorldPos());
	// A step that has no button on this screen gets a place far outside it, so the pointer is not
	// seen.
	EXPECT_EQ(MainPanel::Me->GetGuidePosition(48), Vec3(-20000, -1000, 0));

	// As a player: a press on what is explained, then on the time, whose explanation is to be closed again.
	Progress().GuideID = 2;
	for (const char *target : {"UpLeft/Guide_2", "UpRight/Guide_3", "UpRight/TimeBG"}) {
		Do("wait 1.5");
		TakePicture("main-guide-" + AsText(Progress().GuideID));
		Do(std::string("tap MainPanel/") + target);
	}
	EXPECT_TRUE(IsOpen("MainAttribInfoPanel"));
	Do("wait 1.5");
	Do("tap MainAttribInfoPanel/Ret");
	EXPECT_EQ(Progress().GuideID, 6);
}

// The home's defence

TEST_F(MainScreenButtons, TheHomesMapShowsWhenAnimalsCome) {
	HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	// Stops the world's clock. The countdown to the invasion goes on nevertheless, since it is
	// reckoned from real time.
	TimeSchedule::Me->TimeSpeedPara = 0;
	Progress().IsCleanTower = true;
	invasion.Lv = 101;
	game.Pass(0.5);
	EXPECT_FALSE(Widget("UpRight/HomeInvasion")->Shown());
	GoToDefence();

	// The wait is given in hours. Begun an hour ago, it has just under one hour left, and the
	// slider stands at one half.
	invasion.InvasionCDTime = 2;
	invasion.InitTime = TimeFormat::GetNowSecondsTime() - 3600;
	game.Pass(0.5);
	EXPECT_EQ(Read("MainPanel/UpRight/HomeInvasion/HomeShow/Text"), "野猪");
	EXPECT_THAT(Read("MainPanel/UpRight/HomeInvasion/Text"), testing::StartsWith("00:59:5"));
	EXPECT_NEAR(Widget("UpRight/HomeInvasion/Slider")->Get<Image>()->fill.amount, 0.5f, 0.01f);
	EXPECT_TRUE(Widget("HomeInvasion/Skill")->Visible());

	Do("tap MainPanel/UpRight/Stop"); // which does not stop the animals
	// Moving the start back stands for ten minutes of waiting during the pause: about 59 minutes
	// become 49.
	invasion.InitTime -= 600;
	game.Pass(0.5);
	EXPECT_THAT(Read("MainPanel/UpRight/HomeInvasion/Text"), testing::StartsWith("00:49:"));
	Do("tap PausePanel/Play");

	PlayerData::Me->fullMoon->state = true;
	game.Pass(0.5);
	EXPECT_TRUE(Widget("UpRight/FullMoon")->Visible());
	EXPECT_TRUE(Widget("UpRight/HomeInvasion")->Visible());
	PlayerData::Me->fullMoon->state = false;

	// Now 3600 + 600 + 3600 = 7800 seconds have gone by, more than the 7200 of the wait, so the
	// animals are at the gate.
	invasion.InitTime -= 3600;
	game.Pass(0.5);
	EXPECT_EQ(Read("MainPanel/UpRight/HomeInvasion/Hint"), "野兽到门口了");

	Do("tap SmallHintPanel/False"); // whether to begin now
	HomeInvasionModule::InitInvasion();
	HomeInvasionModule::BeginRun();
	// Once the invasion runs, the text counts hours of the island and no longer real ones, and
	// with the clock stopped it stays at exactly three.
	invasion.ContinueTime = 3;
	game.Pass(0.5);
	EXPECT_EQ(Read("MainPanel/UpRight/HomeInvasion/Text"), "剩余 岛上的03小时00分");
	TakePicture("main-defence");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainPanel")), testing::IsEmpty());
}

// Asking for a position has an effect of its own: it unfolds the group in which the button lies,
// because the tutorial could not point at a hidden one.
TEST_F(MainScreenButtons, AFoldedGroupComesBackForTheTutorial) {
	constexpr int TheBag = 32, TheInvasion = 101;
	Do("tap MainPanel/RightDown/chilun");
	EXPECT_FALSE(Widget("RightDown")->Shown());
	MainPanel::Me->GetGuidePosition(TheBag);
	EXPECT_TRUE(Widget("RightDown")->Shown());
	EXPECT_FALSE(Widget("chilun")->Shown()) << "there is nothing to unfold";

	Do("tap MainPanel/Retracted");
	EXPECT_FALSE(Widget("UpRight")->Shown());
	MainPanel::Me->GetGuidePosition(TheInvasion);
	EXPECT_TRUE(Widget("UpRight")->Shown());
}

TEST_F(MainScreenButtons, SunshineIsAnnounced) {
	TimeSchedule::Me->TimeSpeedPara = 0;
	Progress().IsActivateDigitalDesk_1 = Progress().IsActivateDigitalDesk_2 = Progress().IsActivateDigitalDesk_3 = true;
	Progress().Sunshine_Hour = 6;
	// The light comes at 6 and can be collected through that hour. At 7:00 the next is 23 hours
	// off, at 5:30 half an hour, and at 6:30 it is there.
	const struct {
		int hour, minute;
		const char *text;
	} cases[] = {{7, 0, "离下一缕阳光还有\n岛上的23小时00分"},
	             {5, 30, "离下一缕阳光还有\n岛上的00小时30分"},
	             {6, 30, "阳光正好，现在就能收集"}};
	for (auto &[hour, minute, text] : cases) {
		// The time of the world is in seconds, here on a later day, so that only the hour within
		// the day may matter.
		World().TheWorldTimeLong = 86400 * 5 + hour * 3600 + minute * 60;
		game.Pass(0.1);
		EXPECT_EQ(Read("MainPanel/UltravioletRayHint"), text);
	}
	EXPECT_LT(Widget("UltravioletRayHint")->Get<Text>()->color.a, 1) << "it pulses";
	Progress().CollectSunshine_Hour = 6;
	game.Pass(0.1);
	EXPECT_EQ(Read("MainPanel/UltravioletRayHint"), "") << "he has it";
	// Takes the collecting back, so that the empty texts below are owed to the bridge and not to
	// light already collected.
	Progress().CollectSunshine_Hour = -1;
	Progress().BridgeLv = 2;
	Progress().IsDisperse = true;
	game.Pass(0.1);
	EXPECT_EQ(Read("MainPanel/UltravioletRayHint"), "") << "the last stretch can be built";
	// Cleared so that the bridge's third level has to silence the hint by itself.
	Progress().IsDisperse = false;
	Progress().BridgeLv = 3;
	game.Pass(0.1);
	EXPECT_EQ(Read("MainPanel/UltravioletRayHint"), "");
}

} // namespace
