/*
 * Works out which materials a reset of pets would return, and how much growth material is among
 * them. The first method merges the rewards of many pets into one list and remembers whom it
 * counted, so a caller can pass overlapping lists with the same sets. The second runs it for a
 * single pet with fresh sets.
 */
#include "game/items/AssetsModule.h"

#include "engine/base/Report.h"
#include "game/items/PropType.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"

#include <algorithm>

static constexpr int GrowthMaterial = 10074;

static auto Find(std::vector<AssetsModule::AssetsProp> &assets, int type, int id) {
	return std::ranges::find_if(assets, [=](const auto &asset) { return asset.type == type && asset.ID == id; });
}

void AssetsModule::GetPetGrowUpProp(const Records<Pet> &petList, std::vector<AssetsProp> &assetsPropList,
                                    std::set<std::shared_ptr<Pet>> &tmp_PetList,
                                    std::set<std::string> &tmp_UnitIDHashSet) {
	Guarded("growth material", [&] {
		for (const auto &pet : petList) {
			if (tmp_PetList.contains(pet)) continue;
			// Two records with the same unit id count once. Pets without an id are told apart by
			// their pointer alone.
			if (!pet->UnitID.empty() && !tmp_UnitIDHashSet.insert(pet->UnitID).second) continue;
			tmp_PetList.insert(pet);
			if (pet->StarStrengthenLV < 1) continue;
			std::vector<int> types, ids, counts;
			PetData::GetPetResetStrengthenLvReward(*pet, types, ids, counts);
			// The three lists run in parallel: entry i of each describes one reward.
			for (size_t i = 0; i < types.size(); i++) {
				auto known = Find(assetsPropList, types[i], ids[i]);
				if (known == assetsPropList.end())
					assetsPropList.push_back({types[i], ids[i], counts[i]});
				else
					known->count += counts[i];
			}
		}
	});
}

Records<PropInfo> AssetsModule::GetPetGrowUpProp(const std::shared_ptr<Pet> &pet) {
	std::vector<AssetsProp> assets;
	std::set<std::shared_ptr<Pet>> pets;
	std::set<std::string> unitIDs;
	GetPetGrowUpProp({pet}, assets, pets, unitIDs);
	auto found = Find(assets, PropType::GrowthMaterial, GrowthMaterial);
	// Rewards without growth material give an empty result, while no rewards at all give one entry
	// with the number 0.
	if (found == assets.end() && !assets.empty()) return {};
	int64_t count = found == assets.end() ? 0 : found->count;
	return {std::make_shared<PropInfo>(
	    PropInfo{.ID = GrowthMaterial, .Type = PropType::GrowthMaterial, .Num = int(count)})};
}
