#pragma once

#include "engine/base/Json.h"
#include "game/modes/minigames/ThreeConsumerCard.h"

#include <string>
#include <string_view>

namespace ThreeConsumerGames {

/// One of those who play a match.
struct ThreeConsumerUser {
	int number = 0; ///< 0 is the player himself; the others follow in their order
	int userID = 0;
	std::string nickName;
	int score = 0;
	Cards cardList;    ///< his slot
	Cards moveOutCard; ///< in the order in which they were moved out; none ever leaves
	bool isSelf = false;
	int slotMaxNum = 7;
	Cards OperationCards;         ///< the player's moves that can be taken back, the newest last
	OrderedMap<int, int> propDic; ///< uses left of each tool
	bool online = true;

	int GetFunctionTimes(int FunctionID) const;
};

/// A match of triple tiles on a board that all share. The server decides everything; this repeats what it tells, and
/// knows what the player may ask for.
class ThreeConsumerOnline {
public:
	using IDs = std::vector<int>;

	int matchID = 0, level = 0;
	CardPiles PileOfCards;
	Records<ThreeConsumerUser> users;
	std::shared_ptr<ThreeConsumerUser> self;

	/// From what the server tells of a match. Null, and a line in the log, when it cannot be read or the player has no
	/// part in it.
	static std::shared_ptr<ThreeConsumerOnline> GetMatchDataByJson(std::string_view userID, const Json &match);

	/// Null for somebody who does not play here.
	std::shared_ptr<ThreeConsumerUser> GetUser(int userID) const;

	// What the server tells. Ids that are not there are passed over.
	void PutInSlot(ThreeConsumerUser &user, const IDs &cards);
	void Expunged(ThreeConsumerUser &user, const IDs &cards);
	void Withdraw(ThreeConsumerUser &user, const IDs &cards);
	void MoveSlotCard(ThreeConsumerUser &user, const IDs &cards);
	/// Gives cards other faces. `propCardID` is the card that caused it, or -1.
	void Shuffle(ThreeConsumerUser &user, const Json &layers, int propCardID);
	void CheckCardIsLook() const;

	// What the player may ask for
	bool IsCanPickUp(const Card &card) const;
	bool IsCanUsePropBtn(int type) const;

private:
	void ReadBoard(const Json &piles);
	void ReadUsers(std::string_view selfID, const Json &users);
	Cards Find(const Json &IDs) const;
	void TakeOut(ThreeConsumerUser &user, const Card &card);
};

/// Values as the server may write them: whole or as text, embedded or as JSON text. These throw where one does not fit.
namespace MatchValues {
int Whole(const Json &value);
float Number(const Json &value);
Json Object(const Json &value);
Json Array(const Json &value);
/// The whole numbers of an array; others are passed over.
std::vector<int> IDs(const Json &value);
} // namespace MatchValues

} // namespace ThreeConsumerGames
