#pragma once

#include "game/save/Records.h"

/// One stack of equal items, or one piece of equipment. An id of 0 marks an empty place.
struct PropInfo {
	int StrengthenLv = 0, AdvancedLv = 0; ///< of equipment
	int Weight = 0;
	int ID = 0, Type = 0, Num = 0; ///< the type selects the table in which the id is looked up
	int Durable = 0;
	double WearStartTime = 0; ///< world second at which it was last put on
	int WearTotalTime = 0;    ///< world seconds that it was worn until it was last taken off

	SAVED(StrengthenLv, AdvancedLv, Weight, ID, Type, Num, Durable, WearStartTime, WearTotalTime)
};
