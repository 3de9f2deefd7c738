#pragma once

#include "game/save/Records.h"

/// One achievement of the task bar.
struct TaskbarNature {
	/// What FinishState says. One without a record has not begun.
	enum State { NotBegun, Runs, Reached, Rewarded };

	int TaskbarID = 0;
	int QuestID = 0;     ///< its present step
	int QuestType = 0;   ///< condition type of that step
	int FinishNum = 0;   ///< progress
	int FinishState = Runs; ///< see State

	SAVED(TaskbarID, QuestID, QuestType, FinishNum, FinishState)
};
