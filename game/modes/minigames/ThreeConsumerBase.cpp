/*
 * Holds the rules of one triple-tile play, without drawing anything. Board, slot, moved-out row
 * and history share the same card objects, so a move mostly changes flags and list membership. A
 * taken card goes through PutInSlot, and Expunged then removes a complete face and runs the effect
 * of a prop card. None of the moves settles anew which cards are open: CheckCardIsLook has to be
 * called after them.
 */
#include "game/modes/minigames/ThreeConsumerBase.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/minigames/triple/TileDealing.h"
#include "game/save/GameInfoData.h"
#include "tables/remove_card_def.h"
#include "tables/remove_stack_def.h"

namespace ThreeConsumerGames {

static ThreeConsumerData &Record() { return *GameInfoData::Me->threeConsumerData; }

// Tools of the level get their starting uses here unless they have a count already. A level
// without a row leaves the pointer null, and CreateLevel then deals nothing.
ThreeConsumerBase::ThreeConsumerBase(int Level) : level(CSV::remove_stack_def::Get(Level)) {
	if (!level) return;
	for (int function : level->item_butt())
		if (function != 0) Record().InitFunctionBtnNum(function);
}

void ThreeConsumerBase::CreateLevel() {
	if (!level) return;
	PileOfCards = TileDealing(*level).Deal();
	OrderedMap<int, bool> faces;
	// Add tells whether the face was new, which is how each gets into the list just once.
	for (auto &card : PileOfCards.All())
		if (faces.Add(card->CardID, true)) AllCardIDs.push_back(card->CardID);
}

// The order matters: the first call marks every moved-out card as open, and the second closes
// those that are covered within their row.
void ThreeConsumerBase::CheckCardIsLook() const {
	PileOfCards.CheckCardIsLook();
	CheckMoveOutCards(MoveOutCard);
}

// Taking cards

void ThreeConsumerBase::PutInSlot(const Card &card) {
	// Once no ordinary card is left the play is won, so a leftover special card is only marked as
	// used and takes no room in the slot.
	bool isOver = IsWin() && !card->IsNormal();
	card->IsUse = true;
	if (isOver) return;
	ThreeConsumerGames::PutInSlot(CardSlots, card);
	// The slot is grouped by face and can't tell which card came last, so the order of taking is
	// kept separately for Withdraw.
	OperationCards.push_back(card);
}

void ThreeConsumerBase::Expunged(int CardID, const std::function<void(int)> &callBack) {
	auto *face = CSV::remove_card_def::Get(CardID);
	if (!face) return;
	int count = int(std::ranges::count(CardSlots, CardID, [](auto &card) { return card->CardID; }));
	// The new card completes nothing, but it may have given a waiting prop card something to act
	// on. That is only looked into for callers with a callback.
	if (count < face->special_num()) {
		if (callBack) ExpungedPropCard(callBack);
		return;
	}
	bool isProp = face->card_type() == CardType::Prop;
	// A complete prop card without anything to act on stays in the slot, and ExpungedPropCard
	// tries it again after a later move.
	if (face->card_type() != CardType::Normal && !(isProp && IsCanUsePropCard(*face))) return;
	// The prop cards go before their effect runs. Otherwise moving out or withdrawing could pick
	// the very cards that caused it.
	Expunge(CardID, face->special_num());
	if (isProp) UsePropCard(*face);
	if (callBack) callBack(CardID);
	ExpungedCardRecords[CardID]++;
}

void ThreeConsumerBase::Expunge(int face, int count) {
	while (count-- > 0) {
		auto first = std::ranges::find(CardSlots, face, [](auto &card) { return card->CardID; });
		if (first == CardSlots.end()) return;
		// Cards that have vanished must leave the history too, or Withdraw would put them back
		// onto the board. Their IsUse stays set.
		std::erase(OperationCards, *first);
		CardSlots.erase(first);
	}
}

/// Those that were complete, but had nothing to act on until now.
void ThreeConsumerBase::ExpungedPropCard(const std::function<void(int)> &callBack) {
	OrderedMap<int, int> counts;
	for (auto &card : CardSlots) counts[card->CardID]++;
	for (auto [id, count] : counts) {
		auto *face = CSV::remove_card_def::Get(id);
		if (!face || face->card_type() != CardType::Prop) continue;
		if (count < face->special_num() || !IsCanUsePropCard(*face)) continue;
		Expunge(id, face->special_num());
		UsePropCard(*face);
		callBack(id);
	}
}

bool ThreeConsumerBase::IsCanUsePropCard(const CSV::remove_card_def &face) const {
	// The face is drawn at random on each call, so this only tells that there is one. UseFilling
	// may draw another.
	if (face.effect() == CardEffect::Fill) return GetFillID(face.effect_para1()) > 0;
	if (face.effect() == CardEffect::Withdraw) return !OperationCards.empty() && CardSlots.size() >= 2;
	return true;
}

void ThreeConsumerBase::UsePropCard(const CSV::remove_card_def &face) {
	switch (face.effect()) {
	case CardEffect::Shuffle: return Shuffle();
	case CardEffect::MoveOut: return MoveSlotCard(face.effect_para1());
	case CardEffect::Withdraw: return Withdraw();
	case CardEffect::Fill: return UseFilling(face.effect_para1());
	case CardEffect::Box: return AddBox();
	}
}

int ThreeConsumerBase::GetExpungedNum(int CardID) const {
	const int *times = ExpungedCardRecords.Find(CardID);
	return times ? *times : 0;
}

// The tools

bool ThreeConsumerBase::IsCanUsePropBtn(int type) const {
	switch (type) {
	// These are the values of Function, not those of CardEffect, which has some of the same names.
	case MoveOut: return !CardSlots.empty();
	case TakeBack: return !OperationCards.empty() && !CardSlots.empty();
	case FillUp: return GetFillID(0) > 0;
	default: return true;
	}
}

void ThreeConsumerBase::Shuffle() {
	struct Deal {
		int face;
		ThreeConsumerCardState state;
	};
	std::vector<Deal> deals;
	Cards free, open;
	for (auto &card : PileOfCards.All()) {
		if (!card->LiesOnBoard() || card->IsLock) continue;
		// Face and state travel together, so a hidden card stays hidden wherever it goes. A face
		// of 0 marks a card that still waits for its deal.
		deals.push_back({std::exchange(card->CardID, 0), card->StateID});
		free.push_back(card);
		if (card->IsCanLook) open.push_back(card);
	}
	auto give = [&deals](ThreeConsumerCard &card, size_t index) {
		card.CardID = deals[index].face;
		card.StateID = deals[index].state;
		deals.erase(deals.begin() + int(index));
	};
	// What the slot waits for comes to lie open: the third of a pair, or two that go with a single one.
	SlotFaces held(CardSlots, false);
	const std::vector<int> &wanted = held.pairs.empty() ? held.others : held.pairs;
	int face = wanted.empty() ? 0 : wanted[Random::Range(0, int(wanted.size()))];
	// A slot of 4, 4, 7 brings one 4 to an open card. A slot of 4, 7 has no pair, so one of the
	// two is drawn, say 7, and up to two open cards get it.
	for (int left = held.pairs.empty() ? 2 : 1; left > 0 && face != 0 && !open.empty(); left--) {
		int index = Random::Range(0, int(open.size()));
		auto deal = std::ranges::find(deals, face, &Deal::face);
		if (deal != deals.end()) give(*open[index], size_t(deal - deals.begin()));
		open.erase(open.begin() + index);
	}
	// Each gift uses up one deal and serves one card, so there are exactly as many deals left as
	// cards without a face.
	for (auto &card : free)
		if (card->CardID == 0) give(*card, size_t(Random::Range(0, int(deals.size()))));
	// Moves from before the shuffle can't be taken back.
	OperationCards.clear();
}

void ThreeConsumerBase::MoveSlotCard(int Num) {
	for (; Num > 0 && !CardSlots.empty(); Num--) {
		Card card = CardSlots.front();
		CardSlots.erase(CardSlots.begin());
		std::erase(OperationCards, card);
		// It can be taken again, but no longer counts as lying on the board: it covers nothing
		// there, and Shuffle passes over it.
		card->IsUse = false;
		card->IsOut = true;
		// A card that was taken from the row and is moved out again still has its old place there.
		if (std::ranges::find(MoveOutCard, card) == MoveOutCard.end()) MoveOutCard.push_back(card);
	}
}

void ThreeConsumerBase::Withdraw() {
	if (OperationCards.empty()) return;
	Card card = OperationCards.back();
	OperationCards.pop_back();
	// IsOut is left as it was, so a card goes back to where it was taken from, the board or the
	// moved-out row.
	card->IsUse = false;
	std::erase(CardSlots, card);
}

void ThreeConsumerBase::UseFilling(int num) {
	if (CardSlots.empty()) return Log::Error("卡槽为空");
	int face = GetFillID(num);
	if (face <= 0) return;
	Cards candidates;
	for (auto &card : PileOfCards.All())
		if (!card->IsUse && card->CardID == face) candidates.push_back(card);
	int held = int(std::ranges::count(CardSlots, face, [](auto &card) { return card->CardID; }));
	// Two held cards need one more, a single one needs two, which makes three either way.
	for (int missing = held == 2 ? 1 : 2; missing > 0 && !candidates.empty(); missing--) {
		int index = Random::Range(0, int(candidates.size()));
		PutInSlot(candidates[index]);
		candidates.erase(candidates.begin() + index);
	}
	Expunged(face);
}

int ThreeConsumerBase::GetFunctionTimes(int FunctionID) { return Record().GetFunctionPropNum(FunctionID); }
void ThreeConsumerBase::DeleFunctionTimes(int FunctionID) { Record().DeleteFunctionPropNum(FunctionID, 1); }

void ThreeConsumerBase::ExchangCard(int OldCardID, int NewCardID) {
	if (PileOfCards.empty()) return;
	for (auto &card : PileOfCards.begin()->second)
		if (card->CardID == OldCardID && !card->IsUse) {
			card->CardID = NewCardID;
			return;
		}
}

void ThreeConsumerBase::PassElimimate() {
	// What lies in the slot counts too. With two of a face there, four more on the board and three
	// needed, the first completes one set and the other three a second.
	OrderedMap<int, int> counts;
	for (auto &card : CardSlots) counts[card->CardID]++;
	for (auto &card : PileOfCards.All()) {
		if (card->IsUse) continue;
		card->IsUse = true;
		auto *face = card->Face();
		if (!face || ++counts[card->CardID] != face->special_num()) continue;
		ExpungedCardRecords[card->CardID]++;
		counts[card->CardID] = 0;
	}
}

} // namespace ThreeConsumerGames
