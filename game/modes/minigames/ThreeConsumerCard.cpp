/*
 * Holds what the board, the slot and the moved-out row know about their cards. FindTopCard notes
 * once which cards lie over which, and CheckCardIsLook can then be repeated cheaply after each
 * move, since it only asks whether those are still on the board. SlotFaces sorts the slot's faces
 * for the tools that help to complete one.
 */
#include "game/modes/minigames/ThreeConsumerCard.h"

#include "engine/base/Random.h"
#include "game/app/Util.h"
#include "tables/remove_card_def.h"

#include <cmath>

namespace ThreeConsumerGames {

const CSV::remove_card_def *ThreeConsumerCard::Face() const {
	return CardID == 0 ? nullptr : CSV::remove_card_def::Get(CardID);
}

bool ThreeConsumerCard::IsNormal() const {
	auto *face = Face();
	return face && face->card_type() == CardType::Normal;
}

// The board

Cards CardPiles::All() const {
	// The list is new but its entries are the board's own cards, so callers change the board
	// through it.
	Cards all;
	for (auto &[layer, cards] : *this) all.insert(all.end(), cards.begin(), cards.end());
	return all;
}

Card CardPiles::GetCardByID(int ID) const {
	for (auto &[layer, cards] : *this)
		for (auto &card : cards)
			if (card->ID == ID) return card;
	return nullptr;
}

static bool LiesOver(const ThreeConsumerCard &top, const ThreeConsumerCard &card) {
	constexpr float Free = 5; // so much of two cards may overlap
	if (top.Layers < card.Layers || (top.Layers == card.Layers && top.ID <= card.ID)) return false;
	// Both distances must be below 64 - 5 = 59: cards 58 apart cover each other, cards 59 apart do
	// not.
	return std::abs(top.Position_X - card.Position_X) < CardPiles::CardSizeX - Free &&
	       std::abs(top.Position_Y - card.Position_Y) < CardPiles::CardSizeY - Free;
}

// This adds to the lists without emptying them, so it belongs once after a deal.
void CardPiles::FindTopCard() {
	Cards all = All();
	for (auto &card : all)
		for (auto &top : all)
			if (LiesOver(*top, *card)) card->TopCardIDs.push_back(top);
	CheckCardIsLook();
}

void CardPiles::CheckCardIsLook() const {
	auto covers = [](const std::weak_ptr<ThreeConsumerCard> &top) {
		Card card = top.lock();
		return card && card->LiesOnBoard();
	};
	for (auto &card : All()) card->IsCanLook = card->IsOut || std::ranges::none_of(card->TopCardIDs, covers);
}

bool CardPiles::IsHaveNormalCard() const {
	// Moved-out cards are not used, so an ordinary one among them still keeps the play from being
	// won.
	return std::ranges::any_of(All(), [](const Card &card) { return !card->IsUse && card->IsNormal(); });
}

// The slot and the row beside it

void PutInSlot(Cards &slot, const Card &card) {
	auto last = std::find_if(slot.rbegin(), slot.rend(), [&](auto &each) { return each->CardID == card->CardID; });
	// For a reverse iterator, base() - 1 is the found card itself. A new 7 in 4, 7, 7, 9 goes
	// between the two.
	slot.insert(last == slot.rend() ? slot.end() : last.base() - 1, card);
}

void CheckMoveOutCards(const Cards &row) {
	constexpr size_t Columns = 3;
	for (size_t i = 0; i < row.size(); i++) {
		row[i]->IsCanLook = true;
		// With five cards, 3 lies over 0 and 4 over 1, while 2, 3 and 4 are open. Used cards keep
		// their index, so the columns never shift.
		for (size_t over = i + Columns; over < row.size(); over += Columns)
			if (!row[over]->IsUse) row[i]->IsCanLook = false;
	}
}

SlotFaces::SlotFaces(const Cards &slot, bool onlyNormal) {
	OrderedMap<int, int> counts;
	for (auto &card : slot)
		if (!onlyNormal || card->IsNormal()) counts[card->CardID]++;
	// Three or more of a face also land among the others.
	for (auto [face, count] : counts) (count == 2 ? pairs : others).push_back(face);
}

int SlotFaces::ToFill(int mode) const {
	enum { Any, Pair, Other };
	auto draw = [](const std::vector<int> &faces) {
		return faces.empty() ? 0 : faces[Random::Range(0, int(faces.size()))];
	};
	// Any falls back to the others when there is no pair, but Pair does not.
	if (mode == Pair || (mode == Any && !pairs.empty())) return draw(pairs);
	return mode == Other || mode == Any ? draw(others) : 0;
}

} // namespace ThreeConsumerGames
