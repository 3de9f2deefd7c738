#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/base/Signal.h"
#include "game/items/Items.h"
#include "game/items/PropInfo.h"

#include <optional>

/// The game service's numbers of the rank lists that rules single out.
namespace RankLists {
enum : int {
	WorldBoss = 101,
	Arena = 102,
	WheelBattle = 104,
	Islands = 105,
	FirstOfSums = 201, ///< these add up the scores that wait to be sent
	LastOfSums = 205,
	FirstOfBests = 300, ///< from here on the best score counts
	MuseumMain = 305,
	LastOfMuseum = 309,
	Tournament = 100000,
};
/// Loading this list has ended. When it failed, the record is as it was.
inline Global<Signal<int>> loaded;
/// The service has sold one more try of this list's mode.
inline Global<Signal<int>> tryBought;
/// The item that mirrors what the service holds of a list's own coin. Screens show it, and only the service changes it.
std::optional<ItemKind> CoinOf(int list);
/// What a level of the list's reward holds, by its row of rank_list_def.
Records<PropInfo> RewardOf(int list, int level);
/// The service has told how many of them the player has.
void TakeCoins(int list, int count);
/// What a reward or a purchase has left him. Another answer may have counted that already while it was under way.
void TakeToldCoins(int list, const Json &told);
}

/// One rank list as it was last loaded, with the player's place in it: this period's and the last one's. Never saved.
struct LoadRankInfo {
	float GetRankListTime = 0;      ///< seconds since the start; 0 before the first answer
	int GetRankListDay = 0;         ///< with the next one another period may have begun
	int language = 0;               ///< in which the names came
	Json NowRankList, LastRankList; ///< entries with "nickName" and "score", the best first
	Json Rewards;                   ///< that wait to be claimed
	int MyRank = 0;                 ///< below 1 for none
	std::string MyRankString, MyName;
	int FightGrades = 0;   ///< the player's score
	bool hasGrown = false; ///< that score, since the service has told his place
	int RewardIndex = 0;   ///< band of the reward that was claimed last
	int LastMyRank = 0;
	std::string LastMyRankString, LastMyName;
	int LastFightGrades = 0;
	int RankListLimit = 10; ///< the most entries that the service gives
};
