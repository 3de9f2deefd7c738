/*
 * Checks that Init fills a task from its table row, that rewards are scaled by the factor passed
 * in, and that a task without a row gives empty results.
 */
#include "game/tasks/MainTaskInfo.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

TEST(MainTaskInfo, TakesItsTextAndRewardsFromTheTable) {
	OnlyRows rows(CSV::maintask_def::ms_table, R"([
		{"id": 5, "task_type": 2, "task_desc": {"zh": "砍五棵树", "en": "Fell five trees"},
			"reward_auxiliary_type": [1, 100], "reward_auxiliary_id": [10002, 30], "reward_auxiliary_num": [3, 1]}
	])");
	MainTaskInfo task;
	task.Init(5);
	EXPECT_EQ(task.TaskType, 2);
	EXPECT_EQ(task.Desc(), "砍五棵树");
	// 3 pieces times 1.5 make 4.5, and 4 are expected: the half is dropped.
	auto rewards = task.GetRewards(1.5f);
	ASSERT_EQ(rewards.size(), 2);
	EXPECT_EQ(rewards[0]->ID, 10002);
	EXPECT_EQ(rewards[0]->Num, 4);
	EXPECT_EQ(rewards[1]->Type, 100);
	EXPECT_EQ(rewards[1]->Num, 1);
	EXPECT_TRUE(task.RewardDesc(1.5f)[0].ends_with("：4"));

	// There is no row 6, so the task stays at 5; its id is then set by hand to reach the calls
	// with an unknown row.
	task.Init(6);
	EXPECT_EQ(task.TaskID, 5);
	task.TaskID = 6;
	EXPECT_EQ(task.Desc(), "");
	EXPECT_TRUE(task.GetRewards(1).empty());
	task.ReceiveReward(1);
	EXPECT_EQ(task.TaskState, 3);
}
