/*
 * Checks the questions that the interface can put to TaskbarModule about achievements, talents and
 * tasks. Each test writes the tables and records by hand, asks and compares the answers, without
 * any event being played. Achievements are looked up through the stages that list them, while
 * tasks are looked for in the story, the side tasks and the daily, weekly and codex books. In
 * both, state 2 is done with the reward still waiting and 3 is done with the reward taken.
 */
#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/achievement_role_def.h"
#include "tables/achievement_role_skill_content.h"
#include "tables/achievement_role_skill_def.h"
#include "tables/maintask_def.h"
#include "tests/game/units/hero/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TaskQueriesTest : public HeroWorld {
protected:
	// Stages 1 and 2 open with chapter 1 and stage 3 with chapter 2, so a finished stage and a
	// reached chapter can be tested apart from each other.
	OnlyRows stages{CSV::achievement_role_def::ms_table, R"([
		{"id": 1, "open_chapter": 1, "include_function_id": [11, 12, 13]},
		{"id": 2, "open_chapter": 1, "include_function_id": [21]},
		{"id": 3, "open_chapter": 2, "include_function_id": [31, 32]}])"};

	/// States of achievements, by their ids; 0 for one that has not begun.
	static void Set(std::initializer_list<std::pair<int, int>> states) {
		PlayerData::Me->TaskbarDic.Clear();
		for (auto [id, state] : states)
			if (state)
				PlayerData::Me->TaskbarDic[AsText(id)] =
				    std::make_shared<TaskbarNature>(TaskbarNature{.TaskbarID = id, .FinishState = state});
	}
	static std::shared_ptr<MainTaskInfo> Task(int id, int state) {
		auto task = std::make_shared<MainTaskInfo>();
		task->TaskID = id;
		task->TaskState = state;
		return task;
	}
};

TEST_F(TaskQueriesTest, TellsHowFarTheStagesOfAchievementsAre) {
	// In the third case 11 is rewarded and 12 waits, so progress is "2/3": both states count as
	// reached. With no records at all the stage still passes as rewarded, because an achievement
	// that has not begun does not hold it back. The last two cases differ only in the chapter: 31
	// waits in stage 3, which counts from chapter 2 on.
	struct {
		std::initializer_list<std::pair<int, int>> states;
		int chapter, openStage;
		std::string progress; // of stage 1
		bool isStageReached, isStageRewarded, waitsInStage, waits;
	} cases[] = {
	    {{}, 0, 0, "0/3", false, true, false, false},
	    {{}, 1, 1, "0/3", false, true, false, false},
	    {{{11, 3}, {12, 2}}, 1, 1, "2/3", false, false, true, true},
	    {{{11, 3}, {12, 3}, {13, 1}}, 1, 1, "2/3", false, false, false, false},
	    {{{11, 3}, {12, 3}, {13, 3}, {21, 1}}, 1, 2, "3/3", true, true, false, false},
	    {{{11, 3}, {12, 3}, {13, 3}, {21, 2}, {31, 2}}, 1, 2, "3/3", true, true, false, true},
	    {{{11, 3}, {12, 3}, {13, 3}, {21, 3}, {31, 2}}, 1, 2, "3/3", true, true, false, false},
	    {{{11, 3}, {12, 3}, {13, 3}, {21, 3}, {31, 2}}, 2, 3, "3/3", true, true, false, true},
	};
	for (int i = 0; auto &one : cases) {
		SCOPED_TRACE(i++);
		Set(one.states);
		PlayerData::GetHero()->NowOpenChapterID = one.chapter;
		EXPECT_EQ(TaskbarModule::GetOpenTips(), one.openStage);
		EXPECT_EQ(TaskbarModule::TaskTipsFinshProgress(1), one.progress);
		EXPECT_EQ(TaskbarModule::TaskTipsIsFinish(1), one.isStageReached);
		EXPECT_EQ(TaskbarModule::TaskTipsGetRewardProgress(1), one.isStageRewarded);
		EXPECT_EQ(TaskbarModule::IsHaveFinishTask(1), one.waitsInStage);
		EXPECT_EQ(TaskbarModule::IsHaveFinishTask(), one.waits);
	}
	// Stage 9 has no row and so no achievements. Nothing in it is left undone, which makes it both
	// reached and rewarded, and nothing waits there.
	EXPECT_EQ(TaskbarModule::TaskTipsFinshProgress(9), "0/0");
	EXPECT_TRUE(TaskbarModule::TaskTipsIsFinish(9) && TaskbarModule::TaskTipsGetRewardProgress(9));
	EXPECT_FALSE(TaskbarModule::IsHaveFinishTask(9));
}

