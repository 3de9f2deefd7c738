/*
 * Asks EventDispCondition whether single conditions hold and whether whole widget rows are shown.
 * The large table sets up a game in which its conditions fail, applies one change per kind and
 * asks again, with and without the inverting fifth parameter. The other tests cover lists of
 * conditions, the cache and widgets that refer to each other. Table rows are replaced through
 * ChangedRows, and reported errors are collected by the OnTheMaps fixture.
 */
#include "game/world/scenes/EventDispCondition.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/OperationPlace.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

class EventDispConditionTest : public OnTheMaps {
protected:
	// A 2 as para5 asks for the opposite in nearly all kinds; the exceptions are listed in the big
	// test below.
	static bool Holds(int kind, float para1 = 0, float para2 = 0, float para3 = 0, float para4 = 0, float para5 = 0) {
		return EventDispCondition::IsMeetCondition(kind, para1, para2, para3, para4, para5);
	}
	static bool IsShown(int widget) {
		return EventDispCondition::WidgetIsDisp(*CSV::part_respond_event_def::Get(widget));
	}
};

// Fills the record in before handing it out, so a case can create one inside a single expression.
template<class T> std::shared_ptr<T> Made(auto change) {
	auto record = std::make_shared<T>();
	change(*record);
	return record;
}

TEST_F(EventDispConditionTest, EachKindFollowsWhatItAsksFor) {
	// Widget 7 is shown in season 53 only. Kind 17 asks about the widget's own condition, so it
	// changes with the season.
	ChangedRows widgets(CSV::part_respond_event_def::ms_table,
	                    R"([{"id": 7, "instance_id": 1001, "disp_condition": [4], "disp_condition_para1": [53]}])");
	// These values must fail the cases below: season 51 is neither 52 nor 53, and 20 degrees lies
	// outside -5 to 3. A value that already fits would break the first expectation.
	World().SeasonID = 51;
	World().WeatherID = 55;
	World().TimeInterval = 1;
	World().Temperature_Out = "20";
	PlayerData::Me->fullMoon->state = false;
	HeroInfo::EquipArray()[0].ID = 0;
	auto unit = Made<OutMapUnitData>([](auto &u) { u.ID = 4; });
	// Kind 28 is given the unit's ID, 4, while kind 31 is given its key in the dictionary, 12.
	OutMapSystem::Instance->EventDataDic["12"] = unit;
	auto task = Made<MainTaskInfo>([](auto &t) { t.TaskID = 5, t.TaskState = MainTaskInfo::Done; });
	OutMapSystem::Instance->sceneTaskList = {task};
	PlayerData &player = *PlayerData::Me;

	struct Case {
		int kind;
		float para1, para2, para3, para4;
		std::function<void()> change; ///< that makes it hold
	};
	// The cases share one game and run from top to bottom, and their changes stay. The season goes
	// from 51 to 52 for kind 4 and to 53 for kind 17. Kind 19 wants 9, so it fails on the main
	// task 8 left by kind 18 and holds at 12.
	const Case cases[] = {
	    {2, 50101, 2, 4, 0, [] { Monster::KillMonster(50101, 0); }},
	    {3, 29, 3, 100, 0, [] { Hero::ChangeAttrib(29, 60); }},
	    {4, 52, 0, 0, 0, [] { World().SeasonID = 52; }},
	    {5, 56, 0, 0, 0, [] { World().WeatherID = 56; }},
	    {6, 13, 14, 0, 0, [] { World().TheWorldTimeLong = 86400 + 15 * 3600 - 1; }},
	    {7, -5, 3, 0, 0, [] { World().Temperature_Out = "-5"; }},
	    {8, 0, 0, 0, 0, [] { World().TimeInterval = 0; }},
	    {9, 1003, 1, 0, 0, [] { Progress().PassSceneID.push_back(1003); }},
	    {10, 9, 1, 0, 0, [] { Progress().PassEventID.push_back(9); }},
	    {11, 0, 0, 0, 0, [&] { player.fullMoon->state = true; }},
	    {12, 777, 1, 0, 0, [&] { player.TaskbarDic["777"] = Made<TaskbarNature>([](auto &t) { t.FinishState = 2; }); }},
	    {13, 3, 1, 0, 0, [&] { player.TalentSkillList.push_back(3); }},
	    {15, 0, 1, 90, 0, [&] { player.StayTime = 90; }},
	    {16, 0, 0, 0, 0, [] { Progress().IsViewTrackerResult = true; }},
	    {17, 7, 0, 0, 0, [] { World().SeasonID = 53; }},
	    {18, 8, 0, 0, 0, [&] { player.mainTaskInfo->TaskID = 8; }},
	    {19, 9, 0, 0, 0, [&] { player.mainTaskInfo->TaskID = 12; }},
	    {20, 10111, 0, 0, 0, [] { Progress().PassSceneID.push_back(1001), TaskbarModule::SideTipsTrigger(); }},
	    {21, 4, 1, 0, 0, [] { HeroInfo::EquipArray()[0].ID = 1021; }},
	    {22, 7, 0, 0, 0, [] { Progress().AppearedWidgetList.push_back(7); }},
	    {23, 1004, 0, 2, 4, [] { Progress().IntoSceneNumDic["1004"] = 2; }},
	    {24, 7, 0, 1, 1, [] { MapInfoModule::GetMapWidgetNature(7)->SetIsUse(true); }},
	    {25, 1005, 0, 1, 1, [] { Progress().PassSceneID.push_back(1005); }},
	    {26, 1, 10009, 2, 3, [] { DropModule::AddDropProp(1, 10009, 3, DropPropWay::其他); }},
	    {27, 10, 0, 0, 0, [] { Progress().PassEventID.push_back(10); }},
	    {28, 4, 2, 0, 0, [&] { unit->UseTimes = 2; }},
	    {29, 5, 1, 0, 0, [&] { task->TaskState = MainTaskInfo::HandedIn; }},
	    {31, 12, 0, 0, 0, [&] { unit->IsCDState = true; }},
	    {32, 4, 0, 0, 0, [] { ChapterIIOptimizationData::Instance->AddFinishProcedureType(ProcedureType::PassGate); }},
	};
	for (const Case &c : cases) {
		SCOPED_TRACE(c.kind);
		EXPECT_FALSE(Holds(c.kind, c.para1, c.para2, c.para3, c.para4));
		EXPECT_TRUE(Holds(c.kind, c.para1, c.para2, c.para3, c.para4, 2));
		c.change();
		EXPECT_TRUE(Holds(c.kind, c.para1, c.para2, c.para3, c.para4));
		// Once the change is made, the inverted question must fail. Kinds 18, 19 and 31 still
		// hold, so for them a 2 gives true both before and after.
		EXPECT_EQ(Holds(c.kind, c.para1, c.para2, c.para3, c.para4, 2), c.kind == 18 || c.kind == 19 || c.kind == 31);
	}
	// Kinds 1 and 30 hold and 14 does not, with nothing set up for them. A 2 turns 1 and 14 around
	// but leaves 30 holding. The unknown kind 33 does not hold.
	EXPECT_TRUE(Holds(1) && Holds(30) && Holds(30, 0, 0, 0, 0, 2) && Holds(14, 0, 0, 0, 0, 2));
	EXPECT_FALSE(Holds(14) || Holds(33) || Holds(1, 0, 0, 0, 0, 2));
	// Kind 6 set the clock to 14:59:59 on the second day. Hour 14 fits 13 to 14, the last hour
	// included, but not 22 to 15, though it would if the span ran over midnight.
	EXPECT_FALSE(Holds(6, 22, 15)) << "hours do not wrap";
	EXPECT_FALSE(Holds(9, 1003, 2) || Holds(9, 1003, 3) || Holds(12, 777, 2));
	// Both kinds hold by now in the ordinary place; the same question asked for NewMap must still
	// fail.
	for (int kind : {26, 27})
		EXPECT_FALSE(
		    EventDispCondition::IsMeetCondition(kind, kind == 26 ? 1 : 10, 10009, 2, 3, 0, OperationPlace::NewMap));
}

