#pragma once

#include "game/save/Records.h"

/// How an object of the map editor chases the player.
struct PursueData {
	bool IsPursue = false;
	int DetectionRadius = 0, PursueRadius = 0, RunRadius = 0;
	float PursueSpeed = 0;
};

/// An object placed with the map editor.
struct OutMapPlaceObjectsData {
	std::string BoxPostion; ///< column_row
	std::string Name;
	int Num = 0;
	std::vector<std::string> ImageOffsetList, ImageScaleList;

	int MapDataID = 0;
	std::string BoxPlace = "1*1"; ///< size in cells
	PursueData pursueData;

	SAVED(BoxPostion, Name, Num, ImageOffsetList, ImageScaleList)

	/// The row of map_data that describes this object; 0 when there is none.
	int GetMapDataID() const;
};
