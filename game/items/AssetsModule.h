#pragma once

#include "game/items/PropInfo.h"

#include <set>

struct Pet;

/// How much growth material the player has put into pets.
class AssetsModule {
public:
	struct AssetsProp {
		int type = 0, ID = 0;
		int64_t count = 0;
	};

	/// Adds up what resetting the pets would give back. The sets hold the pets and unit ids that were counted already.
	static void GetPetGrowUpProp(const Records<Pet> &petList, std::vector<AssetsProp> &assetsPropList,
	                             std::set<std::shared_ptr<Pet>> &tmp_PetList, std::set<std::string> &tmp_UnitIDHashSet);
	/// The growth material in one pet.
	static Records<PropInfo> GetPetGrowUpProp(const std::shared_ptr<Pet> &pet);
};
