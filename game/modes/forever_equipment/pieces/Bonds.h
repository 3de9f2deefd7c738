#pragma once

#include "game/modes/forever_equipment/ForeverEquipSystem.h"

#include <map>
#include <string>

/// The elements of the worn pieces, and the bonds that enough of them activate.
class Bonds {
public:
	static constexpr int Elements = 5; ///< numbered from 1
	static std::string GetElementName(int type);
	/// A piece counts its stars towards each of its elements.
	static int GetEquipElementNum(const ForeverEquipInfo &piece, int type);
	static int GetAllEquipElementNum(int type);

	/// The element totals that were asked for already: for whoever looks through many bonds.
	using ElementNums = std::map<int, int>;
	static bool BondIsActivate(int BondID, ElementNums &elementNumCacheDic);
	static bool BondIsActivate(int BondID);
	/// How many bonds of a list are active.
	static int GetBondListProgress(int BondListID);
	/// What all active bonds add to a number (IsPercent 0), or by how many percent they raise it (1).
	static float ForeverEquipBondAdd(int effectType, int para1, int para2, int IsPercent);
	/// What one bond would add, active or not.
	static float GetEquipBondAdd(int BondID, int effectType, int para1, int para2, int IsPercent);

	/// What a bond needs, as "Metal + 3  Wood + 2  ".
	static std::string NeedsOf(int BondID);
};
