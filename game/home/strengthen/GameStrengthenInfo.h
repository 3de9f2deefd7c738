#pragma once

#include "game/items/PropInfo.h"

/// How far one kind of equipment, pet or home part has been strengthened.
struct StrengthenAttrib {
	int Type = 0, ID = 0;
	int StrengthenLv = 0, AdvancedLv = 0;
	int PutMaterialNum = 0; ///< materials already put in towards the next advance

	SAVED(Type, ID, StrengthenLv, AdvancedLv, PutMaterialNum)
};

/// A building that produces items, and what waits there to be collected.
struct OutputBuildInfo {
	int ID = 0; ///< row of home_strengthen_function_def
	int Lv = 0;
	std::string LastGetTime = "0"; ///< world second of the last round of production
	RecordMap<PropInfo> PropList;  ///< by item id

	SAVED(ID, Lv, LastGetTime, PropList)
};

/// Everything that the strengthen rooms of the home have raised, by id.
struct GameStrengthenInfo {
	RecordMap<StrengthenAttrib> EquipStrengthenInfo, PetStrengthenInfo, BuildStrengthenInfo;
	RecordMap<OutputBuildInfo> OutputBuildInfoDic;

	SAVED(EquipStrengthenInfo, PetStrengthenInfo, BuildStrengthenInfo, OutputBuildInfoDic)
};
