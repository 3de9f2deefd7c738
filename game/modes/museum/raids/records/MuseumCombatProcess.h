#pragma once

#include "game/modes/museum/raids/records/MuseumRecord.h"

struct Pet;

namespace Museum {

/// One raid on somebody's museum, from the choice of line-ups to the settlement.
class MuseumCombatProcess {
public:
	enum AttackType { Attack = 0, Revenge = 1, Steal = 2, Recapture = 3 };

	/// One of the other side's line-ups, and who goes against it.
	struct Combat {
		int opponentFormationIndex = 0;
		int opponentTeammateFormationIndex = 0; ///< 0 for none, like the next ones
		int formationIndex = 0;
		bool hasHero = false;
		Records<Pet> petList;
		bool isAvailable = false; ///< nobody in it has to rest first
		int teammateFormationIndex = 0;
		bool teammateHasHero = false;
		std::vector<Json> teammatePetList;

		bool IsManned() const { return hasHero || !petList.empty(); }
	};

	/// Names this raid to the service, however often it is reported.
	const int64_t began;
	int userID = 0;
	std::string nickName;
	AttackType attackType = Attack;
	Json opponentDefenseFormation, opponentTeammateDefenseFormation;
	int opponentDefenseFormationTotalCombat = 0, opponentTeammateDefenseFormationTotalCombat = 0;
	Json TeammateFormation;
	std::vector<int> teammateHasFormationIndex;
	OrderedMap<int, Combat> combatFormationDic;        ///< by the other side's line-up
	OrderedMap<int, int> combatDic, teammateCombatDic; ///< strength by line-up
	int totalStar = 0, star = 0;                       ///< of the whole raid, and of the last fight
	std::shared_ptr<MuseumRecord::Record> revengeRecord;
	std::shared_ptr<MuseumRecord::TeamRecord> teamRecord;
	bool isTeam = false;
	std::string showcaseInstanceID; ///< of the exhibit that it is about
	int result = 0;                 ///< 1 for success, 2 for failure
	bool isSeen = false;            ///< its last fight has been shown to the end
	std::function<void()> tell;     ///< what has come of it, which waits for that

	MuseumCombatProcess();

	/// Whether a line-up, as the service stores it, has anybody in it.
	static bool IsSet(const Json &formation) { return formation.Has("hero") || formation.Has("petList"); }
	void SetTeamFormation(const Json &formation);

	enum Configuration { NoOpponent = -1, Complete = 0, Worn = 1, Unmanned = 2 };
	Configuration IsConfigurationComplete() const;
	int GetMyTotalCombat() const;
	int GetOpponentTotalCombat() const {
		return opponentDefenseFormationTotalCombat + opponentTeammateDefenseFormationTotalCombat;
	}
	/// What the goods, or the minutes of a loan, are multiplied by.
	float GetRewardMultiple() const;
	/// One of the teammate's line-ups, unpacked; null when it is empty.
	const Json &GetTeammateFormationByIndex(int index) const;
};

}
