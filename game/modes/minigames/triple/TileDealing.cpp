/*
 * Deals the cards of one level into layered piles. The frame gives the places and the level's
 * named cards; those without a fixed place are collected on the way and scattered next, and
 * ordinary faces fill what is left. A last pass evens out the faces so that their counts are
 * multiples of three. The steps depend on this order, and they add to piles and RandPositionCards
 * without clearing them.
 */
#include "game/modes/minigames/triple/TileDealing.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "tables/remove_card_def.h"
#include "tables/remove_frame_def.h"
#include "tables/remove_stack_def.h"

#include <algorithm>

namespace ThreeConsumerGames {

using enum ThreeConsumerCardState;

constexpr int SetSize = 3;

static int RandomIndex(const auto &list) { return Random::Range(0, int(list.size())); }

// Takes one element out at random; the list must not be empty.
template<class T> static T Draw(std::vector<T> &list) {
	int index = RandomIndex(list);
	T drawn = list[index];
	list.erase(list.begin() + index);
	return drawn;
}

/// Its face is drawn like an ordinary one, and hidden.
static bool IsHidden(int face) {
	auto *row = face ? CSV::remove_card_def::Get(face) : nullptr;
	return row && row->card_type() == CardType::Special && row->effect() == CardEffect::Hidden;
}

static void Place(ThreeConsumerCard &card, int face) {
	// A hidden card keeps CardID 0 and gets a state instead. PlaceRandPositionCards sees by the
	// state that the place is taken, while PlaceNormalCard still gives it an ordinary face by its
	// 0.
	if (IsHidden(face))
		card.StateID = 问号牌;
	else
		card.CardID = face;
}

CardPiles TileDealing::Deal() {
	PlaceFrame();
	PlaceRandPositionCards();
	PlaceNormalCard();
	CheckCard();
	piles.FindTopCard();
	return piles;
}

// Cards that the level names

void TileDealing::PlaceFrame() {
	auto *frame = CSV::remove_frame_def::Get(level.remove_frame());
	for (int i = 0; frame && i < frame->layer().size(); i++) {
		auto card = std::make_shared<ThreeConsumerCard>();
		card->Layers = frame->layer()[i];
		card->ID = i;
		card->Position_X = frame->x()[i];
		card->Position_Y = frame->y()[i];
		// FixedFace also writes the card's lock through its second argument.
		if (int face = FixedFace(*card, card->IsLock)) Place(*card, face);
		piles[card->Layers].push_back(card);
	}
}

/// One of the level's faces of that type; 0 when it names none.
int TileDealing::DrawOf(int type) const {
	constexpr int Topography = 5, Drop = 6;
	// A list that begins with 0 counts as empty.
	auto draw = [](CSV::Ints faces) { return faces.empty() || faces[0] == 0 ? 0 : faces[RandomIndex(faces)]; };
	switch (type) {
	case CardType::Prop: return draw(level.item_card_id());
	case CardType::Special: return draw(level.specail_card_id());
	case Topography: return draw(level.topo_card_id());
	case Drop: return draw(level.drop_card_id());
	default: return 0;
	}
}

int TileDealing::FixedFace(const ThreeConsumerCard &place, bool &isSet) {
	int face = 0;
	for (int i = 0; i < level.card_layer().size(); i++) {
		if (level.card_layer()[i] != place.Layers || level.x()[i] != place.Position_X ||
		    level.y()[i] != place.Position_Y)
			continue;
		if (level.card_id()[i] != 0)
			face = level.card_id()[i];
		else if (int drawn = DrawOf(level.card_type()[i]))
			face = drawn;
		isSet = level.is_set()[i] == 1;
		if (isSet) continue;
		// The row names a card for this place but does not fix it there, so the face goes to the
		// cards to be scattered and the place stays free for others.
		RandPositionCards.push_back(face);
		face = 0;
	}
	return face;
}

void TileDealing::PlaceRandPositionCards() {
	for (int face : RandPositionCards) {
		if (face == 0) continue;
		// First a layer is drawn, so that cards of small layers are not rarer.
		std::vector<Cards> free;
		// Gathered anew for each face, since the one before has used up a place. With one free
		// place in one layer and nine in another, each layer is drawn half the time.
		for (auto &[layer, cards] : piles) {
			Cards places;
			for (auto &card : cards)
				if (card->CardID == 0 && card->StateID == 无) places.push_back(card);
			if (!places.empty()) free.push_back(places);
		}
		if (free.empty()) return Log::Error("level {0} has more cards than places", level.id());
		Cards &places = free[RandomIndex(free)];
		Place(*places[RandomIndex(places)], face);
	}
}

// The others

std::vector<int> TileDealing::ChooseFaces() const {
	std::vector<int> all, chosen;
	for (auto &face : CSV::remove_card_def::ms_table)
		if (face.res_suit_id() == level.normal_suit() && face.card_type() == CardType::Normal) all.push_back(face.id());
	while (int(chosen.size()) < level.normal_card_type() && !all.empty()) chosen.push_back(Draw(all));
	return chosen;
}

std::vector<int> TileDealing::CreateCardPool(int layer, int count, const std::vector<int> &faces) const {
	constexpr int Always = 10000;
	int two = 0, three = 0;
	for (int i = 0; i < level.layer().size(); i++)
		if (level.layer()[i] == layer) two = level.two_rand()[i], three = level.three_rand()[i];
	std::vector<int> pool, left;
	while (int(pool.size()) < count) {
		// All faces have their turn before one comes again. An empty list of faces would leave
		// nothing to draw, which PlaceNormalCard rules out beforehand.
		if (left.empty()) left = faces;
		int face = Draw(left), roll = Random::Range(0, Always);
		// Both numbers are limits for the same roll out of 10000. With 2000 and 3000, a fifth of
		// the rolls give a pair, a tenth three alike, and the rest a single card.
		int run = roll < two ? 2 : roll < three ? 3 : 1;
		// The last run is cut short, so the pool has exactly one face for each bare card and the
		// draws in PlaceNormalCard come out even.
		pool.insert(pool.end(), std::min(run, count - int(pool.size())), face);
	}
	return pool;
}

void TileDealing::PlaceNormalCard() {
	std::vector<int> faces = ChooseFaces();
	if (faces.empty()) return Log::Error("level {0} has no ordinary cards", level.id());
	for (auto &[layer, cards] : piles) {
		Cards bare;
		for (auto &card : cards)
			if (card->CardID == 0) bare.push_back(card);
		std::vector<int> pool = CreateCardPool(layer, int(bare.size()), faces);
		for (auto &card : bare) card->CardID = Draw(pool);
	}
}

void TileDealing::CheckCard() {
	Cards all = piles.All();
	// Without a total divisible by three the faces cannot all be evened out, so nothing is
	// changed.
	if (all.size() % SetSize != 0) return Log::Error("卡牌总数不是三的倍数");
	OrderedMap<int, int> counts;
	for (auto &card : all) {
		if (card->CardID == 0)
			Log::Error("存在空卡牌");
		else
			counts[card->CardID]++;
	}

	struct Change {
		int face, count;
	};
	std::vector<Change> surplus, shortage;
	int odd = 0;
	for (auto [face, count] : counts) {
		int over = count % SetSize;
		odd += over;
		// Five cards of a face have two to give; two cards of a face lack one.
		if (over != 0 && count > SetSize) surplus.push_back({face, over});
		if (over != 0 && count < SetSize) shortage.push_back({face, SetSize - over});
	}
	// As many faces are completed as there are odd cards for; the others give theirs.
	size_t completed = odd / SetSize;
	auto move = [](std::vector<Change> &from, std::vector<Change> &to) {
		Change moved = Draw(from);
		// Turns a face round: one that could give 1 now needs 2, and one that lacked 2 now gives
		// its single card.
		to.push_back({moved.face, SetSize - moved.count});
	};
	while (shortage.size() > completed) move(shortage, surplus);
	while (shortage.size() < completed && !surplus.empty()) move(surplus, shortage);

	// Counts of 4, 4 and 1 leave three odd cards, so one face is completed: the third lacks 2, the
	// others give 1 each, and all end at 3. Faces and counts are references, so that what is given
	// and what is needed go down card by card.
	for (auto &[face, count] : surplus)
		for (auto &card : all) {
			if (count == 0 || shortage.empty()) break;
			if (card->CardID != face) continue;
			Change &needy = shortage[RandomIndex(shortage)];
			card->CardID = needy.face;
			count--;
			// The index is worked out from the address of needy, which is not used again after the
			// erasure.
			if (--needy.count == 0) shortage.erase(shortage.begin() + (&needy - shortage.data()));
		}
}

} // namespace ThreeConsumerGames
