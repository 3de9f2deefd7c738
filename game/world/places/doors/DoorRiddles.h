#pragma once

#include "game/items/costs/Costs.h"

/// What is locked at the station: the iron door, the door with a code, and the purifier.
class DoorRiddles {
public:
	enum Opener : int { Crowbar = 10064, Key = 10065 }; ///< materials
	/// Uses it up. False when the player has none.
	static bool OpenLockedDoor(Opener opener);

	static constexpr int Digits = 8;
	/// Whether that digit, counted from 0, was bought.
	static bool IsRevealed(int position);
	/// One up or down, round and round.
	static void TurnDial(int position, int by);
	static Costs DigitPrice();
	/// What has been dialled right already is settled without paying.
	static bool HasDigitToFind();
	/// The first that is not revealed yet. False when the price is not met.
	static bool BuyDigit();
	static bool InputCodeIsTrue();
	static Cost CodeDoorKey();
	/// False when the key is missing.
	static bool OpenCodeDoor();
	/// Once it is open, the shape in the fog and then the tide crab keep everyone away from it.
	static bool CodeDoorIsInReach();

	static Costs PurifierParts();
	static bool OpenPurifier();
};
