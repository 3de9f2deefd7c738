#pragma once

/// The places of the world map that are no scenes, as the hero's destination. Where there are several of a kind, the
/// numbers go on downwards from the first; a boss is the negative of its id.
namespace WorldPlaces {
enum : int {
	Butterflies = -1,
	FirstLock = -2,
	Console = -4,
	Bridge = -5,
	FirstTurtle = -6,
	Altar = -10,
	ResourceMonsters = -11,
	ResourceMaps = -12,
	CodeDoorMarker = -13,
	Purifier = -14,
	Spectrum = -15, ///< its three stones follow
	Sudoku = -19,
	CodeDoor = -20,
	LockedDoor = -21,
	Crypt = -22,
	FirstIsland = -23,
	FirstEnergyStone = -26,
	Processing = -29,
};
constexpr int Locks = 2, Turtles = 4, SpectrumParts = 4, Islands = 3, EnergyStones = 3;
} // namespace WorldPlaces

/// The bosses of the world map, rows of monster_riddle_def.
namespace WorldBosses {
enum : int { Lizard = 1000, Tortoise = 1011, Shape = 1012, Crab = 1013, Snake = 1014, OldMan = 1015, FogBeast = 1016 };
} // namespace WorldBosses
