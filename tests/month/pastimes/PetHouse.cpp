/*
 * Unlocks the pet house, then raises its level and fetches its rewards. Materials decides what a
 * visit is for: it gives what has to be gathered for the next level, or nothing if no level can be
 * paid for. Play gathers first and goes home afterwards.
 */
#include "engine/base/Texts.h"
#include "game/items/PropType.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/pets/house/level/PetHouseWorks.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

#include <algorithm>

using namespace Finger;

namespace {

bool IsOpen() { return WorldRecords::Progress().PetHouseIsUnLock; }

/// What he would have to gather for the next level; nothing when he lacks the gold, or the house is large enough.
std::optional<Costs> Materials() {
	auto costs = PetHouseWorks::CostOfNextLevel();
	auto isGold = [](const Cost &cost) { return cost.type == PropType::Gold; };
	if (!costs || std::ranges::any_of(*costs, [&](auto &cost) { return isGold(cost) && cost.Owned() < cost.count; }))
		return {};
	// Gold has been checked above, so only the rest is left to gather. The list may end up empty
	// and still counts as a value: a level that costs gold alone is offered as well.
	std::erase_if(*costs, isGold);
	return costs;
}

} // namespace

/// Side tasks bring what opens it.
bool PetHouse::IsOffered() {
	return IsOpen() ? Materials() || PetHouseLevel::PetHouseHaveReward() : PetHouseWorks::CostOfUnlocking().AreMet();
}

bool PetHouse::Play(Player &player) {
	// While the house is locked there is nothing to gather; IsOffered has made sure that he can
	// pay for unlocking it.
	auto materials = IsOpen() ? Materials() : std::nullopt;
	if ((materials && player.Obtain(*materials)) || player.GoTo(MapIds::Home)) return false;
	Tap("HomeFunctionPanel/Image/PetHouse");
	Tap("BuddyCabinPanel/House");
	// A locked house shows this screen instead, and unlocking it is all that the visit does.
	if (See("UnLockPetHousePanel")) return Tap("UnLockPetHousePanel/True"), true;
	if (materials) Tap("BuddyCabinHousePanel/LvUp");
	Tap("BuddyCabinHousePanel/Reward");
	Tap("BuddyCabinHouseRewardPanel/All");
	player.Note(Format("has a pet house of level {0}", PetHouseWorks::Level()));
	return true;
}

bool PetHouse::IsGoalReached() { return IsOpen(); }
