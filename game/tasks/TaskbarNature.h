#pragma once

#include "game/save/Records.h"

/// One achievement of the task bar.
struct TaskbarNature {
	int TaskbarID = 0;
	int QuestID = 0;     ///< its present step
	int QuestType = 0;   ///< condition type of that step
	int FinishNum = 0;   ///< progress
	int FinishState = 1; ///< 1 runs, 2 reward waits, 3 reward taken

	SAVED(TaskbarID, QuestID, QuestType, FinishNum, FinishState)
};
