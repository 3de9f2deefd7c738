#pragma once

#include "engine/base/Json.h"

#include <string>
#include <vector>

namespace PeakPVP {

/// The player's battle: who meets, what was fought, and how it counted.
class PeakPVPBattleData {
public:
	static constexpr int NoResult = -1;
	enum Outcome { Won = 1, Lost, Bye };

	struct BattleUser {
		int userID = 0;
		std::string nickname;
		int head = 10, headRing = 0, skinID = 0, score = 0;
		Json battleArrayData; ///< his line-up; null for none

		int Power() const;
	};

	Json myBattleFormation;                 ///< sent last
	std::shared_ptr<const Json> battleData; ///< the report sent last; a whole fight is too large to be copied
	bool battle = false;                    ///< the fight is worked out here
	std::vector<BattleUser> battleUserList;
	int currentRound = 0, totalRound = 0;
	Json battleSyncData; ///< a fight that the opponent has worked out
	int score_BattleResult = 0, scoreModify_BattleResult = 0;
	int battleResult_BattleResult = 0;       ///< an Outcome
	int matchStage_BattleResult = 0;         ///< in which it was fought; the cup goes on while it is still shown
	int roundResult_BattleResult = NoResult; ///< from 2 on there was no fight

	void Init_IntoBattle(const Json &content);
	void Init_BattleUserList(const Json &json);
	void Init_BattleResult(const Json &content);
	void Init_SyncBattleData(const Json &content);
	/// Null for a side that the service has not told of.
	const BattleUser *Own() const { return Side(true); }
	const BattleUser *Opponent() const { return Side(false); }

	/// The line-up that the player has saved for the tournament, in the form in which it is sent.
	static Json GetBattleFormation();
	/// Works the fight out and shows it; false without both sides.
	bool Fight() const;
	/// Shows the fight that the opponent has sent. There the player's team is the enemy.
	bool Replay() const;
	/// What the service gets to know of a fight; null without both sides.
	Json Report(bool isWon, int rounds, int ownHP, int opponentHP, Json fightData) const;

private:
	const BattleUser *Side(bool own) const;
};

} // namespace PeakPVP
