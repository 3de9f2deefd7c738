#pragma once

#include "game/save/Records.h"

/// A piece of forever equipment, or a stack of equal ones.
struct ForeverEquipInfo {
	int ID = 0; ///< row of forever_equipment_def
	int Num = 1;
	int AddStar = 0, Lv = 0, Advance = 0;
	bool IsUse = false; ///< worn

	SAVED(ID, Num, AddStar, Lv, Advance, IsUse)
};

/// The forever equipment that the player owns and wears.
struct ForeverEquipSystem {
	Records<ForeverEquipInfo> ForeverEquipBag;
	RecordMap<ForeverEquipInfo> ForeverEquipRailDic; ///< what is worn, by place

	SAVED(ForeverEquipBag, ForeverEquipRailDic)
};
