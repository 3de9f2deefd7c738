/*
 * Checks that tasks handed out by festivals move when the player does something, here by sleeping
 * once. The first test runs the same two tasks through three days and compares which of them get
 * from state 1 to 2, depending on the festival of that day. The second does the same for the book
 * that IslandAssassin keeps apart from the save's festival data.
 */
#include "engine/base/Texts.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "tables/holiday_def.h"
#include "tables/holiday_task_def.h"
#include "tables/holiday_task_list_def.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/ui/Playing.h"

using FestivalBooksTest = PlayingTest;

TEST_F(FestivalBooksTest, LockedTasksMoveOnlyWhereTheFestivalSaysSo) {
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 101, "task_type": 202, "type_para4": 1}])");
	// Task 1 has a condition of type 31 that is not met, task 2 has none.
	OnlyRows entries(CSV::holiday_task_list_def::ms_table, R"([
		{"id": 1, "task_unlock_type": [31]}, {"id": 2, "task_unlock_type": [0]}])");
	// Types and ids belong together by position. The first festival refers to book 9, which has no
	// row, before it comes to book 5, and that one still has to count.
	OnlyRows festivals(CSV::holiday_def::ms_table, R"([
		{"id": 1, "start_time": [2026, 3, 1], "end_time": [2026, 3, 1], "holiday_act_type": [1, 2, 2],
			"holiday_act_id": [5, 9, 5]},
		{"id": 2, "start_time": [2026, 3, 2], "end_time": [2026, 3, 2], "holiday_act_type": [2], "holiday_act_id": [6]}])");
	// With pick_up_tasks at 0 locked tasks move as well, giving "22" on the first. With 1, as on
	// the second, the locked task stays behind, giving "12". The third has no festival and ends
	// like the second.
	OnlyRows books(CSV::holiday_task_def::ms_table,
	               R"([{"id": 5, "pick_up_tasks": 0}, {"id": 6, "pick_up_tasks": 1}])");
	struct {
		int day;
		const char *states;
	} cases[] = {{1, "22"}, {2, "12"}, {3, "12"}};
	for (auto &c : cases) {
		SetCalendar({2026, 3, c.day});
		auto &book = GameInfoData::Me->festival->FestivalTaskDic;
		for (const char *id : {"1", "2"}) {
			// New records for each day, since a task finished on the day before could not show
			// whether it moves.
			book[id] = std::make_shared<MainTaskInfo>();
			book[id]->TaskType = MainTaskInfo::OfBook;
			book[id]->TaskID = 101;
			book[id]->TaskState = 1;
		}
		TaskbarModule::UpdateTaskbarState_Type202_232(202);
		EXPECT_EQ(AsText(book["1"]->TaskState) + AsText(book["2"]->TaskState), c.states) << "March " << c.day;
	}
}

// The book shares its task with the test, so the change can be read from the local pointer.
TEST_F(FestivalBooksTest, TheAssassinsTasksMove) {
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 101, "task_type": 202, "type_para4": 1}])");
	auto task = std::make_shared<MainTaskInfo>();
	task->TaskID = 101;
	task->TaskState = 1;
	IslandAssassin::IslandAssassin::Instance->holidyTaskBook.tasks = {task};
	TaskbarModule::UpdateTaskbarState_Type202_232(202);
	EXPECT_EQ(task->TaskState, 2);
}
