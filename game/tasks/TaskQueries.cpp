/*
 * Answers what screens ask from the records of the player and the game, with the tables as the
 * list of what exists. Questions about stages rest on Count, which tests the state of each
 * achievement in a stage; whether a stage is open, complete or has rewards waiting follows from
 * it. Questions about map elements go through StoryTasks and IsGivenAt. UpdateTask and
 * SetTask1000State raise events instead, so the records those events read must be up to date by
 * then.
 */
#include "game/tasks/TaskQueries.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/modes/festivals/Festival.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/achievement_role_def.h"
#include "tables/achievement_role_skill_content.h"
#include "tables/achievement_role_skill_def.h"
#include "tables/maintask_def.h"

#include <algorithm>

void TaskQueries::UpdateTask() {
	for (int condition : {1,   2,   69,  73,  74,  75,  76,  77,  221, 222, 225, 226, 227, 228, 231, 233, 237,
	                      240, 244, 1000, 100, 101, 102, 103, 110, 111, 112, 113, 114, 115, 117, 118, 119, 120})
		TaskEvents::Happened(condition);
	// What he owns has also changed where nothing was given: he used some, or left his bag at home for an exploration.
	TaskEvents::UpdateTaskbarState_Type5_2();
}

// Stages of achievements

using enum TaskbarNature::State;

static int StateOf(int achievement) {
	auto *record = PlayerData::Me->TaskbarDic.Find(AsText(achievement));
	return record ? (*record)->FinishState : NotBegun;
}

/// How many achievements of a stage are that far; a stage that does not exist has none.
template<class Test> static int Count(int stage, Test test) {
	auto *row = CSV::achievement_role_def::Find(stage);
	if (!row) return 0;
	auto ids = row->include_function_id();
	return int(std::count_if(ids.begin(), ids.end(), [&](int id) { return test(StateOf(id)); }));
}

// Goes through the stages in table order and skips those of later chapters. A stage without ids
// counts as finished but is not kept as the last one, so the fallback lists at least one id.
int TaskQueries::GetOpenTips() {
	int last = 0;
	for (auto &stage : CSV::achievement_role_def::ms_table) {
		if (stage.open_chapter() > PlayerData::GetHero()->NowOpenChapterID) continue;
		if (!TaskTipsIsFinish(stage.id())) return stage.id();
		if (stage.include_function_id().size() > 0) last = stage.id();
	}
	return last;
}

// The stage before is simply id - 1, and stage 1 has none to wait for. While stage 2 has an
// achievement running, stage 3 gives 206 unless it is finished itself. This reason is tested
// first, so a stage that also belongs to a later chapter still gives 206.
int TaskQueries::WhyStageIsShut(const CSV::achievement_role_def &stage) {
	enum { StageBeforeFirst = 206, Empty = 716, LaterChapter = 1029 };
	auto ids = stage.include_function_id();
	if (stage.id() != 1 && !TaskTipsIsFinish(stage.id() - 1) && !TaskTipsIsFinish(stage.id())) return StageBeforeFirst;
	if (ids.size() == 0 || ids[0] == 0) return Empty;
	return PlayerData::GetHero()->NowOpenChapterID < stage.open_chapter() ? LaterChapter : 0;
}

// Asks that nothing is left below Reached, so a stage without achievements or without a row counts
// as finished.
bool TaskQueries::TaskTipsIsFinish(int tipsID) {
	return Count(tipsID, [](int state) { return state <= Runs; }) == 0;
}

std::string TaskQueries::TaskTipsFinshProgress(int tipsID) {
	return Format("{0}/{1}", Count(tipsID, [](int state) { return state > Runs; }),
	              Count(tipsID, [](int) { return true; }));
}

// Only Runs and Reached hold it up. A stage with one achievement rewarded and one not begun gives
// true.
bool TaskQueries::TaskTipsGetRewardProgress(int tipsID) {
	return Count(tipsID, [](int state) { return state != NotBegun && state < Rewarded; }) == 0;
}

bool TaskQueries::IsHaveFinishTask(int TipsID) {
	return Count(TipsID, [](int state) { return state == Reached; }) > 0;
}

