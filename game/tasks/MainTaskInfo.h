#pragma once

#include "game/items/PropInfo.h"

#include <memory>

namespace CSV {
class maintask_def;
}

/// How far the player is with one task. Every kind of task uses this record: the main chain, side tasks, the daily,
/// weekly and festival books, the game pass, and the tasks of scenes and exploration maps.
class MainTaskInfo : public std::enable_shared_from_this<MainTaskInfo> {
public:
	/// What TaskState says. A task that waits has to be accepted; one that is done has to be handed in.
	enum State { Waits, Runs, Done, HandedIn, NoneLeft };
	/// What TaskType says.
	enum Kind { OfChain = 0, OfBook = 2, OfScene = 4, OfMap = 5 };
	/// What TipsState says of a list of side tasks.
	enum ListState { Open = 1, Rewarded = 2, Closed = 3 };
	/// When the story that begins a task is told: on a scene, as soon as the task is there, or on an invaded home.
	enum PlotTrigger { OnScene = 1, AtOnce = 2, AtInvasion = 3 };

	int refreshTime = 0; ///< refreshed 1 daily, 2 weekly
	int TipsID = 0;      ///< entry of the side-task list to which it belongs
	int TipsState = 0;   ///< see ListState
	int TaskID = 0;      ///< row of maintask_def
	int TaskState = 0;   ///< see State
	bool IsLookNoFinishTask = false;
	int FinishNum = 0; ///< progress towards the goal
	bool IsGetReward = false;
	int TaskLv = 0;
	std::vector<int> TaskPropList;

	/// See Kind. Its owner sets it again after loading.
	int TaskType = 0;

	SAVED(refreshTime, TipsID, TipsState, TaskID, TaskState, IsLookNoFinishTask, FinishNum, IsGetReward, TaskLv,
	      TaskPropList)

	/// Its row of maintask_def; null when there is none.
	const CSV::maintask_def *Row() const;
	bool IsStory() const; ///< done once its story was told
	bool HasReward() const;
	/// What there is to do; empty for an unknown task.
	std::string Desc() const;
	/// Makes it the task of that row; an unknown one changes nothing.
	void Init(int id);
	/// Grants the reward, its counts multiplied by `para`, and closes the task.
	void ReceiveReward(float para);
	Records<PropInfo> GetRewards(float para) const;
	/// The same as "name:count", as many as arrive.
	std::vector<std::string> RewardDesc(float para) const;
};
