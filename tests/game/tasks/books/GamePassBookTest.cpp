/*
 * Checks the book of the game pass, which has tasks, levels and rewards of its own. Sleeping moves
 * its tasks while the pass runs, experience raises its level, and the level decides which finished
 * tasks and which rewards can be claimed. All tests use CodexMessage from GameInfoData and set its
 * level and claimed lists by hand.
 */
#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/gamepass_def.h"
#include "tables/gamepass_lv_def.h"
#include "tables/gamepass_task_def.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/ui/Playing.h"

namespace {

class GamePassBookTest : public PlayingTest {
protected:
	OnlyRows passes{CSV::gamepass_def::ms_table, R"([{"id": 1, "start_time": [2026, 3, 2], "pass_continue": 9}])"};
	// The experience in a row is what it takes to reach that level: 10 for the second, 20 for the
	// third. The third gives nothing for free.
	OnlyRows levels{CSV::gamepass_lv_def::ms_table, R"([
		{"id": 1}, {"id": 2, "exp": 10, "base_items_type": 1, "extra_items_type": [1, 1], "extra_items_id": [7, 8],
			"extra_items_num": [2, 3]},
		{"id": 3, "exp": 20, "extra_items_type": [1], "extra_items_id": [7], "extra_items_num": [5]}])"};
	// The 0 after 101 is no task, so the book ends up with two entries.
	OnlyRows levelTasks{CSV::gamepass_task_def::ms_table, R"([{"id": 1, "maintask_id": [101, 0]},
		{"id": 2, "maintask_id": [102]}])"};
	OnlyRows tasks{CSV::maintask_def::ms_table, R"([{"id": 101, "task_type": 202, "type_para4": 1},
		{"id": 102, "task_type": 202, "type_para4": 2}])"};
	CodexMessage &Book() { return *GameInfoData::Me->codexMessage; }
};

} // namespace

// Nine days from 2 March make the 11th the last day on which tasks move; on the 12th a sleep
// changes nothing. After two sleeps 101 and 102 are both done.
TEST_F(GamePassBookTest, ItsTasksMoveWhileItIsOn) {
	TaskbarModule::UpdateCodexTask();
	EXPECT_EQ(Book().ThisTaskDic.size(), 2u);
	auto sleep = [] { TaskbarModule::UpdateTaskbarState_Type202_232(202); };
	SetCalendar({2026, 3, 12});
	sleep();
	EXPECT_EQ(Book().ThisTaskDic["101"]->TaskState, 1) << "it is over";
	SetCalendar({2026, 3, 11});
	sleep();
	sleep();
	EXPECT_TRUE(TaskbarModule::IsHaveCodexTaskFinish());
	Book().ThisTaskDic["101"]->TaskState = 3;
	EXPECT_FALSE(TaskbarModule::IsHaveCodexTaskFinish()) << "102 is done, but belongs to a higher level";
	Book().Lv = 2;
	EXPECT_TRUE(TaskbarModule::IsHaveCodexTaskFinish());
}

// A call raises the level by one at most. At level 1 with 9, another 25 make 34, and 10 of them
// are spent: 2:24. The next call adds nothing but spends 20: 3:4. After the last level experience
// just piles up, to 104.
TEST_F(GamePassBookTest, ExperienceRaisesItLevelByLevel) {
	std::string seen;
	for (int exp : {9, 25, 0, 100}) {
		TaskbarModule::GetCodexExp(exp);
		seen += Format("{0}:{1} ", Book().Lv, Book().Exp);
	}
	EXPECT_EQ(seen, "1:9 2:24 3:4 3:104 ");
}

TEST_F(GamePassBookTest, KnowsItsRewards) {
	// Item 7 is given twice by the second level and five times by the third, so 2 + 5 = 7.
	EXPECT_EQ(TaskbarModule::GetGamePassRewardNum(1, 7), 7);
	Book().GetFreeRewardIDList = {1};
	Book().Lv = 2;
	EXPECT_TRUE(TaskbarModule::IsHaveCodexReward()) << "the free one of the level just reached";
	Book().GetFreeRewardIDList = {1, 2};
	Book().Lv = 3;
	EXPECT_FALSE(TaskbarModule::IsHaveCodexReward());
	// The bought tier applies to levels already reached, so their extra rewards can be claimed at
	// once.
	Book().IsBuyAdvance = true;
	EXPECT_TRUE(TaskbarModule::IsHaveCodexReward());
	Book().GetExtraRewardIDList = {1, 2, 3};
	EXPECT_FALSE(TaskbarModule::IsHaveCodexReward());
	Book().IsBuyAdvance2 = true;
	EXPECT_TRUE(TaskbarModule::IsHaveCodexReward()) << "the last tier, which was bought after all else was claimed";
}
