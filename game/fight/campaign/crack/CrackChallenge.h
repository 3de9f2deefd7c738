#pragma once

/// How far the player has come down the crack.
struct CrackChallenge {
	static constexpr int FirstLevel = 101;

	int currentLevel = FirstLevel,
	    maxUnlockLvel = FirstLevel;  ///< rows of crack_def: chosen, and the deepest that can be
	int times = 1;                   ///< wins left today
	std::string lastAddTimesTime;    ///< the day on which that was filled up: "2024/3/5"
	std::vector<int> unlockIDList;   ///< levels that were won
	std::vector<int> unlockPlotList; ///< stories that were told, or that no longer will be

	SAVED(currentLevel, maxUnlockLvel, times, lastAddTimesTime, unlockIDList, unlockPlotList)
};
