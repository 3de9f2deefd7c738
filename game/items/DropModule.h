#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/DropPropWay.h"

/// The one way by which the player is given anything.
class DropModule {
public:
	/// Each count is multiplied by `para` and cut to a whole number.
	static void AddDropProp(CSV::Ints pTypes, CSV::Ints pIDs, CSV::Ints pNums, float para, bool IsShowHint,
	                        DropPropWay way) {}
	static void AddDropProp(int type, int ID, int num, DropPropWay way) {}
	/// Rolls a row of drop_def once and grants what comes out.
	static void DropForDropID(int DropID) {}
};
