#pragma once

#include "engine/base/OrderedMap.h"
#include "game/app/Singleton.h"

/// Carries the account's login to the choice of an area, and keeps what the game service has said of the areas.
struct AreaData : Singleton_Normal<AreaData> {
	std::string cacheLoginID, cachePassword; ///< of the last login that succeeded
	std::string openID, access_token;        ///< of the account
	OrderedMap<int, int> areaDic;            ///< the player's user id in each area; below 1 where he has none
	int recent = -1;                         ///< the area in which he played last
	int currentSelectAreaID = 0;             ///< -1 for none
};
