#pragma once

#include "game/items/PropInfo.h"

/// How far the player is with one task. Every kind of task uses this record: the main chain, side tasks, the daily,
/// weekly and festival books, the game pass, and the tasks of scenes and exploration maps.
class MainTaskInfo {
public:
	int refreshTime = 0; ///< refreshed 1 daily, 2 weekly
	int TipsID = 0;      ///< entry of the side-task list to which it belongs
	int TipsState = 0;   ///< 1 once that entry is open
	int TaskID = 0;      ///< row of maintask_def
	int TaskState = 0;   ///< 0 waits, 1 runs, 2 done, 3 reward taken, 4 no further task in the chain
	bool IsLookNoFinishTask = false;
	int FinishNum = 0; ///< progress towards the goal
	bool IsGetReward = false;
	int TaskLv = 0;
	std::vector<int> TaskPropList;

	/// 0 main chain and side tasks, 2 task books, 4 scenes, 5 exploration maps. Its owner sets it again after loading.
	int TaskType = 0;

	SAVED(refreshTime, TipsID, TipsState, TaskID, TaskState, IsLookNoFinishTask, FinishNum, IsGetReward, TaskLv,
	      TaskPropList)

	/// What there is to do; empty for an unknown task.
	std::string Desc() const;
	/// Makes it the task of that row; an unknown one changes nothing.
	void Init(int id);
	/// Grants the reward, its counts multiplied by `para`, and closes the task.
	void ReceiveReward(float para);
	Records<PropInfo> GetRewards(float para) const;
	/// The rewards as "name:count".
	std::vector<std::string> RewardDesc(float para) const;
};
