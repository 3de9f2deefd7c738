#pragma once

#include "game/items/Items.h"

struct Pet;

/// Feeding a pet by hand.
class PetFeeding {
public:
	/// What its species eats.
	static ItemKind Fodder(const Pet &pet);
	static int FodderAtHand(const Pet &pet);
	/// The text that says why it cannot be fed now; 0 when it can.
	static int Refusal(const Pet &pet);
	/// How many pieces make sense; 0 or less for a pet that is full.
	static int MostPieces(const Pet &pet);
	/// What it cannot hold is lost. False, and nothing changed, without that many pieces.
	static bool Feed(Pet &pet, int pieces);
	/// One piece at once; tells the player how it went. Whether it has eaten.
	static bool FeedOne(Pet &pet);
};
