#pragma once

#include "game/save/Records.h"

/// The triple-tile game: the next level, the tools left, and how the levels went.
class ThreeConsumerData {
public:
	int NowLevel = 101;                  ///< row of remove_stack_def
	Counts ThreeConsumerLevelUseTimeDic; ///< seconds that the last win of a level took
	Counts ThreeConsumerLevelStartNmDic; ///< stars of the levels won
	Counts ThreeConsumerPropNumDic;      ///< uses left of each tool
	Counts IntoLevelTimesDic;
	/// More room and another life that were paid for. Until a play is won or lost, the next one has them.
	bool paidRoom = false, paidLife = false;

	SAVED(NowLevel, ThreeConsumerLevelUseTimeDic, ThreeConsumerLevelStartNmDic, ThreeConsumerPropNumDic,
	      IntoLevelTimesDic, paidRoom, paidLife)

	void EndPlay() { paidRoom = paidLife = false; }
	/// A tool comes with three uses when it is first asked for.
	void InitFunctionBtnNum(int functionID);
	int GetFunctionPropNum(int functionID);
	/// These two pass over tools that were never asked for.
	void AddFunctionPropNum(int functionID, int num);
	void DeleteFunctionPropNum(int functionID, int num);
};
