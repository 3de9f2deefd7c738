#pragma once

#include "game/world/scenes/herds/HerdTeam.h"

#include <string>

/// Catching a pet with a lure: the hero takes one from his bag, and throws it at the kind of beast that it is made for.
class HerdCapture {
public:
	/// The monster that a lure takes; 0 for an item that is none.
	static int TargetOf(int itemID);
	/// What a lure works on, and where: "Wild boar (Wreck Beach)".
	static std::string PreyOf(int itemID);
	/// False, and the player is told why, when none of its kind `isHere` or the pet house is full.
	static bool Arm(int type, int id, bool isHere);
	static void Disarm();
	static bool IsArmed();
	/// Whether the lure in his hand is made for that monster.
	static bool Takes(int MonsterID);
	/// Puts the lure down, and gives whether it has caught one of that team. Otherwise nothing is lost.
	static bool Throw(HerdTeam at);
};
