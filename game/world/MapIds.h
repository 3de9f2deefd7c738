#pragma once

/// The maps that rules know by their number. Every other one is a scene or an exploration map.
namespace MapIds {
enum : int {
	WorldMap = 100,
	InvadedHome = 101,
	Home = 1000,
	FirstScene = 1001,
	PalmShade = 1002,
	HummingSlope = 1004,
	LighthousePoint = 1005,
	Quarry = 1007,
	Station = 1009,
	Storehouse = 1010,
	Volcano = 2000, ///< the volcanic island, and the first of its scenes
	LastOfVolcano = 2008,
	FirstResourceMap = 10002,
	SecondResourceMap = 10003,
	WinterMap = 100000, ///< the maps beyond the fog
	AutumnMap = 100001,
	LavaMap = 100002, ///< heat kills there outside the safe zone
};
} // namespace MapIds
