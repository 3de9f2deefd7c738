#pragma once

#include "engine/base/Geometry.h"
#include "game/world/scenes/MapWidgetNature.h"

#include <map>
#include <string>
#include <vector>

/// Records of a map in areas whose units grow. No screen shows any yet.
namespace SurvivalMap {

struct SurvivalMapUnitData {
	int AreaID = 0, UnitID = 0, UnitGrowthLevel = 0;
	float UnitGrowthExp = 0, DeadTime = 0;

	SurvivalMapUnitData() = default;
	SurvivalMapUnitData(int id, int growthLevel, float growthExp, float deadTime)
	    : UnitID(id), UnitGrowthLevel(growthLevel), UnitGrowthExp(growthExp), DeadTime(deadTime) {}

	/// Without the area. Reading gives false at the first piece that is missing or no number, and keeps those before
	/// it.
	std::string DataToString() const;
	bool StringToData(const std::string &data);
};

struct AreaMaskData {
	std::string MaskResID;
	Vec2 MaskPosition, MaskSize;
};

struct SurvivalMapAreaData {
	int AreaID = 0;
	bool IsUnLock = false;
	std::vector<AreaMaskData> areaMaskDatas;
	std::vector<SurvivalMapUnitData> UnitDataList;
	std::vector<MapWidgetNature> mapWidgetNatures;
};

struct SurvivalMapData {
	int MapID = 0;
	std::string MapName;
	std::vector<SurvivalMapAreaData> survivalMapAreaDatas;
};

struct SurvivalMapModule {
	std::map<int, SurvivalMapData> survivalMapDatas;

	/// Null for a map that is not there.
	const SurvivalMapData *GetMapData(int mapID) const;
};

} // namespace SurvivalMap
