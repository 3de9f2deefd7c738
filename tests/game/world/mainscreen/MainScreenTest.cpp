/*
 * Plays on the main screen and checks what it shows. Most cases write straight into the hero, the
 * world or the exploration progress, let game time pass, and then read the widgets, so they prove
 * that the panel picks up changes by itself. Others call the panel's own methods or tap buttons
 * through Do. One running game is often led through several cases, so a case may depend on what
 * the one before it left on the screen. Where layout matters, Blemishes has to find nothing.
 */
#include "tests/game/world/mainscreen/MainScreen.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "game/world/weather/Daylight.h"
#include "tables/box_def.h"
#include "tables/food_def.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

#include <cmath>

using testing::IsEmpty;

namespace {

/// Also those of festivals, offers and events.
void ShowAllButtons() {
	// Children without a Button are left as they are.
	for (const char *group : {"UpLeft", "UpRight", "RightDown"})
		for (const NodeRef &button : Canvas::Node()->At("MainPanel")->At(group)->Children())
			if (button->Get<Button>()) button->Show(true);
}

TEST(MainScreenLooks, NothingOverlapsOnAnyScreen) {
	// The first screen has no opened functions, the second has eight, which is the fullest row.
	struct {
		const char *name;
		int width, height, language;
		std::vector<int> functions;
	} const screens[] = {
	    {"4x3", 1024, 768, 0, {}},
	    {"4x3-en", 1024, 768, 2, {9, 2, 4, 8, 3, 10, 1, 11}},
	    {"16x9", 1280, 720, 0, {9, 2}},
	    {"21x9-en", 1680, 720, 2, {9, 2, 4, 8, 3}},
	};
	for (auto &screen : screens) {
		// Each screen gets a game of its own, so no panel laid out for one size or language is
		// carried over to the next.
		Game game;
		PlayHand hand;
		// Size and language are set before the main screen is opened, so that it is built for
		// them.
		UseScreen(screen.width, screen.height, screen.language);
		MainScreen::Enter();
		PlayerData::Me->explorationSchedule->OpenFunctionList = screen.functions;
		// The position is worked out for the function opened last, or for 0 if there is none: {9,
		// 2} gives 2.
		MainPanel::Me->SetBtnPosition(screen.functions.empty() ? 0 : screen.functions.back());
		MainPanel::Me->OpenFuncton();
		MainPanel::Me->InitTakeInState(2);
		// True only for 4x3-en, which thus has to hold every button at once on the narrowest
		// screen.
		if (screen.functions.size() == 8) ShowAllButtons();
		// Do gives back something that counts as true when a step fails, hence the check for
		// false.
		EXPECT_FALSE(hand.Do("tap MainPanel/UpRight/More"));
		game.Pass(0.5);
		TakePicture(std::string("main-") + screen.name);
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainPanel")), IsEmpty()) << screen.name;
		Canvas::Node()->At("MainPanel/IconsIncluded")->Show(false); // the lists push it half-way out of the screen
		for (const char *button : {"Plot", "Pet"}) {
			EXPECT_FALSE(hand.Do(std::string("tap MainPanel/RightDown/") + button));
			TakePicture(std::string("main-") + button + "-" + screen.name);
			EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainPanel")), IsEmpty()) << button << screen.name;
		}
	}
}

TEST_F(MainScreen, TheCornersFollowTheWindow) {
	// The window grows wide and then narrow while the same panel stays open, so the corners must
	// move both ways without being built anew.
	for (auto [width, height] : {std::pair(1680, 720), {1024, 768}}) {
		Video::Open({.headless = true, .width = width, .height = height});
		game.Pass(0.1);
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainPanel")), IsEmpty()) << width;
		EXPECT_NEAR(Canvas::ToScreen(Widget("Retracted")->WorldPos()).x, width, 40);
	}
	Do("tap MainPanel/UpRight/Stop");
	// The loop ended at 1024, so this is a real change of width, and it comes while the game is
	// paused.
	Video::Open({.headless = true, .width = 1680, .height = 720});
	game.Pass(0.1);
	EXPECT_NEAR(Canvas::ToScreen(Widget("Retracted")->WorldPos()).x, 1680, 40) << "during a pause";
}

TEST_F(MainScreen, TheBarsFollowTheHero) {
	HeroInfo &hero = *PlayerData::GetHero();
	float most = Hero::GetHeroAttrib(1);
	hero.Hp = most / 2;
	// The value is halved by hand here and the bar is told of it, which also brings up the hint.
	MainPanel::Me->UpdateAttrib_Hp(-1);
	EXPECT_FLOAT_EQ(Widget("UpLeft/Hp/Image")->Get<Image>()->fill.amount, 0.5f);
	EXPECT_TRUE(Widget("UpLeft/Hp/Hint")->Shown());
	hero.Hp = most / 4; // by a fight, which tells nobody
	// Nobody calls the update this time: the bar must read the hero by itself within a twentieth
	// of a second.
	game.Pass(0.05);
	EXPECT_FLOAT_EQ(Widget("UpLeft/Hp/Image")->Get<Image>()->fill.amount, 0.25f);

	// The limit lies at a twentieth of the most he can have. The third case goes below it again,
	// so the warning must come back after it has gone out.
	struct {
		float left;
		bool isDanger;
	} const cases[] = {{0.049f, true}, {0.051f, false}, {0.01f, true}};
	for (auto [left, isDanger] : cases) {
		hero.Food = Hero::GetHeroAttrib(3) * left;
		game.Pass(0.05);
		EXPECT_EQ(Widget("UpLeft/Food/DangerState")->Shown(), isDanger) << left;
	}

	// Only these two buffs are left, so a lit hint can come from nothing else. The one without a
	// row must be passed over and must not light the hint for vigor.
	hero.BuffDic.Clear();
	hero.BuffDic.Add("9", {});  // hungry
	hero.BuffDic.Add("22", {}); // no such row
	MainPanel::Me->InitBuffHint();
	EXPECT_TRUE(Widget("UpLeft/Food/BuffHint")->Shown());
	EXPECT_FALSE(Widget("UpLeft/Vigor/BuffHint")->Shown());
}

TEST_F(MainScreen, TheWorldIsShownAsItIs) {
	// The clock stands still, otherwise the half second that passes in each step could change the
	// minute that is read.
	TimeSchedule::Me->TimeSpeedPara = 0;
	auto shown = [&](int hour, int minute) {
		// Day 3 at 10:10 is 259200 + 36000 + 600 = 295800 seconds.
		World().TheWorldTimeLong = 86400 * 3 + hour * 3600 + minute * 60;
		game.Pass(0.5);
		return Read("MainPanel/UpRight/Day") + " " + Read("MainPanel/UpRight/Time");
	};
	// The order of these four matters, as what is shown depends on what was shown before. From
	// 10:00 to 10:09 the text stays, at 10:10 it moves, and the leap to 18:03 is shown to the
	// minute.
	EXPECT_EQ(shown(10, 0), "第3天 10:00");
	EXPECT_EQ(shown(10, 9), "第3天 10:00") << "it moves every ten minutes";
	EXPECT_EQ(shown(10, 10), "第3天 10:10");
	EXPECT_EQ(shown(18, 3), "第3天 18:03") << "he has slept";

	World().SeasonID = 54;
	World().Temperature_Out = "-4";
	World().Temperature_Home = "12";
	game.Pass(0.5);
	EXPECT_EQ(Read("MainPanel/UpRight/Season/Text"), "冬天");
	EXPECT_EQ(Read("MainPanel/UpRight/Temp/Text"), "-4℃");
	// Nothing but the map changes here, so it alone decides which of the two temperatures is read.
	PlayerData::GetHero()->MoveState.MapID = 1000;
	game.Pass(0.5);
	EXPECT_EQ(Read("MainPanel/UpRight/Temp/Text"), "12℃");
}

TEST_F(MainScreen, ItGetsDarkWhenItIsNight) {
	// Half light falls at 7 and at 18 o'clock in season 51. At 19.3 it is dark in that season but
	// still fully bright in 52, so the season has to count as well as the hour.
	struct {
		int season;
		double hour;
		float brightness;
	} const cases[] = {{51, 0, 0},     {51, 6.5, 0},  {51, 7, 0.5f}, {51, 12, 1},
	                   {51, 18, 0.5f}, {51, 19.3, 0}, {52, 19.3, 1}};
	for (auto [season, hour, brightness] : cases) {
		World().SeasonID = season;
		World().TheWorldTimeLong = 86400 * 3 + int64_t(hour * 3600);
		EXPECT_NEAR(Daylight::Brightness(), brightness, 0.01) << season << " " << hour;
	}
}

TEST_F(MainScreen, OpenedFunctionsTakeTheirPlace) {
	struct {
		// What is put into the list, and what must be left of it: {2, 2, 3} becomes {2, 3}.
		// Doubles go, while the order stays, as {4, 1, 2, 3, 10} shows.
		std::vector<int> opened, left;
		int artifact, bag, task;
	} const cases[] = {
	    {{2, 2, 3}, {2, 3}, -70, 110, -332},
	    {{2}, {2}, -27, 63, -289},
	    {{2, 10}, {2, 10}, -70, 20, -332},
	    {{4, 1, 2, 3, 10}, {4, 1, 2, 3, 10}, -180, 0, -442},
	};
	// All cases use the same panel. After {2, 2, 3} has moved the artifact button to -70, {2} must
	// bring it back to -27, so places may not add up from one call to the next.
	for (auto &[opened, left, artifact, bag, task] : cases) {
		Progress().OpenFunctionList = opened;
		MainPanel::Me->SetBtnPosition(2);
		MainPanel::Me->OpenFuncton();
		EXPECT_EQ(Progress().OpenFunctionList, left);
		EXPECT_EQ(Widget("RightDown/Artifact")->LocalPos().x, artifact);
		EXPECT_EQ(Widget("RightDown/Bag")->LocalPos().x, bag);
		EXPECT_EQ(Widget("RightDown/Task")->LocalPos().x, task);
		EXPECT_TRUE(Widget("RightDown/Artifact")->Shown());
	}
}

TEST_F(MainScreen, PausingStopsTheWorldAndAllOtherButtons) {
	Do("tap MainPanel/UpRight/Stop");
	EXPECT_TRUE(IsOpen("PausePanel"));
	// Taken after the pause has begun, so even a single second that slips through in the next two
	// would be noticed.
	int64_t then = World().TheWorldTimeLong;
	game.Pass(2);
	EXPECT_EQ(World().TheWorldTimeLong, then);
	Do("tap PausePanel/Play");
	game.Pass(1);
	EXPECT_GT(World().TheWorldTimeLong, then);
	Do("tap MainPanel/UpRight/Set");
	EXPECT_TRUE(IsOpen("SystemPanel"));
}

TEST_F(MainScreen, ListsCloseAgain) {
	Do("tap MainPanel/RightDown/Plot");
	EXPECT_TRUE(Widget("RightDown/List1")->Shown());
	Do("tap MainPanel/RightDown/Plot");
	EXPECT_FALSE(Widget("RightDown/List1")->Shown());
	Do("tap MainPanel/RightDown/Pet");
	EXPECT_TRUE(Widget("RightDown/List2")->Shown());
	Do("tap MainPanel/RightDown/List2/FormUp");
	EXPECT_TRUE(Widget("RightDown/List2")->Shown()) << "a button of its own does not close it";
	// Nothing is tapped any more: the list has to close by itself within these eleven seconds.
	game.Pass(11);
	EXPECT_FALSE(Widget("RightDown/List2")->Shown());
}

TEST_F(MainScreen, EachValueIsExplained) {
	TimeSchedule::Me->TimeSpeedPara = 0;
	HeroInfo &hero = *PlayerData::GetHero();
	hero.Food = 20;
	Hero::GetFoodState(-1);
	World().SeasonID = 54;
	// The season began one day ago and lasts three, so two days are left, the 02天00小时00分 expected
	// below. It is exact only because the clock stands still.
	World().SeasonStartTime = AsText(World().TheWorldTimeLong - 86400);
	World().SeasonContinueTime = 3;
	const struct {
		const char *button, *title, *text;
	} pages[] = {
	    {"UpLeft/Hp", "生命", "850/850"},
	    {"UpLeft/Vigor", "精力", "500/500（精神饱满）"},
	    {"UpLeft/Food", "饱食", "20/500（饿坏了）"},
	    {"UpRight/Season", "季节", "冬天"},
	    {"UpRight/Weather", "天气", ""},
	    {"UpRight/Temp", "温度", ""},
	    {"UpRight/TimeBG", "时间", "第0天      00:0"},
	};
	for (auto &[button, title, text] : pages) {
		Do(std::string("tap MainPanel/") + button);
		EXPECT_EQ(Read("MainAttribInfoPanel/Title"), title);
		EXPECT_THAT(Read("MainAttribInfoPanel/Text"), testing::StartsWith(text));
		if (std::string(title) == "季节")
			EXPECT_EQ(Read("MainAttribInfoPanel/NextInfo"), "下个季节是春天，还有岛上的02天00小时00分");
		if (std::string(title) == "时间") // in winter it is night until the ninth hour begins
			EXPECT_THAT(Read("MainAttribInfoPanel/Desc"), testing::HasSubstr("09:00"));
		TakePicture(std::string("status-") + title);
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainAttribInfoPanel")), IsEmpty()) << title;
		Do("tap MainAttribInfoPanel/Ret");
	}

	// The start is moved back by the whole length of the weather, so no time is left by plain
	// subtraction. The text must still not say that zero hours and zero minutes remain.
	World().WeatherStartTime = AsText(World().TheWorldTimeLong - World().WeatherContinueTime * 3600);
	Do("tap MainPanel/UpRight/Weather");
	EXPECT_THAT(Read("MainAttribInfoPanel/Text"), Not(testing::HasSubstr("00小时00分"))) << "until the hour is full";
	Do("tap MainAttribInfoPanel/Ret");

	hero.MoveState.MapID = 100001; // exploration maps have states of their own
	Open<MainAttribInfoPanel>()->Init(MainAttribInfoPanel::Food, OperationPlace::NewMap);
	Do("see MainAttribInfoPanel/States 岛上每小时损失24点生命，多消耗4点精力");
}

TEST_F(MainScreen, FoodFromHomeHelpsBeyondTheFogToo) {
	constexpr int Biscuit = 10;
	auto show = [] { Open<MainAttribInfoPanel>()->Init(MainAttribInfoPanel::Food, OperationPlace::NewMap); };
	PlayerData::GetHero()->MoveState.MapID = 100000;
	show();
	Do("gone MainAttribInfoPanel/Prop/Others");
	Do("tap MainAttribInfoPanel/Ret");
	// The biscuit goes into the backpack of the journey, not into the one at home. The panel is
	// then opened again, because the first one was filled before there was any food.
	OutMapSystem::Instance->outBackpack.DropProp_OutMap(PropType::Food, Biscuit, 1);
	show();
	Do("see MainAttribInfoPanel/Prop/Others 其他食物");
}

TEST_F(MainScreen, TheHungryEatWhatTheyHave) {
	constexpr int RedHeart = 13;
	HeroInfo &hero = *PlayerData::GetHero();
	const CSV::food_def *food = nullptr;
	// The first fitting row is taken from the table, so no id is fixed here. The size is checked
	// before the third entry is read. The red heart is left out, as it can be eaten only once a
	// day.
	for (auto &row : CSV::food_def::ms_table)
		if (!food && row.display_location() == -1 && row.quick_use_type().size() >= 3 && row.quick_use_type()[2] == 1 &&
		    row.id() != RedHeart)
			food = &row;
	ASSERT_TRUE(food);
	int had = BackpackModule::GetPropNum(PropType::Food, food->id());
	// Two are added and one is eaten, so one more than before must remain: with none at first, 2
	// and then 1.
	DropModule::AddDropProp(PropType::Food, food->id(), 2, DropPropWay::其他);
	hero.Food = 100;
	Do("tap MainPanel/UpLeft/Food");
	// A cell is named after the kind and the id, as in 100_13 for the heart. The path holds a
	// space, hence the brackets around it in the tap.
	std::string cell = "MainAttribInfoPanel/Prop/Scroll View/Viewport/Content/100_" + AsText(food->id());
	Do("tap [" + cell + "]");
	Do("tap PropInfoPanel/Use");
	Do("tap PropInfoPanel/LotSizeUseUI/True");
	EXPECT_GT(hero.Food, 100);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Food, food->id()), had + 1);
}

