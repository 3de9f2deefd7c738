#pragma once

#include <vector>

/// What the level of the pet house gives. Part of PetData.
class PetHouseLevel {
public:
	/// Grants the items of a level's reward.
	static void PetHouseLvUpReward(int PetHouseLv);
	/// Places for pets from the rewards that were taken.
	static int PetHouseAddPetLimit();
	static bool PetHouseHaveReward(); ///< one waits to be taken
	/// The open places for assisting pets.
	static std::vector<int> GetUnLockPetAssistID();
	static int GetPetAssistLimit();
};
