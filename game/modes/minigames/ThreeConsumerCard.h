#pragma once

#include "engine/base/OrderedMap.h"
#include "game/save/Records.h"

#include <optional>

namespace CSV {
class remove_card_def;
}

namespace ThreeConsumerGames {

/// A card whose face is a secret until it lies in the slot, or an ordinary one.
enum class ThreeConsumerCardState : int { 问号牌, 无 };

/// One card of a triple-tile game. It exists once: the board, the slot and the row of cards that were moved out refer
/// to the same one.
struct ThreeConsumerCard {
	int Layers = 0;
	int ID = 0; ///< its place in the board's frame
	float Position_X = 0, Position_Y = 0;
	int CardID = 0; ///< the face, a row of remove_card_def; 0 while it has none
	ThreeConsumerCardState StateID = ThreeConsumerCardState::无;
	bool IsCanLook = true;     ///< nothing lies over it, so it can be taken
	bool IsUse = false;        ///< it is in the slot, or gone
	bool IsLock = false;       ///< shuffling leaves its face alone
	bool IsOut = false;        ///< it was moved out of the slot
	int ElimimateAttribID = 0; ///< what it counts for in the islands' challenge

	std::vector<std::weak_ptr<ThreeConsumerCard>> TopCardIDs; ///< those that lie over it

	bool LiesOnBoard() const { return !IsUse && !IsOut; }
	/// Null for a card without one.
	const CSV::remove_card_def *Face() const;
	bool IsNormal() const;
};

using Card = std::shared_ptr<ThreeConsumerCard>;
using Cards = Records<ThreeConsumerCard>;

/// What a face can be, and what happens when enough of it lie in the slot.
namespace CardType {
enum : int { Normal = 2, Prop, Special };
}
namespace CardEffect {
enum : int { Hidden = 1, Shuffle = 1001, MoveOut, Withdraw, Fill, Box };
}

/// The cards of a board, layer by layer. Cards of a higher layer lie over those of lower ones, and in one layer later
/// cards over earlier ones.
class CardPiles : public OrderedMap<int, Cards> {
public:
	static constexpr float CardSizeX = 64, CardSizeY = 64;

	Cards All() const;
	/// By its place; null when there is none.
	Card GetCardByID(int ID) const;
	/// Notes for each card what lies over it, once all are there.
	void FindTopCard();
	/// Settles which cards can be taken now.
	void CheckCardIsLook() const;
	/// Whether an ordinary card is still to be taken.
	bool IsHaveNormalCard() const;
};

/// Puts a card into a slot, in front of the last one with its face, so that equal ones stay together.
void PutInSlot(Cards &slot, const Card &card);
/// The row of cards that were moved out has three columns, and a later card lies over the earlier ones of its column.
void CheckMoveOutCards(const Cards &row);

/// Faces that a slot holds, each once, in order of their first appearance.
struct SlotFaces {
	explicit SlotFaces(const Cards &slot, bool onlyNormal);
	std::vector<int> pairs, others; ///< those that are there exactly twice, and all others

	/// The face that a filling completes: any (0), one that is there twice (1), another (2). 0 when there is none.
	int ToFill(int mode) const;
};

} // namespace ThreeConsumerGames