TEST_F(EventDispConditionTest, AListWantsAllOrAny) {
	// Without a type all conditions must hold, so an empty list shows the widget. Type 2 wants any
	// one of them, so an empty list hides it. Row 4 has its failing condition first, so the search
	// must go on past it.
	ChangedRows widgets(CSV::part_respond_event_def::ms_table, R"([{"id": 1}, {"id": 2, "disp_condition_type": 2},
		{"id": 3, "disp_condition": [1, 99]}, {"id": 4, "disp_condition": [99, 1], "disp_condition_type": 2}])");
	EXPECT_TRUE(IsShown(1));
	EXPECT_FALSE(IsShown(2));
	EXPECT_FALSE(IsShown(3));
	EXPECT_TRUE(IsShown(4));
}

TEST_F(EventDispConditionTest, TheCacheKeepsAWidgetUntilItIsCleared) {
	auto isBottleThere = [] {
		// The last argument lets the answer come from the cache. The second question therefore
		// still gets the old answer, although the widget has been used in between.
		return EventDispCondition::IsMeetCondition(17, 110001, 0, 0, 0, 0, OperationPlace::Normal, true);
	};
	MapInfoModule::GetMapWidgetNature(110001)->SetIsUse(false);
	EXPECT_TRUE(isBottleThere());
	MapInfoModule::GetMapWidgetNature(110001)->SetIsUse(true);
	EXPECT_TRUE(isBottleThere());
	EventDispCondition::ClearCache();
	EXPECT_FALSE(isBottleThere());
}

TEST_F(EventDispConditionTest, WidgetsThatWaitForEachOtherAreNotShown) {
	ChangedRows widgets(CSV::part_respond_event_def::ms_table,
	                    R"([{"id": 1, "disp_condition": [17], "disp_condition_para1": [2]},
		{"id": 2, "disp_condition": [17], "disp_condition_para1": [1]}])");
	// Each widget is shown only if the other is, so the check has to break the circle by itself.
	// All three questions are asked, as each gives false, yet the error is reported once.
	EXPECT_FALSE(IsShown(1) || IsShown(2) || IsShown(1));
	EXPECT_EQ(errors.size(), 1u);
}

} // namespace
