#include "game/world/guide/GuidePanel.h"
#include "engine/base/Texts.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace {

/// A screen with a button for some steps, each called by its number.
class GuidedScreen : public Panel, public GuideTarget {
public:
	// The name of the child is the number of the step, so a screen can be pointed at just for
	// those steps it has a button for.
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(node->Child(AsText(GuideID))); }
	// Children exist by now, so each can be given its handler. The button is captured by its own
	// reference, because the loop variable is gone when the tap comes.
	void Created() override {
		for (const NodeRef &child : node->Children())
			OnClick(child->name, [this, button = child] {
				// This screen hands the place of the tap to the tutorial itself. The others ask
				// whether the tap is allowed, and a refused one leaves nothing in Pressed, which
				// is how a test sees that a button was locked.
				if (node->name == "HomeFunctionPanel") // answers taps in its own way
					GuidePanel::Me->OnClickGuide(PositionOf(button));
				else if (ListenMouseClick::GetButtonIsCanClick())
					Pressed.push_back(button->name);
			});
	}
	// Static, because the screens are built from their layouts and tests hold no pointer to them.
	// It outlives a test, so SetUp has to clear it.
	static inline std::vector<std::string> Pressed;
};
// Define writes the component into a layout as text, so it must be known by its name.
COMPONENT_NAME(GuidedScreen)

class GuidePanelTest : public PlayingTest {
protected:
	void SetUp() override {
		PlayingTest::SetUp();
		GuidedScreen::Pressed.clear();
	}
	// A reference into the save data, so tests can set the step as well as read it. It has to be
	// fetched anew whenever another game is loaded.
	static int &Step() { return PlayerData::Me->explorationSchedule->GuideID; }
	/// A screen under a panel's name, with buttons such as `<button name="2" x="100"/>`.
	static void Define(const std::string &name, const std::string &buttons) {
		Layouts::Define("UIPanel/" + name, "<node><GuidedScreen/>" + buttons + "</node>");
	}
	// Within these tests this hides the global template of the same name, which is why real panels
	// are opened with ::Open. A screen already open keeps its old buttons, so it is closed and
	// built again from the new layout.
	static void Open(const std::string &name, const std::string &buttons = "") {
		Define(name, buttons);
		LoadPanel::ClosePanel(name);
		LoadPanel::AddPanel(name);
	}
	void Guide(int step) {
		LoadPanel::ClosePanel("GuidePanel");
		// Lets the old panel disappear, so that it can neither see nor change the step written
		// next. The new one finds its step in place when it opens.
		game.Pass(0.1);
		Step() = step;
		LoadPanel::AddPanel("GuidePanel");
	}
};

TEST_F(GuidePanelTest, OnlyTheStepsButtonCanBePressed) {
	Open(
	    "MainPanel",
	    R"(<button name="2" x="-400" y="300">2</button><button name="3" x="200">3</button><button name="Other" y="-200">other</button>)");
	Guide(2);
	game.Pass(0.1);
	Do("tap MainPanel/2"); // the hand is still on its way
	EXPECT_EQ(Step(), 2);
	Do("wait 1");
	// Two Chinese characters take six bytes in UTF-8. They say "upper left", where the button at
	// (-400, 300) is.
	EXPECT_EQ(Read("GuidePanel/Hand/TextArea/Text").substr(0, 6), "左上");
	TakePicture("guide");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("GuidePanel")), testing::IsEmpty());
	Do("tap MainPanel/Other");
	EXPECT_EQ(Step(), 2);
	Do("tap MainPanel/2");
	EXPECT_EQ(Step(), 3);
	Do("wait 1");
	Do("tap MainPanel/3");
	EXPECT_EQ(Step(), 4);
	// Each appears once: the early tap on 2 and the one on the foreign button were refused and not
	// merely without effect on the step.
	EXPECT_THAT(GuidedScreen::Pressed, testing::ElementsAre("2", "3"));

	// There is nothing to press for step 4, so the hand waits out of sight, and is not lost when it comes.
	Do("wait 1");
	Do("gone GuidePanel/Hand/Image");
	Open("MainPanel", R"(<button name="4" x="300" y="300"/>)");
	Do("wait 2");
	Do("see GuidePanel/Hand/Image");

	// It points at no answer of a question that has nothing to do with it.
	Do("back");
	Do("see QuitPanel");
	Do("gone GuidePanel/Hand/Image");
	Do("tap QuitPanel/False");
	Do("tap MainPanel/4");
	EXPECT_EQ(Step(), 5);

	// Also while a story is told.
	::Open<HintPlotPanel>()->Init(2024, 0, HintPlotType::其他);
	Do("open QuitPanel");
	Do("tap QuitPanel/False");
	Do("gone QuitPanel");
	Do("see HintPlotPanel");
}

