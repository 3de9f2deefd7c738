#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/base/Signal.h"
#include "game/modes/lost_land/LostLandInfo.h"

/// The endless world boss, the same for all games on the device. Days, weeks and months are real ones.
struct BossOfWorld {
	bool IsOpen = false; ///< its screen has been opened
	int matchID = 0, BossID = 0;
	int BossHp = 100;
	int HaveFightTimes = 0; ///< fights left
	int BuyFightTimesNum = 0;
	int LastGetTimesDay = 0;
	int AllHadFightTimes = 0;
	int UpdateWeek = 0, UpdateMonth = 0; ///< last resets of the exchange store
	LosLandShop losLandShop;             ///< purchases in that store

	// From the answers of the game service. Places and points are those of its rank list.
	std::string MyName;     ///< the player's, in all lists
	int toldOn = 0;         ///< the real day of which the service has told the tries
	int mBoughtTimes = 0;   ///< today
	int GetFightGrades = 0; ///< points of the last fight

	/// The present match and its lists have come, the last in the loading of its rank list.
	static inline Global<Signal<>> loaded;

	SAVED(IsOpen, matchID, BossID, BossHp, HaveFightTimes, BuyFightTimesNum, LastGetTimesDay, AllHadFightTimes,
	      UpdateWeek, UpdateMonth, losLandShop)
};
