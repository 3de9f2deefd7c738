/*
 * Holds the rules for unlocking the house, raising its level and claiming rewards; the panels only
 * ask and show. All state lies in the saved progress: the unlock flag, the level and the list of
 * claimed levels. Each change tests its condition first and returns false if nothing was done.
 */
#include "game/pets/house/level/PetHouseWorks.h"

#include "game/app/Util.h"
#include "game/items/PropType.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldRecords.h"
#include "tables/pet_home_strengthen_def.h"

using WorldRecords::Progress;
// Takes the row count as the highest level, which holds only while the levels run from 1 without a
// gap.
static int HighestLevel() { return int(CSV::pet_home_strengthen_def::ms_table.size()); }

Costs PetHouseWorks::CostOfUnlocking() {
	constexpr int Key = 11, DoorSign = 12, FeedBowl = 13;
	return {{PropType::Riddle, Key, 1}, {PropType::Riddle, DoorSign, 1}, {PropType::Riddle, FeedBowl, 1}};
}

bool PetHouseWorks::Unlock() {
	// The order matters: a house that is already unlocked is never paid for again.
	if (Progress().PetHouseIsUnLock || !CostOfUnlocking().Pay()) return false;
	return Progress().PetHouseIsUnLock = true;
}

int PetHouseWorks::Level() { return Progress().PetHouseLv; }

float PetHouseWorks::AssistFactor(int level) {
	// Levels past the end use the last row: with 10 rows, level 11 gets the factor of level 10.
	auto *row = CSV::pet_home_strengthen_def::Get(std::min(level, HighestLevel()));
	return row ? row->battle_para() : 0;
}

std::optional<Costs> PetHouseWorks::CostOfNextLevel() {
	// The price stands in the row of the current level, so row 3 tells what level 4 costs.
	auto *row = Level() < HighestLevel() ? CSV::pet_home_strengthen_def::Get(Level()) : nullptr;
	if (!row) return {};
	return Costs::Of(row->cost_item_type(), row->cost_item_id(), row->cost_item_quantity());
}

bool PetHouseWorks::LevelUp() {
	auto costs = CostOfNextLevel();
	// The level rises only after the payment went through.
	if (!costs || !costs->Pay()) return false;
	Progress().PetHouseLv++;
	return true;
}

PetHouseWorks::Reward PetHouseWorks::RewardOf(int level) {
	if (level > Level()) return Reward::TooHigh;
	return Util::ArrayContain(Progress().GetRewardLv, level) ? Reward::Taken : Reward::Waits;
}

bool PetHouseWorks::Claim(int level) {
	if (RewardOf(level) != Reward::Waits) return false;
	// The entry in this list is what makes RewardOf answer Taken, so a second claim of the level
	// is refused.
	Progress().GetRewardLv.push_back(level);
	PetHouseLevel::PetHouseLvUpReward(level);
	return true;
}

bool PetHouseWorks::ClaimAll() {
	bool any = false;
	// With |= each level is claimed even after one succeeded; a short-circuiting || would stop at
	// the first.
	for (int level = 1; level <= std::min(Level(), HighestLevel()); level++) any |= Claim(level);
	return any;
}