TEST_F(GuidePanelTest, ANoticeInBetweenCanBeClosed) {
	Open("MainPanel", R"(<button name="2" x="-400" y="300">2</button>)");
	Guide(2);
	Do("wait 1");
	::Open<ShowHintInfoPanel>()->Init("Trip complete", "It is time to go home.");
	Do("wait 1");
	Do("tap ShowHintInfoPanel/Button");
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
	// Either answer must be able to close the dialog, although neither is the button of the step.
	for (const char *answer : {"True", "False"}) {
		::Open<SmallHintPanel>()->Init("No answer", "Send it again?", {});
		Do("wait 1");
		Do("gone GuidePanel/Hand/Image");
		Do(std::string("tap SmallHintPanel/") + answer);
		EXPECT_FALSE(IsOpen("SmallHintPanel")) << answer;
	}
	::Open<AdFunctionPanel>()->Init(AdvertisementType::饱食不足); // he has grown hungry meanwhile
	Do("wait 1");
	Do("tap AdFunctionPanel/Ret");
	EXPECT_FALSE(IsOpen("AdFunctionPanel"));
	LoadPanel::AddPanel("StageRewardsPanel"); // an earlier hero's line-ups have earned something
	Do("wait 1");
	Do("gone GuidePanel/Hand/Image");
	Do("tap StageRewardsPanel/Ret");
	EXPECT_FALSE(IsOpen("StageRewardsPanel"));
	// None of the taps on these dialogs may count as the press the step waits for, and the hand
	// must find its button again afterwards.
	EXPECT_EQ(Step(), 2);
	Do("wait 1");
	Do("tap MainPanel/2");
	EXPECT_EQ(Step(), 3);
}

TEST_F(GuidePanelTest, NoItemIsDescribedWhileTheDescriptionCouldNotBeClosed) {
	constexpr int Timber = 10002;
	Open("MainPanel", R"(<button name="2"/>)");
	Guide(2);
	PropInfoPanel::Show(1, Timber, 1);
	EXPECT_FALSE(LoadPanel::PanelIsActive("PropInfoPanel"));
	// The same call is made again with the tutorial gone, which shows that the tutorial alone had
	// held the description back.
	LoadPanel::ClosePanel("GuidePanel");
	game.Pass(0.1);
	PropInfoPanel::Show(1, Timber, 1);
	EXPECT_TRUE(LoadPanel::PanelIsActive("PropInfoPanel"));
}

