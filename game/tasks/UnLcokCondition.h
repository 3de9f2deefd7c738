#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/OperationPlace.h"

#include <string>

/// The conditions under which things unlock. Tables give them as a type and three whole numbers.
class UnLcokCondition {
public:
	static bool ConditionIsFinish(int type, int para1, int para2, int para3, OperationPlace operationPlace);
	/// Several conditions: all of them (isNeedFinishAll 1), or one. A first type of 0 asks for nothing. Where the
	/// numbers have decimals, -1 asks for what cannot be.
	static bool ConditionIsFinish(CSV::Ints type, CSV::Ints para1, CSV::Ints para2, CSV::Ints para3,
	                              int isNeedFinishAll, OperationPlace operationPlace);
	static bool ConditionIsFinish(CSV::Ints type, CSV::Floats para1, CSV::Floats para2, CSV::Floats para3,
	                              int isNeedFinishAll, OperationPlace operationPlace);

	/// What a condition asks for and how far the player is, in red while it is not met; empty for types that no lock
	/// shows.
	static std::string GetConditionDesc(int type, int para1, int para2, int para3);
};