TEST_F(MainScreen, AHeartIsEatenOnceADay) {
	constexpr int RedHeart = 13;
	DropModule::AddDropProp(PropType::Food, RedHeart, 3, DropPropWay::其他);
	Do("tap MainPanel/UpLeft/Hp");
	// The first round brings three hearts down to two. The second must leave them at two, so the
	// same number is expected twice.
	for (int time : {1, 2}) {
		PlayerData::GetHero()->Hp = 1; // whoever lacks nothing eats none
		Do("tap [MainAttribInfoPanel/Prop/Scroll View/Viewport/Content/100_13]");
		Do("tap PropInfoPanel/Use");
		// Closed in both rounds, whether or not anything was eaten, so that it cannot stand before
		// the list at the next tap.
		LoadPanel::ClosePanel("PropInfoPanel");
		game.Pass(0.1);
		EXPECT_EQ(BackpackModule::GetPropNum(PropType::Food, RedHeart), 2) << time;
	}
}

TEST_F(MainScreen, NewFeaturesAreAnnouncedOneAfterTheOther) {
	Progress().OpenFunctionList = {9};
	LoadPanel::AddPanel("FunctionpenHintPanel");
	// The 9 is open already and must be skipped, and the doubled 2 is announced once. What is left
	// to announce is 4, 2 and 3, in that order.
	FunctionpenHintPanel::Me->Init({9, 4, 2, 2, 3});
	game.Pass(0.1);
	TakePicture("announcement");
	Do("tap FunctionpenHintPanel/True");
	EXPECT_THAT(Progress().OpenFunctionList, testing::ElementsAre(9, 4));
	Do("wait 0.6");
	Do("see HintPlotPanel/1/Desc"); // how the artifacts were found
	for (int line = 0; line < 2; line++) Do("tap HintPlotPanel/BG");
	Do("tap FunctionpenHintPanel/True");
	EXPECT_TRUE(IsOpen("FunctionIconMovePanel")) << "this one has a button";
	game.Pass(1);
	EXPECT_TRUE(Widget("RightDown/Artifact")->Shown());
	EXPECT_TRUE(IsOpen("FunctionpenHintPanel"));
	// The way out opens the last function just as the other button does: 3 is in the list
	// afterwards.
	Do("tap FunctionpenHintPanel/Ret");
	game.Pass(1);
	EXPECT_THAT(Progress().OpenFunctionList, testing::ElementsAre(9, 4, 2, 3));
	EXPECT_FALSE(IsOpen("FunctionpenHintPanel") || IsOpen("FunctionIconMovePanel"));
}

