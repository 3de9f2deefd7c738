/*
 * Follows map widgets from their table row to their picture on the map, the panel a tap opens and
 * the state that is kept for them. Put writes a row for widget 7, drops the old states and enters
 * the map, in that order, so that the map is entered with the new row and no earlier use. Place
 * also returns the state, and Use marks it used and starts its renewal. Tests then move the world
 * clock or change the progress, let a little time pass and look at the picture again.
 */
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_event_multiple.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

class MapWidgetsTest : public OnTheMaps {
protected:
	static constexpr int Id = 7;
	static inline const std::string Picture = "SceneMapPanel/Image/WidgetList/7/Image";
	// Keeps the changed row in force until the next Put or the end of the test.
	std::optional<ChangedRows> row;

	/// Puts a widget with these columns on the beach, unless they say another place.
	void Put(const std::string &columns) {
		Tidy();
		row.reset();
		// The given columns come last, so that one named twice, such as instance_id, takes the
		// value from the caller.
		row.emplace(
		    CSV::part_respond_event_def::ms_table,
		    R"([{"id": 7, "name": "Well", "instance_id": 1001, "instance_position_x": -120, "instance_position_y": -120,
			"resource_id": 2, "scale": 1, "is_click": 1, )" +
		        columns + "}]");
		// Forgets the states on the beach, so the widget starts unused. Don't use a reference from
		// an earlier Place after this.
		MapInfoModule::DeleteAllMapWidgetNature(0, 1001);
		Enter(1001);
	}
	MapWidgetNature &Place(const std::string &columns) {
		Put(columns);
		return *MapInfoModule::GetMapWidgetNature(Id);
	}
	void Use(MapWidgetNature &widget) {
		widget.SetIsUse(true);
		// Marking the widget as used does not start the renewal; this call does, and the short
		// pass lets the map react.
		ScenePassModule::WidgetUseTime(widget);
		game.Pass(0.02);
	}
};

TEST_F(MapWidgetsTest, StatesAreKeptByTheirMap) {
	ChangedRows rows(CSV::part_respond_event_def::ms_table,
	                 R"([{"id": 8, "instance_type": 2, "instance_id": 100001, "instance_position_x": 5}])");
	EXPECT_EQ(MapInfoModule::AddMapWidgetNature(8)->x, 5);
	// States are filed under instance_type and instance_id joined by an underscore, here 2 and
	// 100001.
	EXPECT_TRUE(PlayerData::Me->MapWidgetDic["2_100001"].Contains("8"));
	// Adding gives nothing for widget 8, which already has a state, and nothing for 9, which has
	// no row.
	EXPECT_FALSE(MapInfoModule::AddMapWidgetNature(8) || MapInfoModule::AddMapWidgetNature(9));
	EXPECT_EQ(MapInfoModule::GetMapWidgetNature(8)->x, 5) << "wherever the player is";
	// Widget 9 is asked for twice, yet the list of errors below holds a single entry.
	EXPECT_FALSE(MapInfoModule::GetMapWidgetNature(9) || MapInfoModule::GetMapWidgetNature(9));
	EXPECT_EQ(errors, std::vector<std::string>{"未找到元件：9"});

	// A maze state is made on the first request and kept under the maze's number. After the
	// deletion the next request makes a new one, with Lv back at 0.
	MapInfoModule::GetMazeWidgetNature(3, 8)->Lv = 2;
	EXPECT_EQ(MapInfoModule::GetMazeWidgetNature(3, 8)->Lv, 2);
	MapInfoModule::DeleteMazeWidgetNature(3);
	EXPECT_EQ(MapInfoModule::GetMazeWidgetNature(3, 8)->Lv, 0);
}

