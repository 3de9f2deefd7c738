#pragma once

#include "game/save/Records.h"

#include <algorithm>

/// A piece of forever equipment, or a stack of equal ones.
struct ForeverEquipInfo {
	int ID = 0; ///< row of forever_equipment_def
	int Num = 1;
	int AddStar = 0, Lv = 0, Advance = 0;
	bool IsUse = false; ///< worn

	SAVED(ID, Num, AddStar, Lv, Advance, IsUse)
	/// A damaged save may claim more than there can be, which would be reckoned step by step.
	void Loaded() {
		Num = std::clamp(Num, 0, 1000000);
		AddStar = std::clamp(AddStar, 0, 5);
		Advance = std::clamp(Advance, 0, 5);
		Lv = std::clamp(Lv, 0, 50);
	}
};

/// The forever equipment that the player owns and wears.
struct ForeverEquipSystem {
	Records<ForeverEquipInfo> ForeverEquipBag;
	RecordMap<ForeverEquipInfo> ForeverEquipRailDic; ///< what is worn, by place

	SAVED(ForeverEquipBag, ForeverEquipRailDic)
};
