#pragma once

#include "engine/base/OrderedMap.h"
#include "game/app/Singleton.h"

class Json;

/// Carries the account's login to the choice of an area, and keeps what the game service has said of the areas.
struct AreaData : Singleton_Normal<AreaData> {
	enum Tag { Recent = 1, All, WithRole };

	std::string cacheLoginID, cachePassword; ///< of the last login that succeeded
	std::string openID, access_token;        ///< of the account
	OrderedMap<int, int> areaDic;            ///< the player's user id in each area; below 1 where he has none
	int recent = -1;                         ///< the area in which he played last
	int currentSelectAreaID = 0;             ///< -1 for none

	/// Takes over the service's list. False, and nothing changes, when it makes no sense or has no area.
	bool Fill(const Json &data);
	std::vector<int> AreasWithRole() const;
	/// The areas under a tag; the selection follows.
	std::vector<int> Choose(Tag tag);
};
