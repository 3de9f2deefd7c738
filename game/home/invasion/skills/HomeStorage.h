#pragma once

#include "game/items/costs/Costs.h"

namespace CSV {
class animal_attack_storage_strength;
}

/// The levels of the storages that keep what the home buildings produce.
class HomeStorage {
public:
	using Row = CSV::animal_attack_storage_strength;

	static int LevelOf(int ID);
	/// What the levels up to that one add to its first room.
	static float RoomAddedAt(const Row &row, int level);
	/// What the next level adds, and what it takes.
	static int GetAddLimitNum(const Row &row, int level);
	static Costs Materials(const Row &row, int level);
};
