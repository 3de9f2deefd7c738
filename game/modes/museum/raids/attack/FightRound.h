#pragma once

#include "engine/base/Json.h"
#include "engine/base/OrderedMap.h"
#include "game/fight/engine/records/NewFightData.h"

#include <string>
#include <vector>

namespace Museum {

class MuseumCombatProcess;

/// One of the up to three rounds of a raid: who guards under one number against who was sent there. Each side has one
/// or two line-ups. The winner of a fight stays with his wounds, and meets the next one of the loser; the round ends
/// with a side that has no other.
class FightRound {
public:
	static constexpr int totalRound = 3;

	/// A null partner's line-up stands for none.
	FightRound(int round, std::vector<Json> opponents, Json teammate);

	const int Round;
	bool RoundIsEnd() const { return myIndex > myMaxIndex() || opponentIndex > int(opponents.size()); }
	/// "2 / 3", or "2-1 / 3" where several fights may follow each other.
	std::string GetRoundString() const;

	/// The line-up that is to be fought now.
	const Json &Opponent() const { return opponents[size_t(opponentIndex - 1)]; }
	/// The partner's, when he fights now; null for the player's own.
	const Json &Teammate() const;
	/// Gives one side the wounds of the last fight.
	void ReadHPData(NewFightData &fight, bool players) const;

	/// Goes on to the next fight, or ends the round.
	void FightEnd(bool isWon, const NewFightData &fight);
	/// The stars for the fight that has just ended so, from 0 to 3.
	int Stars(const MuseumCombatProcess &raid, bool isWon, const NewFightData &fight, int fightRound) const;

private:
	int myMaxIndex() const { return teammate.IsNull() ? 1 : 2; }

	/// By column, the share of its hit points that each unit has left.
	using Wounds = OrderedMap<int, std::vector<float>>;

	std::vector<Json> opponents;
	Json teammate;
	int index = 1, opponentIndex = 1, myIndex = 1;
	Wounds myHPDic, monsterHPDic;
};

}
