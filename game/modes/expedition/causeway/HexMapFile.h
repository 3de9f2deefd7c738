#pragma once

#include "game/modes/exploration/OutMapPlaceObjectsData.h"

#include <string>
#include <vector>

/// What was put on the hex map by hand. The game brings it as a file; the map editor writes it.
struct HexMapFile {
	std::vector<std::string> ObstaclesNodeList; ///< boxes that nobody can enter
	Records<OutMapPlaceObjectsData> SundriesList, EventList;

	SAVED(ObstaclesNodeList, SundriesList, EventList)

	static std::string Path();
	/// A missing or damaged file, and what is damaged in it, is logged and left out.
	static HexMapFile Read();
	bool Write() const;
};
