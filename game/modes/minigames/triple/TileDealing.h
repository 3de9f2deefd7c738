#pragma once

#include "game/modes/minigames/ThreeConsumerCard.h"

namespace CSV {
class remove_stack_def;
}

namespace ThreeConsumerGames {

/// Lays out a level: a card for each place of its frame, and such faces that each occurs a multiple of three times.
class TileDealing {
public:
	explicit TileDealing(const CSV::remove_stack_def &level) : level(level) {}
	CardPiles Deal();

private:
	void PlaceFrame();
	/// The face that the level lays on that place; 0 for any. What may lie anywhere is kept for later.
	int FixedFace(const ThreeConsumerCard &place, bool &isSet);
	int DrawOf(int type) const;
	void PlaceRandPositionCards();
	void PlaceNormalCard();
	std::vector<int> CreateCardPool(int layer, int count, const std::vector<int> &faces) const;
	std::vector<int> ChooseFaces() const;
	/// Gives cards of faces that cannot be completed to others that then can.
	void CheckCard();

	const CSV::remove_stack_def &level;
	CardPiles piles;
	std::vector<int> RandPositionCards;
};

} // namespace ThreeConsumerGames