TEST_F(TaskQueriesTest, FindsATalentThatCanBeLearnt) {
	// Skill 7 belongs to a group but has no row of its own, so the search has to get past it.
	OnlyRows groups(CSV::achievement_role_skill_def::ms_table,
	                R"([{"id": 1, "skill_id": [5]}, {"id": 2, "skill_id": [6, 7]}])");
	OnlyRows skills(CSV::achievement_role_skill_content::ms_table,
	                R"([{"id": 5, "skill_study_point": 3}, {"id": 6, "skill_study_point": 4}])");
	// A reference into the hero, so each assignment below changes what the module sees.
	int &points = PlayerData::GetHero()->TalentPoint;
	points = 2;
	EXPECT_FALSE(TaskbarModule::IsHaveCanStudySkill());
	points = 3;
	EXPECT_TRUE(TaskbarModule::IsHaveCanStudySkill());
	// With skill 5 learnt only skill 6 is left, which costs 4, so the 3 points that were enough
	// before are now too few.
	PlayerData::Me->TalentSkillList = {5};
	EXPECT_FALSE(TaskbarModule::IsHaveCanStudySkill());
	points = 4;
	EXPECT_TRUE(TaskbarModule::IsHaveCanStudySkill());
}

TEST_F(TaskQueriesTest, LooksForADoneTaskInEveryBookButNotInTheStory) {
	auto &game = *GameInfoData::Me;
	PlayerData::Me->mainTaskInfo->TaskID = 1;
	PlayerData::Me->mainTaskInfo->TaskState = 3;
	game.SideTaskDic["1"] = Task(2, 1);
	game.DayTaskMessage->ThisTaskDic["1"] = Task(3, 2);
	game.WeekTaskMessage->ThisTaskDic["1"] = Task(4, 3);
	// Task 2 also runs in the side list with state 1. That entry must not end the search before
	// this book is looked at.
	game.codexMessage->ThisTaskDic["1"] = Task(2, 2);
	std::vector<int> done;
	for (int id : {1, 2, 3, 4, 5})
		if (TaskbarModule::TaskIsFinish(id)) done.push_back(id);
	// Task 1 is done but belongs to the story, and 5 is in no book, so both are absent.
	EXPECT_THAT(done, ElementsAre(2, 3, 4));
}

// An element is tied to a task by the obj_id of the task's row. The side list holds 10001 twice,
// to see that it is named once, and 99999, which has no row and has to be skipped.
TEST_F(TaskQueriesTest, MarksTheElementsOfAMapWhereTasksAreGiven) {
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([{"id": 1, "obj_id": 70}, {"id": 2},
		{"id": 10001, "obj_id": 70}, {"id": 10002, "obj_id": 71, "task_type": 61}, {"id": 10003, "obj_id": 72}])");
	MainTaskInfo &story = *PlayerData::Me->mainTaskInfo;
	auto &side = GameInfoData::Me->SideTaskDic;
	story.TaskID = 1;
	story.TaskState = 1;
	side["1"] = Task(10001, 0);
	side["2"] = Task(10002, 1);
	side["3"] = Task(10003, 3);
	side["4"] = Task(10001, 0);
	side["5"] = Task(99999, 2);
	EXPECT_THAT(TaskbarModule::WeightIsHaveTask(70), ElementsAre(1, 10001));
	EXPECT_THAT(TaskbarModule::WeightIsHaveTask(0), IsEmpty());
	// Element 70 has the story task in state 1 and the side task in state 0, and the 0 wins. An
	// answer of -1 means that there is nothing to show.
	EXPECT_EQ(TaskbarModule::ShowTaskState(70), 0) << "one that can be begun comes before one that runs";
	EXPECT_EQ(TaskbarModule::ShowTaskState(71), 2) << "a story only wants to be told";
	EXPECT_EQ(TaskbarModule::ShowTaskState(72), -1);
	EXPECT_EQ(TaskbarModule::ShowTaskState(0), -1);
	// Both copies of 10001 have to be closed before the running story task shows through.
	side["1"]->TaskState = side["4"]->TaskState = 3;
	EXPECT_EQ(TaskbarModule::ShowTaskState(70), 1);

	// The story task has id 1 here, yet asking for 2 returns it too; ids of side tasks are matched
	// exactly.
	EXPECT_EQ(TaskbarModule::GetTask(2), &story) << "there is one story task at a time";
	EXPECT_EQ(TaskbarModule::GetTask(10002), side["2"].get());
	EXPECT_EQ(TaskbarModule::GetTask(10004), nullptr);
}

TEST_F(TaskQueriesTest, NotesOnceWhatIsDoneOnce) {
	TaskbarModule::SetTask1000State(1);
	TaskbarModule::SetTask1000State(2);
	// Comes after the 2, so comparing with the last entry alone would not be enough to keep the
	// list free of doubles.
	TaskbarModule::SetTask1000State(1);
	EXPECT_THAT(PlayerData::Me->explorationSchedule->Task1000RecordsList, ElementsAre(1, 2));
}

} // namespace
