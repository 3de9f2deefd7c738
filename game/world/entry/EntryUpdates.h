#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"

/// What has changed since the game was left, and finds its way into the save when it is entered: days, new rows of the
/// tables, what the account bought elsewhere and what the service told at the login. Part of EnterGameModule.
class EntryUpdates {
public:
	static void RecordLoginGame(); ///< counts days on which a game was entered
	static void CountStartDay();   ///< and those on which any was, once
	/// Who was on an exploration map too long finds himself on the world map.
	static void UpdateNewMapData();

	/// Begin the achievements, side tasks and tasks of the daily and weekly books that the save has not got yet.
	static void InitTaskDic();
	static void InitSideTask();
	static void UpdateDayTask();
	static void UpdateWeekTask();

	/// Balances that the game service keeps, from the last login, by their numbers there; null once they were read.
	static Global<Json> currency;
	static void ReadCurrency();
	static void ResetRoleList();  ///< the roles that the account has bought
	static void GetStartReward(); ///< for a start from the store's game centre
	static void InitHamdyMan();   ///< the first handyman comes with the story
	static void RecordScores();   ///< for the rank lists of artifacts and of the crypt

	static void InitAduio();
};
