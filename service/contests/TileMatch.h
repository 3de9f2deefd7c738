#pragma once

#include "service/Feature.h"

#include <map>

namespace Service {

/// A match of triple tiles between a player and a rival: the cards on its board, and what both sides hold.
struct TileMatch {
	static constexpr size_t Room = 7; ///< in a slot

	enum Where { OnBoard, InSlot, Gone };
	struct Card {
		int layer = 0, id = 0, face = 0;
		float x = 0, y = 0;
		int where = OnBoard;
		int64_t holder = 0; ///< whose slot it lies in, or beside whose it was put
		bool isOut = false;

		bool IsFree() const { return where == OnBoard; }
	};
	struct Side {
		static constexpr int Uses = 3; ///< of each prop

		int64_t user = 0;
		int score = 0;
		std::vector<int> slot, out, moves; ///< card ids; `moves` can be taken back, the newest last
		std::map<int, int> props{{1, Uses}, {2, Uses}, {3, Uses}};
	};

	int id = 0, level = 0;
	int turn = 0; ///< of the rival; he makes only the move that was announced last
	bool rivalRests = true;
	std::vector<Card> cards;
	Side player, rival;

	/// A new one, with its board and somebody to play against.
	static TileMatch Deal(Call &call);
	/// The player's match, unless it is over.
	static std::optional<TileMatch> Running(Call &call);
	void Keep(Call &call) const;

	Card *Find(int card); ///< null for none
	Side &SideOf(int64_t user) { return user == player.user ? player : rival; }
	bool IsCovered(const Card &card);
	bool IsOver() const;
	/// Puts a card into a slot beside its like, and takes three of them away. Gives what the game is told of that.
	Json Take(Side &side, Card &card);

	/// As the game is told of it.
	Json Describe(Call &call);
	static Json ToJson(const std::vector<int> &cards);

private:
	Json Describe(const Card &card);
};

} // namespace Service