bool TaskQueries::IsHaveFinishTask() {
	return std::ranges::any_of(CSV::achievement_role_def::ms_table, [](const CSV::achievement_role_def &stage) {
		return !WhyStageIsShut(stage) && IsHaveFinishTask(stage.id());
	});
}

// Stages other than 1 to 3 read the fourth score.
template<class Scores> static int ScoreOf(int stage, const Scores &scores) {
	switch (stage) {
	case 1: return scores.TaskTips1Integral;
	case 2: return scores.TaskTips2Integral;
	case 3: return scores.TaskTips3Integral;
	default: return scores.TaskTips4Integral;
	}
}

int TaskQueries::GetNowIntegral(int TipsID) { return ScoreOf(TipsID, *PlayerData::Me->explorationSchedule); }

// What the player can do, and has done

bool TaskQueries::TaskIsFinish(int TaskID) {
	// The main task is in none of these lists and is not looked at. States after Done count as
	// well.
	GameInfoData &game = *GameInfoData::Me;
	for (auto *book : {&game.SideTaskDic, &game.DayTaskMessage->ThisTaskDic, &game.WeekTaskMessage->ThisTaskDic,
	                   &game.codexMessage->ThisTaskDic, &game.festival->FestivalTaskDic})
		for (auto &[key, task] : *book)
			if (task->TaskID == TaskID && task->TaskState >= MainTaskInfo::Done) return true;
	return false;
}

bool TaskQueries::IsHaveCanStudySkill() {
	for (auto &group : CSV::achievement_role_skill_def::ms_table)
		for (int id : group.skill_id()) {
			auto *skill = CSV::achievement_role_skill_content::Find(id);
			if (skill && skill->skill_study_point() <= PlayerData::GetHero()->TalentPoint &&
			    !Util::ArrayContain(PlayerData::Me->TalentSkillList, id))
				return true;
		}
	return false;
}

void TaskQueries::SetTask1000State(int type) {
	// The record goes in before the event, because the condition is judged by the records. A type
	// that is already listed is not added twice, but the event is raised all the same.
	auto &done = PlayerData::Me->explorationSchedule->Task1000RecordsList;
	if (!Util::ArrayContain(done, type)) done.push_back(type);
	TaskbarModule::UpdateTaskbarState_Type1000();
}

// Tasks at the elements of a map

static bool IsGivenAt(int element, const MainTaskInfo &task) {
	// 0 stands for no element; without this test it would match every task whose obj_id is 0.
	return element != 0 && task.Row() && task.Row()->obj_id() == element;
}

/// The main task, then the side tasks.
static std::vector<MainTaskInfo *> StoryTasks() {
	// These are plain pointers to tasks that the saves own, so use them before the side tasks
	// change.
	std::vector<MainTaskInfo *> tasks{&*PlayerData::Me->mainTaskInfo};
	for (auto &[id, task] : GameInfoData::Me->SideTaskDic) tasks.push_back(task.get());
	return tasks;
}

std::vector<int> TaskQueries::WeightIsHaveTask(int id) {
	std::vector<int> found;
	for (MainTaskInfo *task : StoryTasks())
		if (IsGivenAt(id, *task) && !Util::ArrayContain(found, task->TaskID)) found.push_back(task->TaskID);
	return found;
}

MainTaskInfo *TaskQueries::GetTask(int TaskID) {
	// An id below the first side task gives the present main task, even when that has another
	// TaskID.
	if (TaskID < TaskbarModule::GetSideTaskStartID()) return &*PlayerData::Me->mainTaskInfo;
	for (auto &[id, task] : GameInfoData::Me->SideTaskDic)
		if (task->TaskID == TaskID) return task.get();
	return nullptr;
}

int TaskQueries::ShowTaskState(int id) {
	std::vector<int> states;
	for (MainTaskInfo *task : StoryTasks())
		if (IsGivenAt(id, *task) && !Util::ArrayContain(states, task->TaskState))
			states.push_back(task->IsStory() ? int(MainTaskInfo::Done) : task->TaskState);
	// The order here decides, not the size of the number: a waiting and a running task at one
	// element, with IsStory() false for both, give 0.
	for (int state : {MainTaskInfo::Done, MainTaskInfo::Waits, MainTaskInfo::Runs})
		if (Util::ArrayContain(states, state)) return state;
	return -1;
}