TEST_F(MainScreen, TheIconOfANewFeatureFliesToItsButton) {
	for (auto [function, button] : {std::pair(1, "IconsIncluded/LostLand"), {2, "RightDown/Artifact"}}) {
		LoadPanel::AddPanel("FunctionIconMovePanel");
		FunctionIconMovePanel::Me->Init({function});
		// The flight takes about a second. At 0.95 the icon must be within one unit of its button,
		// and a tenth of a second later its panel must be gone.
		game.Pass(0.95);
		ASSERT_TRUE(IsOpen("FunctionIconMovePanel"));
		Vec3 left = Widget(button)->WorldPos() - FunctionIconMovePanel::Me->node->At("Icon")->WorldPos();
		EXPECT_LT(std::hypot(left.x, left.y), 1) << button;
		EXPECT_GT(Canvas::ToScreen(Widget(button)->WorldPos()).x, 0) << "who looks after it sees where it has gone";
		game.Pass(0.1);
		EXPECT_FALSE(IsOpen("FunctionIconMovePanel"));
	}
}

TEST_F(MainScreen, TheArenaBringsItsTasksEvenIfItIsAnnouncedLate) {
	auto &tasks = GameInfoData::Me->DayTaskMessage->ThisTaskDic;
	// Emptied first, so that tasks found at the end can only have come since then.
	tasks = {};
	Progress().PassSceneID = {1006}; // and the game ended before it could be told
	LoadPanel::ClosePanel("SceneMapPanel");
	game.Pass(0.1);
	// Opening the map anew is what brings up the late announcement. The scene counts as passed,
	// but function 8 is not in the list yet.
	LoadPanel::AddPanel("SceneMapPanel");
	Do("until FunctionpenHintPanel 3");
	Do("tap FunctionpenHintPanel/Ret");
	EXPECT_THAT(Progress().OpenFunctionList, testing::Contains(8));
	EXPECT_GT(tasks.size(), 0);
}