/// A new player who does nothing but press what the hand points at, and listen. The screens are not the real ones.
TEST_F(GuidePanelTest, WhoFollowsTheHandGetsThroughTheFirstHours) {
	struct {
		int last; ///< step until which it is open
		const char *name;
	} const screens[] = {
	    {1, "SceneMapPanel"},     {4, "MainPanel"},          {5, "MainAttribInfoPanel"},
	    {6, "MainPanel"},         {12, "SceneMapPanel"},     {13, "AutomaticBattlePanel"},
	    {15, "OtherEventPanel"},  {16, "SceneMapPanel"},     {19, "SceneTaskPanel"},
	    {20, "SceneMapPanel"},    {21, "ExitPanel"},         {22, "WorldMapPanel"},
	    {23, "SceneInfoPanel"},   {25, "HomeFunctionPanel"}, {30, "SmithyPanel"},
	    {32, "MainPanel"},        {33, "PlayerInfoPanel"},   {34, "PropInfoPanel"},
	    {36, "PlayerInfoPanel"},  {37, "HomeFunctionPanel"}, {41, "SleepPanel"},
	    {42, "MainPanel"},        {43, "AchievementPanel"},  {44, "ShowHintInfoPanel"},
	    {46, "AchievementPanel"}, {47, "MainPanel"},         {49, "TaskPanel"},
	};
	std::string buttons;
	// Lays the steps out in rows of ten, starting with -1. Step 24 is the 26th: x = 5 × 95 - 440 =
	// 35 and y = 280 - 2 × 100 = 80. At 80 by 80 no button touches its neighbour, so a press at a
	// wrong place cannot hit the right step by chance.
	for (int step = -1; step < 50; step++)
		buttons += Format(R"(<button name="{0}" x="{1}" y="{2}" width="80" height="80"/>)", step,
		                  (step + 1) % 10 * 95 - 440, 280 - (step + 1) / 10 * 100);
	// Every screen gets the buttons of every step, so the hand alone tells which is meant. A name
	// listed twice is merely defined again in the same way.
	for (auto &screen : screens) Define(screen.name, buttons);

	// Must be off at the start, because finishing the last step is expected to turn it on.
	FileSaveData::Me->GSystem.IsCanPassGuild = false;
	const char *open = "SceneMapPanel";
	LoadPanel::AddPanel(open);
	Guide(-1);
	std::vector<int> steps;
	// The limit ends the test when the tutorial is stuck. There are more presses than steps, since
	// a story has to be tapped through without the step changing.
	for (int presses = 0; presses < 100 && IsOpen("GuidePanel"); presses++) {
		// The rows are ordered by their last step, so the first that reaches far enough is the
		// right one: step 24 passes the 23 of SceneInfoPanel and stops at HomeFunctionPanel with
		// 25. No row goes beyond 49, so the tutorial must have closed by step 50.
		const char *next = std::ranges::find_if(screens, [](auto &screen) { return screen.last >= Step(); })->name;
		if (next != std::string_view(open)) {
			LoadPanel::ClosePanel(open);
			open = next;
			if (Step() != 23) LoadPanel::AddPanel(open); // the way home is offered by itself
		}
		game.Pass(2);
		// Notes a step only when it differs from the one before, as several presses may fall into
		// one.
		if (steps.empty() || steps.back() != Step()) steps.push_back(Step());
		// A story lies over the tutorial and has a hand of its own, which is the one to follow
		// while it is open.
		NodeRef panel = LoadPanel::GetPanelTrans(IsOpen("HintPlotPanel") ? "HintPlotPanel" : "GuidePanel");
		// Pressed is the place of the hand and not the button's, so a hand that points beside its
		// button fails the test.
		Input::Press(Canvas::ToScreen(panel->At("Hand")->WorldPos()));
		game.Pass(0.1);
		Input::Release();
		game.Pass(0.1);
	}
	std::vector<int> all;
	for (int step = -1; step < 50; step++)
		if (step < 7 || step > 10) all.push_back(step);
	EXPECT_EQ(steps, all);
	EXPECT_EQ(Step(), 50);
	EXPECT_TRUE(FileSaveData::Me->GSystem.IsCanPassGuild);
}

