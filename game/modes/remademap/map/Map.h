#pragma once

#include "game/modes/remademap/map/MapBuild.h"
#include "game/modes/remademap/map/MapUnit.h"

#include <array>

namespace RemakeMap {

/// One piece of the fog over an area.
struct AreaMaskData {
	std::string MaskResID;
	Vec2 MaskPosition, MaskSize;
};

/// A part of an area on which buildings may stand. What is "real" is measured on the map's picture.
struct AreaRectData {
	Vec2 position, size, realPosition, realSize;
};

/// An area of the map, which opens as a whole.
class MapArea {
public:
	int id = 0, map_id = 0;
	std::string name, description;
	bool IsUnlocked = false;
	std::vector<AreaMaskData> fogAreas;
	std::vector<AreaRectData> buildAreas;
	std::vector<TypeParaStructure> unlockConditions;
	int index = 0;
	Vec2 position, size, realPosition, realSize;

	/// The edges of its parts belong to them.
	bool CheckPointInBuildArea(Vec3 point) const;

	void Save(Json &to) const;
	void Load(const Json &from);
};

/// A remade map: a picture in areas, with units and buildings on it.
class Map {
public:
	int id = 0;
	std::string name, description;
	Vec3 position;
	std::vector<MapUnit> units;
	std::vector<MapArea> areas;
	std::vector<MapBuild> mapBuilds;
	std::array<float, 4> TemeratureAtDay{}, TemeratureAtNight{}; ///< by season

	float GetRedressTemerature() const;
	void Save(Json &to) const;
};

} // namespace RemakeMap
