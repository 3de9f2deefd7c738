#pragma once

#include "game/items/costs/Costs.h"

#include <cstdint>
#include <string>

/// The places of the world map that are no scenes. They have negative ids; a boss's place is minus its id.
namespace Places {

enum : int {
	Tracker = -1,
	Console = -4,
	Bridge = -5,
	Altar = -10,
	ResourceMonsters = -11,
	ResourceMaps = -12,
	CodeDoorMarker = -13,
	Purifier = -14,
	Sudoku = -19,
	CodeDoor = -20,
	LockedDoor = -21,
	CryptEntrance = -22,
	Island1 = -23,
	Island2 = -24,
	Island3 = -25,
	WorkDesk = -29,
};
constexpr int Locks = 2, Turtles = 4, SpectrumParts = 4, Islands = 3, EnergyStones = 3;
constexpr int OfLock(int number) { return -1 - number; }
constexpr int OfTurtle(int number) { return -5 - number; }
constexpr int OfSpectrum(int index) { return -15 - index; } ///< 0 is the spectrum itself, 1 to 3 its stones
constexpr int OfDoor(int building) { return -19 - building; }
constexpr int OfIsland(int number) { return Island1 + 1 - number; }
constexpr int OfEnergyStone(int number) { return -25 - number; }
constexpr int OfBoss(int id) { return -id; }

/// The numbers of the buildings on the map. The first five are also their rows of system_chapter2_def.
enum Building : int {
	CodeDoorBuilding = 1,
	LockedDoorBuilding,
	Crypt,
	ResourceMapBuilding,
	ResourceMonsterBuilding,
	CrackBuilding,
	WheelBuilding
};
std::string NameOf(int building);

/// Where the hero stands, or from where he has set out.
int Here();
inline bool HeroIsAt(int place) { return Here() == place; }

int64_t WorldTime();
/// A world second as records keep it; 0 for what is none.
int64_t WorldTime(const std::string &saved);

/// Whether the player has one of a plain material.
bool Owns(int material);
/// One of a plain material, as something that a step takes.
Costs One(int material);
/// Rolls a row of drop_def once and gives what comes of it, with a toast for each item.
void GiveDrop(int drop);

} // namespace Places
