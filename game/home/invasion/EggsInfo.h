#pragma once

#include "game/save/Records.h"

/// The trial of the egg in the home.
class EggsInfo {
public:
	int StateID = 1; ///< the stage reached
	bool IsGiveMaterial = false;
	double StateStartTime = 0; ///< real second at which the stage's wait began
	bool IsLoadStartPlot = false, IsLoadMonsterPlot = false, IsLoadEndPlot = false; ///< the plots have played
	bool IsKillMonster = false, IsGetReward = false, IsFinishWait = false;
	bool IsResetData = false;

	SAVED(StateID, IsGiveMaterial, StateStartTime, IsLoadStartPlot, IsLoadMonsterPlot, IsLoadEndPlot, IsKillMonster,
	      IsGetReward, IsFinishWait, IsResetData)

	/// Lets the trial of an older game begin anew, once.
	void ResetData();
};
