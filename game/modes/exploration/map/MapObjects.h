#pragma once

#include "engine/scene/Node.h"
#include "game/modes/exploration/OutMapPlaceObjectsData.h"

#include <memory>
#include <vector>

struct OutMapUnitData;

namespace NewMap_2 {

/// Puts everything on an exploration map that its rows of map_data name, and what the player has built: some in each
/// frame, so that no entry halts the game.
class MapObjects : public Component {
public:
	/// Reads the rows. What blocks the way does so from now on.
	void LoadMapData();
	Task Create();

private:
	void AddSundries(const OutMapPlaceObjectsData &entry);
	void AddEvent(const OutMapPlaceObjectsData &entry);
	void AddStanding(std::shared_ptr<OutMapUnitData> unit, const OutMapPlaceObjectsData &entry);
	void AddMonster(std::shared_ptr<OutMapUnitData> unit, int monster, Coordinate box);
	void AddComponent(const OutMapPlaceObjectsData &entry);
	void AddPresetsBuild(const OutMapPlaceObjectsData &entry);

	std::vector<OutMapPlaceObjectsData> SundriesList, EventList, ComponentList, PresetsBuildList;
};

} // namespace NewMap_2