TEST_F(MapWidgetsTest, AUsedOneCountsDownAndComesBackAsOftenAsItMay) {
	// Back after two hours of world time, at most twice, and drawn with picture 3 instead of its
	// own 2 while it waits.
	MapWidgetNature &well = Place(R"("renew_type": [1], "renew_para": [2], "renew_times_limit": 2, "renew_disp": 3)");
	Use(well);
	well.IsUnLock = true;
	game.Pass(0.2);
	// A moment of the two hours has already gone by, so the name shows 1 hour and 59 minutes.
	EXPECT_EQ(Read(Picture + "/Name"), Format("Well({0})", Format(Word(15500), "01小时59分")));
	EXPECT_EQ(At(Picture)->Get<Image>()->sprite->OwnName(), "3");
	// Two hours are 7200 seconds. Coming back clears both the use and the unlocking, and restores
	// the name and the picture.
	World().TheWorldTimeLong += 7200;
	game.Pass(0.05);
	EXPECT_FALSE(well.IsUse() || well.IsUnLock);
	EXPECT_EQ(Read(Picture + "/Name"), "Well");
	EXPECT_EQ(At(Picture)->Get<Image>()->sprite->OwnName(), "2");

	Use(well);
	World().TheWorldTimeLong += 7200;
	game.Pass(0.05);
	// The second use reaches the limit of 2, so the same wait no longer brings it back.
	EXPECT_TRUE(well.IsUse());
	EXPECT_EQ(well.UseTimes, 2);
}

TEST_F(MapWidgetsTest, WithoutAClockItIsBackAtOnceAndOnTheRealOneItCanBeHurried) {
	// An empty renew_type leaves nothing to wait for, so the widget is free again by the end of
	// Use.
	MapWidgetNature &quick = Place(R"("renew_type": [], "renew_times_limit": -1)");
	Use(quick);
	EXPECT_FALSE(quick.IsUse());
	EXPECT_EQ(errors, std::vector<std::string>{});

	MapWidgetNature &slow = Place(R"("type": 1, "renew_type": [2], "renew_para": [1], "renew_times_limit": -1)");
	Use(slow);
	Do("tap " + Picture);
	// While it waits, a tap offers the advertisement for this very widget instead of the panel
	// that type 1 would open.
	EXPECT_EQ(PlayerData::Me->ThisAdvertisementInfo->widgetNature.get(), &slow);
	EXPECT_FALSE(IsOpen("MapWidgetPanel_1"));
}

TEST_F(MapWidgetsTest, ItemsComeAndGoWithTheirConditionsAndGroupsDoNotMultiply) {
	ChangedRows group(CSV::part_respond_event_multiple::ms_table,
	                  R"([{"id": 1, "name": "Huts", "resource_id": 2, "instance_id": 1001}])");
	// Kind 9 with a 2 holds as long as scene 1005 has not been passed, so the widget is there at
	// first and goes once it has.
	Place(R"("disp_condition": [9], "disp_condition_para1": [1005], "disp_condition_para2": [2])");
	int items = At("SceneMapPanel/Image/WidgetList")->Count();
	EXPECT_TRUE(IsSeen(Picture));
	Progress().PassSceneID.push_back(1005);
	OpenMap::Refresh();
	game.Pass(0.05);
	EXPECT_FALSE(At(Picture));
	EXPECT_TRUE(Has(Progress().AppearedWidgetList, Id));
	// One item fewer means that only the widget went. A refresh that added the group a second time
	// would bring the count back to the old number.
	EXPECT_EQ(At("SceneMapPanel/Image/WidgetList")->Count(), items - 1);
}

