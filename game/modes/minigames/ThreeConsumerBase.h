#pragma once

#include "game/modes/minigames/ThreeConsumerCard.h"

#include <functional>

namespace CSV {
class remove_stack_def;
}

namespace ThreeConsumerGames {

/// One play of a triple-tile level. Free cards go from the board into the slot, where three of a face vanish. It is won
/// when no ordinary card is left, and lost when the slot is full.
class ThreeConsumerBase {
public:
	/// The tools of a level: its buttons, and the keys under which ThreeConsumerData counts their uses.
	enum Function { ShuffleCards = 1, MoveOut, TakeBack, FillUp, MoreRoom };
	static constexpr int Room = 7, RoomWithBox = 8;

	/// A row of remove_stack_def.
	explicit ThreeConsumerBase(int Level);
	void CreateLevel();

	CardPiles PileOfCards;
	Cards CardSlots;             ///< from left to right
	Cards MoveOutCard;           ///< in the order in which they were moved out; none ever leaves
	std::vector<int> AllCardIDs; ///< the faces of the board, each once

	void PutInSlot(const Card &card);
	/// After a card of that face has come into the slot: takes away what is complete. `callBack` hears of each face.
	void Expunged(int CardID, const std::function<void(int)> &callBack = {});
	/// Settles which cards can be taken now.
	void CheckCardIsLook() const;
	bool IsWin() const { return !PileOfCards.IsHaveNormalCard(); }
	bool IsFail() const { return int(CardSlots.size()) >= SlotMaxNum; }

	// The tools
	bool IsCanUsePropBtn(int type) const;
	/// Why a tool other than the first cannot be used now: a text.
	static constexpr int WhyNot(int type) { return 8210 + type - MoveOut; }
	/// Deals the faces of the free cards anew. One that the slot can use comes to lie open.
	void Shuffle();
	/// Moves that many cards from the slot's left end into the row beside it.
	void MoveSlotCard(int Num);
	void Withdraw();
	/// Completes a face of the slot with cards from anywhere.
	void UseFilling(int num);
	int GetFillID(int num) const { return SlotFaces(CardSlots, true).ToFill(num); }
	void AddBox() { SlotMaxNum = RoomWithBox; }
	int GetMaxNoxNum() const { return SlotMaxNum; }

	static int GetFunctionTimes(int FunctionID);
	static void DeleFunctionTimes(int FunctionID);
	/// How often that face was completed.
	int GetExpungedNum(int CardID) const;

	static int GetCardCode(const ThreeConsumerCard &card) { return card.Layers * 1000 + card.ID; }
	/// Gives another face to the first such card of the first layer.
	void ExchangCard(int OldCardID, int NewCardID);
	/// Takes all cards at once, and counts what they complete.
	void PassElimimate();

private:
	void Expunge(int face, int count);
	void ExpungedPropCard(const std::function<void(int)> &callBack);
	bool IsCanUsePropCard(const CSV::remove_card_def &face) const;
	void UsePropCard(const CSV::remove_card_def &face);

	const CSV::remove_stack_def *level;
	int SlotMaxNum = Room;
	Cards OperationCards; ///< the moves that can be taken back, the newest last
	OrderedMap<int, int> ExpungedCardRecords;
};

} // namespace ThreeConsumerGames