TEST_F(GuidePanelTest, EveryPartEndsWhereItShould) {
	NewFightTypeSystem &fights = *GameInfoData::Me->newFightTypeSystem;
	ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	struct {
		int last;                      ///< step that is done or skipped
		int afterDone, afterSkipped;   ///< where the tutorial goes on; it was at step 60 before
		std::function<bool()> isNoted; ///< where something is, the second time at the latest
	} const cases[] = {
	    {49, 50, 50, [] { return FileSaveData::Me->GSystem.IsCanPassGuild; }},
	    {112, 113, 113},
	    {211, 60, 60, [&] { return progress.IsFinishLostLandGuide; }},
	    {310, 60, 60, [&] { return progress.IsLookArtifactShow; }},
	    {414, 60, 60, [&] { return progress.IsFinishForeverEquipGuide; }},
	    {508, 60, 60, [&] { return progress.IsFinishMiningGuide; }},
	    {1005, 60, 60, [&] { return fights.IsFinishSquareGuide; }},
	    {1014, 60, 60, [&] { return fights.IsFinishFightGuide; }},
	    {2006, 50, 60, [&] { return progress.IsLookPuzzel1Guide; }},
	    {2009, 60, 60},
	    {3012, 60, 60},
	    {3111, 60, 60, [] { return WheelBattle::WheelBattle::Instance->isFinishGuide; }},
	    {3205, 60, 60},
	    {4012, 60, 60, [] { return IslandsPlunder::IslandsPlunder::Instance->isElimimateGuide; }},
	};
	for (auto &[last, afterDone, afterSkipped, isNoted] : cases) {
		// Most parts are detours and come back to this step when they end. The first hours and the
		// home's part go on at fixed numbers instead, 50 and 113, and step 2006 does so only when
		// it is done and not when it is skipped.
		progress.OldGuideID = 60;
		FileSaveData::Me->GSystem.IsCanPassGuild = false;
		if (isNoted) EXPECT_FALSE(isNoted()) << last;
		// First the part is skipped at its last step, which must close it at once.
		Guide(last);
		game.Pass(0.05);
		GuidePanel::Me->OnClickPass();
		EXPECT_EQ(Step(), afterSkipped) << last;
		EXPECT_FALSE(IsOpen("GuidePanel")) << last;

		// Then it is played from the step before: the first NextGuide leads to the last step and
		// leaves the panel open, the second ends the part.
		Guide(last - 1);
		game.Pass(0.05);
		Step() = last - 1; // a screen that is not open may have changed it
		GuidePanel::Me->NextGuide();
		EXPECT_TRUE(IsOpen("GuidePanel")) << last;
		GuidePanel::Me->NextGuide();
		EXPECT_EQ(Step(), afterDone) << last;
		EXPECT_FALSE(IsOpen("GuidePanel")) << last;
		// Asked only after both ways, since some parts take note just when they are done.
		if (isNoted) EXPECT_TRUE(isNoted()) << last;
	}
}

TEST_F(GuidePanelTest, SkippingTheHomesPartPlacesItsTower) {
	HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	invasion.MapID = 3;
	// The order matters, because both rounds share one list of buildings. Skipping at 112 adds
	// nothing to it, skipping at 109 adds the tower, and so the counts are 0 and then 1.
	for (int step : {112, 109}) {
		Guide(step);
		GuidePanel::Me->OnClickPass();
		EXPECT_EQ(Step(), 113);
		EXPECT_FALSE(invasion.InvasionIsHappen) << "the run is over, or none was under way";
		EXPECT_EQ(PlayerData::Me->DefenseBuildDic["3"].size(), step == 112 ? 0u : 1u);
	}
	DefenseBuild &tower = *PlayerData::Me->DefenseBuildDic["3"][0];
	EXPECT_EQ(Format("{0} {1} {2} {3}", tower.ID, tower.Type, tower.x, tower.y), "2200 302 23 21");
	EXPECT_GT(tower.Hp, 0);
}

