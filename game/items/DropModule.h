#pragma once

#include "game/config/CSVRecord.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropInfo.h"

#include <optional>
#include <string>
#include <string_view>

/// The one way by which the player is given anything.
class DropModule {
public:
	static void AddDropProp(int pType, int pID, int pNum, DropPropWay way);
	/// Each count is multiplied by `para` and cut to a whole number.
	static void AddDropProp(CSV::Ints pTypes, CSV::Ints pIDs, CSV::Ints pNums, float para, bool IsShowHint,
	                        DropPropWay way) {}
	/// Rolls a row of drop_def once and grants what comes out.
	static void DropForDropID(int DropID) {}

	/// Drops travel as texts like "掉落类型=1|掉落ID=10|掉落数量=3", of which only the numbers count. Nothing comes of
	/// a damaged one but a line in the log.
	static std::optional<PropInfo> ReadDrop(std::string_view drop);
	static std::string DropText(int type, int ID, int Num);
};
