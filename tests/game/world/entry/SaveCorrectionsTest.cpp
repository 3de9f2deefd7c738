/*
 * Checks the repairs that are made to a loaded save: stacks, gold left in expedition packs, bells
 * of a wrong type, worn-out values of equipment and places of pets. Each test builds a damaged
 * state and compares the result after SaveCorrections has run. Repairs that move things are run
 * twice, because a save is loaded again and again and a second run must not add anything. Text()
 * shows the bag in order, with the durability of equipment in brackets.
 */
#include "game/world/entry/SaveCorrections.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/units/Pet.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tests/game/items/ItemWorld.h"

namespace {

class SaveCorrectionsTest : public ItemWorld {};

// Stacks are joined where type and id agree and the type may be stacked: 3 + 1500000 + 4 become
// 1500007. The two items of type 1 stay apart. The joined stack keeps the place of its first part,
// and 10001 is joined although 10101 lies between.
TEST_F(SaveCorrectionsTest, StacksAreJoinedAndNothingGetsLost) {
	ChangedRows type(CSV::item_type_def::ms_table, R"([{"id": 7, "is_stack": 1}, {"id": 507, "is_stack": 1}])");
	for (int num : {3, 1500000, 4}) Put(7, 1, num); // one is larger than any single grant may be
	Put(7, 2, 9);
	Put(1, 1, 2);
	Put(1, 1, 2);
	for (int id : {10001, 10101, 10001}) Put(507, id, 1);
	SaveCorrections::MergeProp();
	EXPECT_EQ(Text(), "7:1x1500007 7:2x9 1:1x2 1:1x2 507:10001x2 507:10101x1");
}

TEST_F(SaveCorrectionsTest, GoldInThePacksOfExpeditionsGoesHomeOnce) {
	OutMapSystem &visits = *OutMapSystem::Instance;
	// The second item is no gold and has to stay in the pack.
	auto put = [](OutBackpack &pack, int gold) {
		pack.propList = {std::make_shared<PropInfo>(PropInfo{.Type = PropType::Gold, .Num = gold}),
		                 std::make_shared<PropInfo>(PropInfo{.ID = 1, .Type = 1, .Num = 1})};
	};
	put(visits.outBackpack, 6);
	for (auto *maps : {&visits.OutMapDic, &visits.OutMapDic_Backup}) { // a visit is kept in both
		(*maps)["100001"] = std::make_shared<OutMapData>();
		put((*maps)["100001"]->outBackpack, 100);
	}
	visits.OutMapDic["100001"]->IsSaveData = true;
	int gold = BackpackModule::GetPropNum(PropType::Gold, 0);
	for (int times = 0; times < 2; times++) SaveCorrections::BringGoldHome();
	// The visit's 100 lie in both dictionaries but count once, so 6 + 100 come home and not 206.
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Gold, 0), gold + 106);
	// The copy must lose its gold as well, otherwise it could be brought home from there later.
	EXPECT_EQ(visits.OutMapDic_Backup["100001"]->outBackpack.propList.size(), 1u);
}

// Bells saved as type 1 become type 509 under the same id. The 3 from the bag and the 2 from the
// warehouse end as one stack of 5 in the bag.
TEST_F(SaveCorrectionsTest, GrowingBellsOfTheLostLandAreGoodForSomething) {
	ChangedRows types(CSV::item_type_def::ms_table, R"([{"id": 1, "is_stack": 1}, {"id": 509, "is_stack": 1}])");
	constexpr int Bell = 10075;
	Put(1, Bell, 3);
	Warehouse::WarehouseSystem::Instance->PutInWarehouse(PropInfo{.ID = Bell, .Type = 1, .Num = 2}, 2);
	for (int times = 0; times < 2; times++) SaveCorrections::MendGrowingBells();
	EXPECT_EQ(Text(), "509:10075x5");
	EXPECT_EQ(Warehouse::WarehouseSystem::Instance->GetPropNum(1, Bell), 0);
}

// Durability is cut to that of a new piece and never raised: 5000 falls to 100 and 70 to 50, while
// 20 stays. A piece without a row has no known limit and keeps its 300. The table of bonds is
// emptied so that no bonus lifts the limits.
TEST_F(SaveCorrectionsTest, EquipmentLastsNoLongerThanNew) {
	OnlyRows bonds(CSV::forever_equipment_fetters_def::ms_table, "[]");
	Wear(0, 11, 5000);
	Put(102, 12, 1, 70);
	Put(102, 13, 1, 20);
	Put(102, 4711, 1, 300); // of another world
	SaveCorrections::SetEquipAbrasion();
	EXPECT_EQ(HeroInfo::EquipArray()[0].Durable, 100);
	EXPECT_EQ(Text(), "102:12x1(50) 102:13x1(20) 102:4711x1(300)");
}

// The bond adds 10 percent to the limit although nothing is worn here: 110 is allowed for a piece
// of 100, and 5000 is cut to 55 for a piece of 50. Without that, taking off a set would cost
// durability already gained.
TEST_F(SaveCorrectionsTest, EquipmentKeepsWhatABondGaveItAlsoWhileThatIsNotWorn) {
	OnlyRows bonds(CSV::forever_equipment_fetters_def::ms_table,
	               R"([{"id": 1, "fetters_equips_elements": [5], "fetters_elements_num": [6], "fetters_effect_type": 5,
		"fetters_effect_para3": 10, "is_percent": 1}])");
	Put(102, 11, 1, 110);
	Put(102, 12, 1, 5000);
	SaveCorrections::SetEquipAbrasion();
	EXPECT_EQ(Text(), "102:11x1(110) 102:12x1(55)");
}

TEST_F(SaveCorrectionsTest, PetsStayInLineUpsThatExist) {
	auto pet = PlayerData::GetPetHouse().emplace_back(std::make_shared<Pet>());
	// Both dictionaries get the same keys, since place and health of a pet must be removed
	// together. Of these, 4, 199 and the key that is no number name no line-up.
	for (auto *key : {"1", "3", "4", "61", "199", "203", "old"})
		(*pet->ProjectionDataDic)[key] = (*pet->ProjectionHpDataDic)[key] = "1";
	SaveCorrections::CheckPetProjectionType();
	std::string left;
	for (auto &[key, place] : *pet->ProjectionDataDic) left += key + " ";
	EXPECT_EQ(left, "1 3 61 203 ");
	EXPECT_EQ(pet->ProjectionHpDataDic->size(), 4u);
}

} // namespace
