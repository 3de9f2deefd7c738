#include "game/items/AssetsModule.h"
#include "tests/game/pets/PetWorld.h"

using AssetsModuleTest = PetWorld;

TEST_F(AssetsModuleTest, CountsWhatEachPetHasGrownWithOnce) {
	ChangedRows biscuits(CSV::pet_strengthen2_def::ms_table, R"([{"id": 1, "cost_item_id": [10074]}])");
	auto in = [](const std::shared_ptr<Pet> &pet) {
		auto props = AssetsModule::GetPetGrowUpProp(pet);
		return props.size() == 1 ? props[0]->Num : -1;
	};
	auto grown = Add({.UnitID = "7_1", .ID = 7, .StarStrengthenLV = 3}); // for 21 experience
	auto twin = Add(*grown), young = Add({.ID = 7}), other = Add({.ID = 7, .StarStrengthenLV = 3});
	EXPECT_EQ(in(grown), 3);
	EXPECT_EQ(in(young), 0);

	std::vector<AssetsModule::AssetsProp> all;
	std::set<std::shared_ptr<Pet>> pets;
	std::set<std::string> unitIDs;
	for (int i = 0; i < 2; i++) AssetsModule::GetPetGrowUpProp({grown, twin, young, other}, all, pets, unitIDs);
	ASSERT_EQ(all.size(), 1u);
	EXPECT_EQ(all[0].ID, 10074);
	EXPECT_EQ(all[0].count, 6);
}
