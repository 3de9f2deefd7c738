#pragma once

#include "game/items/PropInfo.h"

/// The two resource maps.
struct ResourceMapInfo {
	std::string Map_1_UpdateTime = "0", Map_2_UpdateTime = "0"; ///< world second of the last reset
	bool IsPassMap_1 = false, IsPassMap_2 = false;
	int Map_1_Num = 1, Map_2_Num = 1;

	SAVED(Map_1_UpdateTime, Map_2_UpdateTime, IsPassMap_1, IsPassMap_2, Map_1_Num, Map_2_Num)
};

/// One monster of the resource maps.
struct ResourceMonsterInfo {
	int VariationID = 0;          ///< row of instance_variation_def
	std::string UpdateTime = "0"; ///< world second of the last refresh
	bool IsPass = false;
	int FightNum = 0; ///< fights left

	SAVED(VariationID, UpdateTime, IsPass, FightNum)
};

/// The monster crypt, which gathers rewards by itself.
struct MonsterCryptInfo {
	int Lv = 0;
	std::string LastGetRewardTime = "0"; ///< real second at which rewards were last counted; "0" for never
	std::string LastDropRewardTime = "0";
	Records<PropInfo> FixPropList, OtherPropList; ///< fixed and random rewards that wait

	SAVED(Lv, LastGetRewardTime, LastDropRewardTime, FixPropList, OtherPropList)
};
