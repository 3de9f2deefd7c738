#pragma once

#include "game/modes/expedition/OutBackpack.h"
#include "game/modes/exploration/OutMapBuildData.h"
#include "game/modes/exploration/OutMapPlayerData.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/places/PuzzleRecords.h"

/// A building that belongs to an exploration map.
struct OutMapPresetsBuildData {
	int mapDataID = 0;
	int buildID = 0; ///< row of survive_building_def
	double HP = 0;
	bool isDestroy = false;

	SAVED(mapDataID, buildID, HP, isDestroy)
};

/// What is kept of one exploration map between two visits.
struct OutMapData {
	bool IsLookLake = false, IsLoadPlot = false;
	bool IsSaveData = false; ///< the last visit was stored and goes on at the next
	int EventUpdateDay = 0;  ///< world day of the last event refresh
	int EventUpdateRealDay = 0;
	int MapID = 0;
	int Explorability = 0; ///< best result, in stars
	int updateDay = 0;     ///< real day to which dayIntoCount belongs
	int dayIntoCount = 0;
	bool isFinish = true; ///< no run is on
	int finishCount = 0, challengeCount = 0;
	/// The world's season and weather when the run began, to be restored at its end.
	int oldSeasonID = 0, oldSeasonContinueTime = 0;
	int oldWeatherID = 0, oldWeatherContinueTime = 0, oldNextWeatherID = 0, oldNextWeatherContinueTime = 0;
	int bossLV = 1;
	int intoMapRealTime = 0; ///< real day of the last entry
	bool stoneIsOpen = false, bossIsShow = false;
	bool isShowAd_Vigor = false, isShowAd_Food = false;
	OrderedMap<std::string, Counts> shopBuyTimes, onceChallengeBuyTimes; ///< by shop, then by goods
	OutBackpack outBackpack;
	OutMapPlayerData playerData;
	RecordMap<OutMapUnitData> EventDataDic;
	Records<MainTaskInfo> sceneTaskList;
	std::vector<int> PassEventID;
	JigsawInfo jigsawInfo;
	Records<OutMapBuildData> outMapBuildDatas;
	Records<OutMapPresetsBuildData> outMapPresetsBuildDatas;
	RecordMap<PropInfo> EquipArray_Backup;
	OrderedMap<std::string, double> PlayerAttrib, OutPlayerAttrib; ///< "1" hit points, "2" vigour, "3" food
	Shared<MainTaskInfo> mainTaskInfo;

	SAVED(IsLookLake, IsLoadPlot, IsSaveData, EventUpdateDay, EventUpdateRealDay, MapID, Explorability, updateDay,
	      dayIntoCount, isFinish, finishCount, challengeCount, oldSeasonID, oldSeasonContinueTime, oldWeatherID,
	      oldWeatherContinueTime, oldNextWeatherID, oldNextWeatherContinueTime, bossLV, intoMapRealTime, stoneIsOpen,
	      bossIsShow, isShowAd_Vigor, isShowAd_Food, shopBuyTimes, onceChallengeBuyTimes, outBackpack, playerData,
	      EventDataDic, sceneTaskList, PassEventID, jigsawInfo, outMapBuildDatas, outMapPresetsBuildDatas,
	      EquipArray_Backup, PlayerAttrib, OutPlayerAttrib, mainTaskInfo)
};
