/*
 * Turns the table of tasks into points, a percentage and rewards for a map. UpdateFinishTask
 * appends the ids of tasks whose condition holds to Land().FinishTaskList, and the points,
 * percentages and claims are worked out from that list, so a condition met since then counts only
 * after it has run again. Claims are written down in two places: task ids in GetRewardTaskList,
 * and step percentages per map in TaskRewardDic.
 */
#include "game/modes/lost_land/camp/SearchingTasks.h"

#include "engine/base/Texts.h"
#include "game/items/DropModule.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_map_def.h"
#include "tables/lostland_searching.h"

#include <algorithm>

using SearchTask = CSV::lostland_searching;

// Steps count from zero and stand for StepPercent * (step + 1): step 0 is 50, step 1 is 100.
// TaskRewardDic stores the percentage and not the step, and TaskPage has a 50 of its own, so both
// depend on this value.
static constexpr int StepPercent = 50;

/// Another map holds more, and is no answer to what can be carried on this one.
static bool IsJudgedHere(const SearchTask &task) {
	return task.term_ids() != RewardEventCondition::ResourceLimit || task.map() == Land().MapID;
}

void SearchingTasks::UpdateFinishTask() {
	// Tasks already in the list are passed over before their condition is looked at, so no id is
	// added twice and a condition that fails later takes nothing back.
	for (const SearchTask &task : SearchTask::ms_table)
		if (!WorldRecords::Has(Land().FinishTaskList, task.id()) && IsJudgedHere(task) &&
		    RewardEventCondition::GetConditionState(task.term_ids(), task.term_paras1(), task.term_paras2(),
		                                            task.term_paras3()))
			Land().FinishTaskList.push_back(task.id());
}

int SearchingTasks::GetTaskIntegral(int MapID) {
	int points = 0;
	for (int id : Land().FinishTaskList)
		if (auto *task = SearchTask::Find(id); task && task->map() == MapID) points += task->searching_point();
	return points;
}

int SearchingTasks::GetMaxTaskIntegral(int MapID) {
	int points = 0;
	for (const SearchTask &task : SearchTask::ms_table)
		if (task.map() == MapID) points += task.searching_point();
	return points;
}

int SearchingTasks::Explored(int MapID) {
	int all = GetMaxTaskIntegral(MapID);
	// Cut, not rounded: 199 of 200 points are 99 percent and do not reach the second step. A map
	// without points gives 0 instead of a division by zero.
	return all < 1 ? 0 : Truncate(float(GetTaskIntegral(MapID)) / float(all) * 100);
}

bool SearchingTasks::TakeReward(int task) {
	auto *row = SearchTask::Get(task);
	// AddOnce stands last because it also writes: an unknown or unfinished task must end the test
	// before its claim is recorded.
	if (!row || !WorldRecords::Has(Land().FinishTaskList, task) ||
	    !WorldRecords::AddOnce(Land().GetRewardTaskList, task))
		return false;
	DropModule::AddDropProp(row->reward_type(), row->reward_id(), row->reward_num(), 1, true, DropPropWay::其他);
	return true;
}

bool SearchingTasks::IsStepTaken(int MapID, int step) {
	auto *taken = Land().TaskRewardDic.Find(AsText(MapID));
	return taken && WorldRecords::Has(*taken, StepPercent * (step + 1));
}

bool SearchingTasks::HasStepReward(int MapID) {
	auto *map = CSV::lostland_map_def::Find(MapID);
	for (int step = 0; map && step < map->reward_type().size(); step++)
		if (Explored(MapID) >= StepPercent * (step + 1) && !IsStepTaken(MapID, step)) return true;
	return false;
}

bool SearchingTasks::HasReward(int MapID) {
	return HasStepReward(MapID) || std::ranges::any_of(Land().FinishTaskList, [&](int id) {
		       auto *task = SearchTask::Find(id);
		       return task && task->map() == MapID && !WorldRecords::Has(Land().GetRewardTaskList, id);
	       });
}

int SearchingTasks::TakeStepRewards(int MapID) {
	auto *map = CSV::lostland_map_def::Find(MapID);
	int taken = 0;
	for (int step = 0; map && step < map->reward_type().size(); step++) {
		int percent = StepPercent * (step + 1);
		// The percentage is compared first, so that a step not yet reached is not recorded as
		// taken. At 100 percent with nothing taken, steps 0 and 1 are both paid in one call.
		if (Explored(MapID) < percent || !WorldRecords::AddOnce(Land().TaskRewardDic[AsText(MapID)], percent)) continue;
		taken++;
		DropModule::ShowHint(map->reward_type()[step], map->reward_id()[step], map->reward_num()[step]);
		DropModule::AddDropProp(map->reward_type()[step], map->reward_id()[step], map->reward_num()[step],
		                        DropPropWay::其他);
	}
	return taken;
}
