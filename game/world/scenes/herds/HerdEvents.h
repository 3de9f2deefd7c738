#pragma once

#include "game/world/scenes/herds/HerdTeam.h"

#include <functional>

/// Begins what a tap on a team of a herd leads to: a fight, or gathering with or without a tool.
class HerdEvents {
public:
	static constexpr int GiantRabbit = 20022; ///< an event of the water's riddle

	/// Whether the event's conditions for that hold. If not, it may tell the player why.
	static bool MayAttack(int EventID);
	/// Whether the event first wants an item. It then asks for it, and goes on when it has been given.
	static bool AsksForItem(HerdTeam team, std::function<void()> unlocked);
	/// Notes whom the coming fight is against.
	static void Aim(HerdTeam team);
	static void IntoUnitEvent(HerdTeam team);
};
