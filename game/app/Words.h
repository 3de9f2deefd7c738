#pragma once

#include "game/app/text/DescFormat.h"

/// A row of the word table in the player's language: `Word(Words::Confirm)`.
inline std::string Word(int id) { return DescFormat::GetWorldStockDesc(id); }

/// Rows of the word table that many screens show. A text of one screen has its name in that screen's file.
namespace Words {
enum : int {
	Colon = 45,
	OK = 106,
	Confirm = 111,
	Cancel = 112,
	Times = 413, ///< between a name and its count
	Claim = 444,
	BoughtAll = 449,
	NotEnoughDiamonds = 456,
	NotEnoughGold = 457,
	Skip = 480,
	YouReceived = 605, ///< above rewards
	Note = 689,        ///< the title of a dialog that has no other
	YouGet = 693,      ///< {0} is what
	Unlock = 741,
	Unlocked = 770,
};
} // namespace Words
