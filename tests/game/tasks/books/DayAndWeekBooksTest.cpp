/*
 * Checks the daily and the weekly task book: how they are filled from a pool, renewed by the
 * calendar, moved by what the player does and rewarded with boxes. The tests call TaskbarModule
 * directly and read the two books in GameInfoData, where a task has state 1 while it runs, 2 when
 * done and 3 when handed in. The small tables are members of the fixture, so they are in place
 * before SetUp runs. Update renews the day before the week, and player actions move the books in
 * the same order.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/text/DescFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskProgressHintPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/maintask_def.h"
#include "tables/refreshtask_def.h"
#include "tables/refreshtask_hard_mark_need_points.h"
#include "tables/refreshtask_list.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/ui/Playing.h"

namespace {

/// A daily pool of 1 to 5, a weekly one of 11. The third needs main task 8, the fourth is out of use.
class DayAndWeekBooksTest : public PlayingTest {
protected:
	// The ranges refer to ids in entries. The daily one spans 1 to 5 although there is no row 5,
	// so a gap has to be passed over.
	OnlyRows pools{CSV::refreshtask_def::ms_table, R"([{"id": 1, "start_refreshtask_id": 1, "end_refreshtask_id": 5},
		{"id": 2, "start_refreshtask_id": 11, "end_refreshtask_id": 11}])"};
	OnlyRows entries{CSV::refreshtask_list::ms_table, R"([
		{"id": 1, "maintask_id": 101, "unlock_type": [0], "is_show": 1, "active_points": 45, "hard_mark": 1},
		{"id": 2, "maintask_id": 102, "unlock_type": [0], "is_show": 1, "active_points": 50, "hard_mark": 2},
		{"id": 3, "maintask_id": 103, "unlock_type": [8], "unlock_para3": [7], "is_show": 1, "active_points": 10},
		{"id": 4, "maintask_id": 103, "unlock_type": [0], "active_points": 10},
		{"id": 11, "maintask_id": 101, "unlock_type": [0], "is_show": 1, "active_points": 30, "hard_mark": 1}])"};
	// Eat counts meals of item 100 and needs two of them. Doze names no amount, and once is
	// enough.
	OnlyRows tasks{CSV::maintask_def::ms_table, R"([
		{"id": 101, "task_name": "Eat", "task_type": 205, "type_para1": 100, "type_para4": 2},
		{"id": 102, "task_name": "Doze", "task_type": 202}, {"id": 103, "task_type": 203, "type_para4": 3}])"};
	// The percentages apply to the sum of active_points in the book, and the result is rounded
	// down to tens. The day has 45 + 50 = 95 points, so half gives 47.5 and opens box 1 at 40,
	// while the whole opens box 3 at 90.
	OnlyRows boxes{CSV::refreshtask_hard_mark_need_points::ms_table, R"([
		{"id": 1, "gradient_1_points_percent": 100},
		{"id": 2, "gradient_1_points_percent": 50, "gradient_3_points_percent": 100}])"};

	DayOrWeekTaskMassage &Day() { return *GameInfoData::Me->DayTaskMessage; }
	DayOrWeekTaskMassage &Week() { return *GameInfoData::Me->WeekTaskMessage; }
	/// The tasks with their states: "1:1 2:1".
	static std::string Text(const DayOrWeekTaskMassage &book) {
		std::vector<std::string> all;
		for (auto &[id, task] : book.ThisTaskDic) all.push_back(Format("{0}:{1}", id, task->TaskState));
		return Join(all, " ");
	}
	static void Update() {
		TaskbarModule::UpdateDayTask();
		TaskbarModule::UpdateWeekTask();
	}
};

} // namespace

// Goes from a Saturday evening into Sunday and on to the next Saturday. Sunday renews both books,
// the following Saturday the daily one alone.
TEST_F(DayAndWeekBooksTest, BeginAnewWithTheirTime) {
	// Leaves traces in both books, so that a renewal can be told from a call that changed nothing.
	auto play = [&] {
		Day().Activation = Week().Activation = 70;
		Day().GetRewardIDList = {1};
		for (auto *book : {&Day(), &Week()}) (*book->ThisTaskDic.begin()).second->TaskState = 3;
	};
	SetCalendar({2026, 3, 7, 23, 50}); // Saturday
	Update();
	EXPECT_EQ(Text(Day()) + " / " + Text(Week()), "1:1 2:1 / 11:1");
	play();
	Update();
	EXPECT_EQ(Text(Day()) + " / " + Text(Week()), "1:3 2:1 / 11:3") << "the same day";

	PlayerData::Me->mainTaskInfo->TaskID = 8;
	TaskbarModule::AddUnlockedTasks(Day(), 1);
	EXPECT_EQ(Text(Day()), "1:3 2:1 3:1") << "what was unlocked joins in";

	SetCalendar({2026, 3, 8, 0, 1});
	Update();
	EXPECT_EQ(Text(Day()) + " / " + Text(Week()), "1:1 2:1 3:1 / 11:1") << "a Sunday";
	// None of the three can be negative, so a sum of 0 means that each was cleared.
	EXPECT_EQ(Day().Activation + Week().Activation + int(Day().GetRewardIDList.size()), 0);
	play();
	SetCalendar({2026, 3, 14, 12});
	Update();
	EXPECT_EQ(Text(Day()) + " / " + Text(Week()), "1:1 2:1 3:1 / 11:3") << "the week goes on until Saturday";
}

// Tries the points just below and at each threshold, with the box closed and then opened. A box
// that was opened must not call for attention again.
TEST_F(DayAndWeekBooksTest, ActivityOpensBoxes) {
	TaskbarModule::UpdateDayTask();
	struct {
		int activation;
		std::vector<int> opened;
		bool waits;
	} cases[] = {{39, {}, false},  {40, {}, true},  {40, {1}, false},
	             {89, {1}, false}, {90, {1}, true}, {95, {1, 3}, false}};
	for (auto &c : cases) {
		Day().Activation = c.activation;
		Day().GetRewardIDList = c.opened;
		EXPECT_EQ(TaskbarModule::IsHaveBoxReward(Day()), c.waits) << c.activation;
		EXPECT_EQ(TaskbarModule::IsShowDayOrWeekRedPoint(Day()), c.waits) << c.activation;
	}
	// The last case has left no box waiting, so the red point can come from this task alone.
	Day().ThisTaskDic["2"]->TaskState = 2;
	EXPECT_TRUE(TaskbarModule::IsShowDayOrWeekRedPoint(Day())) << "a task can be handed in";
	EXPECT_FALSE(TaskbarModule::IsShowDayOrWeekRedPoint(Week())) << "an empty book";
}

// The third task would raise the sum from 95 to 105 and with it the first threshold from 40 to 50.
// A player with 40 points would lose a box that is waiting, so the task stays out until box 1 has
// been opened.
TEST_F(DayAndWeekBooksTest, NewTasksPutNoWaitingBoxOutOfReach) {
	TaskbarModule::UpdateDayTask();
	size_t before = Day().ThisTaskDic.size();
	PlayerData::Me->mainTaskInfo->TaskID = 8;
	Day().Activation = 40;
	TaskbarModule::AddUnlockedTasks(Day(), 1);
	EXPECT_EQ(Day().ThisTaskDic.size(), before);
	Day().GetRewardIDList = {1};
	TaskbarModule::AddUnlockedTasks(Day(), 1);
	EXPECT_EQ(Day().ThisTaskDic.size(), before + 1);
}

TEST_F(DayAndWeekBooksTest, WhatThePlayerDoesMovesTheirTasks) {
	std::vector<std::string> events;
	// Listens for the events of finished book tasks and leaves out all others. The label tells
	// which task it was.
	TalkingDataMoudle::Events->Add([&](auto &event) {
		if (event.name.starts_with("完成每")) events.push_back(event.name + " " + event.Label());
	});
	Update();
	// As they come back from a file.
	ReadSaved(Day(), Json::Parse(SavedText(Day())).value());
	constexpr int Food = 100, Medicine = 101;
	// Medicine is not the item Eat asks for. The food after it is the first of two meals, so no
	// state changes yet.
	TaskbarModule::UpdateTaskbarState_Type205(Medicine);
	TaskbarModule::UpdateTaskbarState_Type205(Food);
	EXPECT_EQ(Text(Day()) + " / " + Text(Week()), "1:1 2:1 / 11:1");
	EXPECT_FALSE(IsOpen("TaskProgressHintPanel")) << "as long as the main screen has no button for them";
	// From here on the books count as within reach, and progress is told on the screen.
	System().RechargeAmount = 1;
	TaskbarModule::UpdateTaskbarState_Type202_232(202);
	TaskbarModule::UpdateTaskbarState_Type205(Food);
	EXPECT_EQ(Text(Day()) + " / " + Text(Week()), "1:2 2:2 / 11:2");
	EXPECT_TRUE(IsOpen("TaskProgressHintPanel")) << "how far he is";
	for (int title : {2715, 2715, 2169}) { // the day's two are done, and then the week's
		EXPECT_EQ(TaskProgressHintPanel::Me->node->Find<::Text>("Image/Title")->text,
		          DescFormat::GetWorldStockDesc(title));
		// Each line has about five seconds; after that the next one in the queue takes its place.
		game.Pass(5.1);
	}
	EXPECT_EQ(Join(events, ", "), "完成每日任务 Doze, 完成每日任务 Eat, 完成每周任务 Eat");
	EXPECT_FALSE(IsOpen("GetMainTaskRewardPanel")) << "tasks of books are handed in there";
}