TEST_F(MapWidgetsTest, ATapOpensWhatItsTypeSays) {
	const std::pair<const char *, const char *> cases[] = {
	    {R"("type": 1)", "MapWidgetPanel_1"},
	    {R"("type": 2)", "MapWidgetPanel_1"},
	    {R"("type": 5, "type_para1": 1)", "MapWidgetPanel_2"},
	    {R"("type": 6)", "MapWidgetPanel_6"},
	    {R"("type": 7)", "MapWidgetPanel_7"},
	    {R"("type": 8, "type_para1": 1405)", "NpcTalkPanel"},
	    {R"("type": 9, "type_para1": 50101)", "SkillSetPanel"},
	    {R"("type": 14, "type_para1": 1)", "MapWidgetPanel_7"},
	    {R"("type": 15, "type_para1": 2102)", "HintPlotPanel"},
	    {R"("type": 19, "type_para1": 1)", "NoticWidgetPanel"},
	    {R"("type": 20, "type_para1": 1, "type_para3": 1)", "PicViewPanel"},
	    {R"("type": 21, "type_para1": 1)", "PasswordInputModsPanel"},
	    {R"("type": 22, "type_para1": 1)", "ComputerPanel"},
	    {R"("type": 22, "type_para1": 2)", "ComputerLogsPanel"},
	    {R"("type": 23)", "MapWidgetJumpPanel"},
	};
	// The rows share the state that is set here; Place renews only the widget.
	PlayerData::Me->mainTaskInfo->TaskState = MainTaskInfo::Runs;
	for (auto [columns, panel] : cases) {
		// Place first closes the panel of the row before. The first two rows both expect
		// MapWidgetPanel_1, so one left open would let the second pass without its tap.
		MapWidgetNature &widget = Place(columns);
		Do("tap " + Picture);
		EXPECT_TRUE(IsOpen(panel) && widget.IsClicked) << columns;
	}
}

TEST_F(MapWidgetsTest, AGroupHasAChainOfEvents) {
	constexpr int Chain = 701501;
	ChangedRows group(CSV::part_respond_event_multiple::ms_table,
	                  R"([{"id": 7, "name": "Huts", "resource_id": 2, "instance_id": 1001, "instance_position_x": 60}])");
	// The widget has the group's number but lies on map 1002, so the tap on the beach meets the
	// picture of the group.
	Put(Format(R"("instance_id": 1002, "type": 12, "type_para1": {0})", Chain));
	TapOnScene("WidgetList/Group_7/Image");
	Do("see CollectionEventsPanel_Backup 铁角");
}

TEST_F(MapWidgetsTest, TheParrotGivesItsTaskAndTakesItBack) {
	const std::string parrot = "SceneMapPanel/Image/WidgetList/110102/Image";
	Progress().PassSceneID.push_back(1001);
	// Looks for new tasks after scene 1001 has been passed; this is what makes the parrot's task
	// available.
	TaskbarModule::SideTipsTrigger();
	Enter(1002);
	game.Pass(1);
	Tidy();
	EXPECT_TRUE(IsSeen(parrot + "/TaskHint_1"));
	TapWidget(110102);
	// Taps through the talk, at most ten times, so a plot that does not end cannot hang the test.
	for (int taps = 0; taps < 10 && IsOpen("PlotPanel"); taps++) Do("tap PlotPanel/BG");
	Do("tap MainTaskPanel/TaskInfo/True");
	Tidy();
	// Three of the wanted item finish the task, and the hint over the parrot changes from 1 to 3.
	DropModule::AddDropProp(100, 1, 3, DropPropWay::其他);
	game.Pass(0.1);
	EXPECT_TRUE(IsSeen(parrot + "/TaskHint_3"));
	TapWidget(110102);
	Do("tap MainTaskPanel/TaskInfo/True");
	EXPECT_EQ(TaskbarModule::GetTask(10111)->TaskState, MainTaskInfo::HandedIn);
}

TEST_F(MapWidgetsTest, TheManuscriptIsFoundOnce) {
	// The beach has no manuscript. Map 1007 has one, and taking it puts one piece into the bag and
	// removes it from the map.
	EXPECT_FALSE(IsSeen("SceneMapPanel/Image/Manuscripts"));
	Enter(1007);
	TapOnScene("Manuscripts");
	EXPECT_TRUE(IsOpen("ManuscriptsPanel"));
	EXPECT_EQ(BackpackModule::GetPropNum(106, 7), 1);
	EXPECT_FALSE(IsSeen("SceneMapPanel/Image/Manuscripts"));
}

} // namespace
