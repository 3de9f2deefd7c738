#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/minigames/ThreeConsumerCard.h"

namespace ThreeConsumerGames {

/// A card that the player sees on the board or beside the slot. It follows what happens to the card. Layouts place it
/// with <tilecard>.
class CardShow : public Panel {
public:
	void SetCard(Card card, bool isBesideSlot);
	const Card &GetCard() const { return card; }
	/// Shows the face anew, which a shuffle changes.
	void UpdateShow();
	void Frame() override;

	/// Background and picture of a face, for cards that nobody can take.
	static void ShowFace(NodeRef view, const ThreeConsumerCard &card);

private:
	Card card;
	bool isBesideSlot = false;
};

/// Fills the places of a triple-tile game with cards: its board, a slot, and the row of those that were moved out.
class CardViews {
public:
	using Tap = std::function<void(const Card &)>;
	/// Copies the layout's template.
	explicit CardViews(NodeRef cardItem = {}) : cardItem(cardItem) {}

	void InitCardPile(NodeRef board, const CardPiles &piles, const Tap &tap) const;
	void InitSlot(NodeRef slot, const Cards &cards) const;
	/// Three columns side by side, or one below the other for an opponent, who needs no tap.
	void InitMoveOutCard(NodeRef row, const Cards &cards, const Tap &tap) const;

private:
	NodeRef Add(NodeRef parent, int index) const;
	void AddShow(NodeRef view, const Card &card, bool isBesideSlot, const Tap &tap) const;

	NodeRef cardItem;
};

} // namespace ThreeConsumerGames