TEST_F(MainScreen, RedDotsTellWhatThereIsToDo) {
	auto &task = *PlayerData::Me->mainTaskInfo;
	Progress().IsLookMainTask = true;
	// State 1 has a dot until it is looked at, state 2 has one even then, and 3 and 4 have none
	// once seen.
	const struct {
		int state;
		bool seen, dot;
	} cases[] = {{1, false, true}, {1, true, false}, {2, true, true}, {3, true, false}, {4, true, false}};
	for (auto [state, seen, dot] : cases) {
		task.TaskState = state;
		task.IsLookNoFinishTask = seen;
		game.Pass(0.3);
		EXPECT_EQ(Widget("RightDown/Task/Image")->Shown(), dot) << state << seen;
	}

	const CSV::box_def *chest = nullptr;
	for (auto &row : CSV::box_def::ms_table)
		if (!chest && row.frags() > 0) chest = &row;
	ASSERT_TRUE(chest);
	EXPECT_FALSE(Widget("RightDown/Box/RedPoint")->Shown());
	// Exactly as many fragments as the chest needs. The dot was checked to be dark before, so
	// these must have lit it.
	DropModule::AddDropProp(PropType::ChestFragment, chest->id(), chest->frags(), DropPropWay::其他);
	game.Pass(0.3);
	EXPECT_TRUE(Widget("RightDown/Box/RedPoint")->Shown());
}

TEST_F(MainScreen, TheShopComesLaterAndStays) {
	int &paid = FileSaveData::Me->GSystem.RechargeAmount;
	// The order matters. At 3 the shop is still hidden, 6 brings it, and going back to 0 must not
	// take it away again.
	const struct {
		int paid;
		bool shown;
	} cases[] = {{0, false}, {3, false}, {6, true}, {0, true}};
	for (auto [amount, shown] : cases) {
		paid = amount;
		game.Pass(0.3);
		EXPECT_EQ(Widget("UpLeft/Shop")->Shown(), shown) << amount;
	}
}

} // namespace
