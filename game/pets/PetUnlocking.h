#pragma once

#include "game/config/CSVRecord.h"

/// The conditions under which pets, snares and places open. Part of PetData.
class PetUnlocking {
public:
	static bool UnLockConditionIsFinish(int type, float para1, float para2, float para3);
	/// All conditions of a row; none at all is open.
	static bool UnLockConditionIsFinish(CSV::Ints type, CSV::Floats para1, CSV::Floats para2, CSV::Floats para3);
	static bool UnLockConditionIsFinish(CSV::Ints type, CSV::Ints para1, CSV::Ints para2, CSV::Ints para3);
};
