#pragma once

#include "game/modes/exploration/OutMapData.h"
#include "game/save/InSlot.h"

/// The exploration maps: the visit that is on, and what is kept of each map.
struct OutMapSystem : InSlot<OutMapSystem> {
	OutBackpack outBackpack;
	OutMapPlayerData playerData;
	RecordMap<OutMapData> OutMapDic;        ///< by map id
	RecordMap<OutMapData> OutMapDic_Backup; ///< the stored visit of each map
	RecordMap<OutMapUnitData> EventDataDic; ///< by the map_data row that placed the unit
	std::vector<int> UnLockSlotList;        ///< unlocked places for pets
	Records<MainTaskInfo> sceneTaskList;
	std::vector<int> PassEventID;
	JigsawInfo jigsawInfo;
	Records<OutMapBuildData> outMapBuildDatas;
	Records<OutMapPresetsBuildData> outMapPresetsBuildDatas;

	int NewEventMapDataID = 0;

	SAVED(outBackpack, playerData, OutMapDic, OutMapDic_Backup, EventDataDic, UnLockSlotList, sceneTaskList,
	      PassEventID, jigsawInfo, outMapBuildDatas, outMapPresetsBuildDatas)

	void Loaded() {
		for (auto &task : sceneTaskList) task->TaskType = MainTaskInfo::OfMap;
	}
	/// How many buildings of a kind stand on a map.
	int GetBuildNum(int mapID, int buildID) const;
};

/// The line-up with which the player sets out for an exploration map.
struct GoOutConfigurationData {
	int OutPetOrderID = 1;
	bool PetIsPort = false;
	int HeroX = 0, HeroY = 0; ///< the hero's column and row
	Records<Pet> PetList;
	std::vector<int> UnLockSlotList; ///< unlocked places for pets

	int EventTargetID = 0;         ///< monster that is being fought
	int EventTargetModelIndex = 0; ///< which of its looks it has

	SAVED(OutPetOrderID, PetIsPort, HeroX, HeroY, PetList, UnLockSlotList)
};
