#pragma once

/// The maps that rules know by their number. Every other one is a scene or an exploration map.
namespace MapIds {
enum : int {
	WorldMap = 100,
	InvadedHome = 101,
	Home = 1000,
	FirstScene = 1001,
	Volcano = 2000, ///< the volcanic island, and the first of its scenes
	LastOfVolcano = 2008,
};
} // namespace MapIds
