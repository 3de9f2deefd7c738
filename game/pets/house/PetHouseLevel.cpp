/*
 * Reads from the tables what the house level gives: items, room for pets and open assist places.
 * The level and the list of claimed levels come from the exploration schedule, and totals are
 * worked out at each call, so they follow that record without being stored.
 */
#include "game/pets/house/PetHouseLevel.h"

#include "game/app/Util.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/pet_array_def.h"
#include "tables/pet_home_strengthen_def.h"

/// Kinds of rewards.
static constexpr int Places = 1, Drop = 3;

/// Calls with the parameter of each reward of that kind.
template<class Do> static void ForRewards(const CSV::pet_home_strengthen_def &level, int kind, Do &&act) {
	// Kinds and parameters are parallel lists: kinds {1, 3} with parameters {5, 70} call act with
	// 5 for Places and with 70 for Drop.
	for (int i = 0; i < level.level_up_reward_type().size(); i++)
		if (level.level_up_reward_type()[i] == kind) act(level.level_up_reward_para1()[i]);
}

static bool IsTaken(int level) { return Util::ArrayContain(PlayerData::Me->explorationSchedule->GetRewardLv, level); }

// Only drops are handed out here. Places need no granting, since PetHouseAddPetLimit counts them
// from the claimed levels.
void PetHouseLevel::PetHouseLvUpReward(int PetHouseLv) {
	if (auto *level = CSV::pet_home_strengthen_def::Get(PetHouseLv))
		ForRewards(*level, Drop, DropModule::DropForDropID);
}

int PetHouseLevel::PetHouseAddPetLimit() {
	int places = 0;
	// A level counts only if it is both reached and claimed: two such levels with 5 places each
	// give 10.
	for (const auto &level : CSV::pet_home_strengthen_def::ms_table)
		if (level.id() <= PlayerData::Me->explorationSchedule->PetHouseLv && IsTaken(level.id()))
			ForRewards(level, Places, [&](int more) { places += more; });
	return places;
}

bool PetHouseLevel::PetHouseHaveReward() {
	for (const auto &level : CSV::pet_home_strengthen_def::ms_table) {
		// A first kind of 0 marks a level without a reward, just as an empty list does.
		bool isReward = !level.level_up_reward_type().empty() && level.level_up_reward_type()[0] != 0;
		if (isReward && level.id() <= PlayerData::Me->explorationSchedule->PetHouseLv && !IsTaken(level.id()))
			return true;
	}
	return false;
}

std::vector<int> PetHouseLevel::GetUnLockPetAssistID() {
	std::vector<int> open;
	for (const auto &place : CSV::pet_array_def::ms_table) {
		bool isReached = PlayerData::Me->explorationSchedule->PetHouseLv >= place.unlock_para1();
		// Type 0 is open from the start and type 1 from a certain house level; with another type
		// the place stays closed.
		if (place.unlock_type() == 0 || (place.unlock_type() == 1 && isReached)) open.push_back(place.id());
	}
	return open;
}

int PetHouseLevel::GetPetAssistLimit() { return int(GetUnLockPetAssistID().size()); }