TEST_F(GuidePanelTest, AnInterruptedPartGoesOnAtAStepThatCanBeShown) {
	using Begin = void (GuidePanel::*)();
	// A part usually goes back to a step from which its screen can be opened: 29 returns to 25.
	// Some go forward because little is left, such as 48 to 49, and 414 ends its part and falls
	// back to the 60 noted as the old step.
	struct {
		Begin begin;
		int left, resumed;
	} const cases[] = {
	    {&GuidePanel::InitStartGuideID, 0, -1},         {&GuidePanel::InitStartGuideID, 4, 6},
	    {&GuidePanel::InitStartGuideID, 10, 9},         {&GuidePanel::InitStartGuideID, 17, 16},
	    {&GuidePanel::InitStartGuideID, 29, 25},        {&GuidePanel::InitStartGuideID, 32, 32},
	    {&GuidePanel::InitStartGuideID, 40, 42},        {&GuidePanel::InitStartGuideID, 48, 49},
	    {&GuidePanel::InitHomeGuideID, 103, 101},       {&GuidePanel::InitHomeGuideID, 111, 107},
	    {&GuidePanel::InitHomeGuideID, 112, 113},       {&GuidePanel::InitLostLandGuideID, 205, 206},
	    {&GuidePanel::InitLostLandGuideID, 206, 206},   {&GuidePanel::InitArtifactGuideID, 307, 305},
	    {&GuidePanel::InitForeverEquipGuide, 408, 401}, {&GuidePanel::InitForeverEquipGuide, 414, 60},
	    {&GuidePanel::InitMiningGuide, 506, 505},
	};
	PlayerData::Me->explorationSchedule->OldGuideID = 60;
	for (auto &[begin, left, resumed] : cases) {
		// The panel is opened at the abandoned step first; the function under test then works on
		// the open panel and corrects the number.
		Guide(left);
		((**GuidePanel::Me).*begin)();
		EXPECT_EQ(Step(), resumed) << left;
	}
	// Step 40 belongs to the sleeping screen. Awake he is sent on to 42, but asleep he is still
	// where the step expects him.
	PlayerData::GetHero()->heroState.IsSleep = true;
	Guide(40);
	GuidePanel::Me->InitStartGuideID();
	EXPECT_EQ(Step(), 40) << "he sleeps";
}

TEST_F(GuidePanelTest, WhoLeftItOpenForHoursStillHasTheStrengthForItsSteps) {
	HeroInfo &hero = *PlayerData::GetHero();
	// The smallest of the three is compared below, so each of them must have been raised when the
	// step was shown.
	hero.Hp = hero.Vigor = hero.Food = 0;
	Open("SceneMapPanel", R"(<button name="12"/>)");
	Guide(12);
	game.Pass(0.2);
	EXPECT_GT(std::min({hero.Hp, hero.Vigor, hero.Food}), 100);
}

TEST_F(GuidePanelTest, SomeStepsDependOnWhatIsOpen) {
	// Returns the step after a moment and not the one asked for, since the panel may move it when
	// it opens.
	auto pass = [&](int step) {
		Guide(step);
		game.Pass(0.2);
		return Step();
	};
	EXPECT_EQ(pass(8), 11);
	EXPECT_FALSE(HintPlotPanel::Me) << "the story of step 11 waits for the scene";
	// The button is for step 2008 further down; for step 11 it matters only that the scene is
	// open.
	Open("SceneMapPanel", R"(<button name="2008"/>)");
	Open("SceneOverloadPanel");
	// With a second panel over the scene the story still waits. It begins on the next try, when
	// that one has been closed.
	pass(11);
	EXPECT_FALSE(HintPlotPanel::Me);
	LoadPanel::ClosePanel("SceneOverloadPanel");
	pass(11);
	EXPECT_TRUE(HintPlotPanel::Me);
	LoadPanel::ClosePanel("HintPlotPanel");

	// The home's screen tells where he is: step 14 belongs to the scene, so the tutorial jumps to
	// 24, which is shown at home.
	Open("HomeFunctionPanel");
	EXPECT_EQ(pass(14), 24) << "he died at his first search, and woke up at home";
	LoadPanel::ClosePanel("HintPlotPanel");

	// These two steps follow the panel in both directions: without MapWidgetPanel_7 step 2009 goes
	// back to 2008, and with it 2008 goes on to 2009.
	EXPECT_EQ(pass(2009), 2008);
	Open("MapWidgetPanel_7");
	EXPECT_EQ(pass(2008), 2009);
}

TEST_F(GuidePanelTest, ASkippedLessonLeavesNothingUnseenOverTheScreen) {
	game.Begin("collector");
	LoadPanel::AddPanel("ArtifactShowPanel");
	Do("wait 1");
	Do("tap GuidePanel/Pass");
	// The tap reaches the icon only if nothing invisible catches it first, and the view it opens
	// is the proof.
	Do("tap ArtifactShowPanel/Info/1/Icon");
	Do("see ArtifactShowPanel/ArtifactPlayUI");
}

} // namespace
