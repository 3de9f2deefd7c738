#pragma once

#include "game/save/Records.h"

/// A player as the arena's server describes him.
struct UnitInfoData {
	int userID = 0, score = 0, rank = 0;
	std::string nickName;
};

/// The challenges of one mode; the arena is mode 10.
struct ChallengesSystemData {
	int ChallengesTimes = 0; ///< challenges left
	int maxTimes = 0;
	bool isFinishGuide = false;
	int TimesUpdateDay = 0; ///< real day of the last refresh
	int mBoughtTimes = 0;
	int AllHadFightTimes = 0;
	bool IsLineUpUnsent = false; ///< the service does not have the line-up that was saved last
	int rank = 0;

	int score = -1; ///< -1 until the service has told it
	int toldOn = 0; ///< the real day of which the service has told the challenges left
	UnitInfoData OpponentData;

	SAVED(ChallengesTimes, maxTimes, isFinishGuide, TimesUpdateDay, mBoughtTimes, AllHadFightTimes, rank,
	      IsLineUpUnsent)
};
