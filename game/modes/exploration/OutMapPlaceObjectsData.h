#pragma once

#include "game/modes/expedition/Coordinate.h"
#include "game/save/Records.h"

class Node;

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
	Coordinate Box() const { return Coordinate::Read(BoxPostion); }
	/// Puts the object's pictures where the map wants them: the parts whose names contain that word.
	void PlaceParts(Node &item, std::string_view word) const;
};
