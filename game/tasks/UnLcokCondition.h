#pragma once

#include "game/items/OperationPlace.h"

/// The conditions under which things unlock; tables give them as a type and three numbers.
class UnLcokCondition {
public:
	static bool ConditionIsFinish(int type, float para1, float para2, float para3, OperationPlace operationPlace);
};
