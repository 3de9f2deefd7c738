#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/OperationPlace.h"

/// The conditions under which things unlock; tables give them as a type and three numbers.
class UnLcokCondition {
public:
	static bool ConditionIsFinish(int type, float para1, float para2, float para3, OperationPlace operationPlace);
	/// Several conditions: all of them (isNeedFinishAll 1), or one. A first type of 0 asks for nothing, -1 for what cannot
	/// be.
	static bool ConditionIsFinish(CSV::Ints type, CSV::Floats para1, CSV::Floats para2, CSV::Floats para3,
	                              int isNeedFinishAll, OperationPlace operationPlace);
};
