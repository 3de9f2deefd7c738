/*
 * Counts the props left for each function, under its id as text. Asking for a count first enters
 * 3, so there is an entry to read.
 */
#include "game/modes/minigames/triple/ThreeConsumerData.h"

#include "engine/base/Texts.h"

void ThreeConsumerData::InitFunctionBtnNum(int functionID) { ThreeConsumerPropNumDic.Add(AsText(functionID), 3); }

int ThreeConsumerData::GetFunctionPropNum(int functionID) {
	InitFunctionBtnNum(functionID);
	return *ThreeConsumerPropNumDic.Find(AsText(functionID));
}

void ThreeConsumerData::AddFunctionPropNum(int functionID, int num) {
	// An id without an entry is left alone.
	if (int *left = ThreeConsumerPropNumDic.Find(AsText(functionID))) *left += num;
}

void ThreeConsumerData::DeleteFunctionPropNum(int functionID, int num) { AddFunctionPropNum(functionID, -num); }
