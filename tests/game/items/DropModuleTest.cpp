/*
 * Follows what a grant through DropModule does to the place where each type of item is kept: the
 * backpack, the pet house, the artifact bag, the stash, the shop lists or plain sums of money.
 * Most tests give something by number and then read the store directly or through GetPropNum. They
 * cover limits, unknown ids, conversions into other items and repeated grants.
 */
#include "tests/game/items/ItemWorld.h"

#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/GameInfoData.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/instance_event_def.h"
#include "tables/pet_def.h"

using DropModuleTest = ItemWorld;

TEST_F(DropModuleTest, TheBackpackJoinsWhatStacks) {
	Give(1, 5, 3);
	Give(1, 5, 4);
	Give(106, 5, 3);
	Give(102, 11, 2);
	Give(102, 999, 1);
	Give(777, 1, 1); // no such type
	Give(1, 6, -3);
	Give(1, 6, 0);
	// 3 and 4 of 1:5 share an entry, while 106:5 and 102:11 take one for each piece. The unknown
	// id, the unknown type and the amounts -3 and 0 leave no trace.
	EXPECT_EQ(Text(), "1:5x7 106:5x1 106:5x1 106:5x1 102:11x1(100) 102:11x1(100)");
}

TEST_F(DropModuleTest, AFullPetHouseSendsNewPetsToTheWarehouse) {
	OnlyRows species(CSV::pet_def::ms_table, R"([{"id": 7, "hp": 30}])");
	Give(103, 7, 101);
	auto &house = PlayerData::GetPetHouse();
	// The house takes 100, so the last of the 101 pets goes to the warehouse.
	EXPECT_EQ(house.size(), 100u);
	EXPECT_EQ(Warehouse::WarehouseSystem::Instance->GetPetCount(), 1);
	EXPECT_NE(house[0]->UnitID, house[1]->UnitID);
	// The kind is noted once, not once for each pet.
	EXPECT_EQ(PlayerData::Me->explorationSchedule->HadPetList, std::vector<int>{7});
	Give(103, 8, 1); // unknown
	EXPECT_EQ(Warehouse::WarehouseSystem::Instance->GetPetCount(), 1);
}

TEST_F(DropModuleTest, ArtifactsAndHandymenKeepWhatTheyHaveReached) {
	Give(501, 4, 2);
	// A reference to the stored entry: the next grant must raise its number to 2 + 3 and leave the
	// level alone.
	auto &artifact = PlayerData::Me->artifactBag->ArtifactDic["4"];
	artifact->Lv = 9;
	Give(501, 4, 3);
	EXPECT_EQ(artifact->Lv, 9);
	EXPECT_EQ(BackpackModule::GetPropNum(501, 4), 5);

	Give(506, 7, 5);
	Give(506, 7, 5);
	// The first grant of 5 just places the handyman, and the second goes to the stash in full.
	EXPECT_EQ(PlayerData::Me->handyManSystem->PlaceHandyman.size(), 1u);
	EXPECT_EQ(PlayerData::Me->handyManSystem->HandymanStashDic["7"], 5);
}

TEST_F(DropModuleTest, ForeverEquipmentIsGivenByDropAndCountedByKind) {
	OnlyRows drops(CSV::forever_equipment_drop_def::ms_table,
	               R"([{"id": 1, "name_id": 30, "initial_star": 2}, {"id": 2, "name_id": 30}])");
	Give(604, 1, 2);
	Give(604, 1, 3);
	Give(604, 2, 1);
	Give(604, 3, 1);
	// Drops 1 and 2 share the name 30 but not the initial star, so they lie apart. Counting by
	// name joins them to 2 + 3 + 1, and drop 3 has no row and gives nothing.
	EXPECT_EQ(GameInfoData::Me->foreverEquipSystem->ForeverEquipBag.size(), 2u);
	EXPECT_EQ(BackpackModule::GetPropNum(604, 30), 6);
	EXPECT_EQ(BackpackModule::GetPropNum(604, 1), 0);
}

TEST_F(DropModuleTest, MoneyStaysWithinItsBounds) {
	struct {
		// A grant of 1000001 is ignored as a whole, not cut, and so is a negative one. A sum that
		// has reached 2100000000 stays there.
		int have, given, then;
	} cases[] = {{5, 10, 15}, {5, 1000001, 5}, {5, -3, 5}, {2100000000, 7, 2100000000}};
	for (auto &c : cases) {
		hero->Gold = FileSaveData::Me->GProperty.Diamond = hero->TalentPoint = c.have;
		for (int type : {200, 201, 202}) Give(type, 0, c.given);
		EXPECT_EQ(hero->Gold, c.then);
		EXPECT_EQ(FileSaveData::Me->GProperty.Diamond, c.then);
		EXPECT_EQ(hero->TalentPoint, c.then);
	}
	PlayerData::Me->ThisLostLandInfo->ExpendsDic["3"] = 2099999999;
	Give(500, 3, 1000);
	// Here the sum is cut at the limit instead of the grant being refused.
	EXPECT_EQ(BackpackModule::GetPropNum(500, 3), 2100000000);
}

TEST_F(DropModuleTest, AFestivalDoublesItsOwnTokens) {
	IslandAssassin::IslandAssassin::Instance->OpenHolidyAddition = true;
	// Two ids inside the doubled range and their neighbours outside it: 400101 and 400220 count
	// twice, 400100 and 400221 once.
	for (int id : {400100, 400101, 400220, 400221}) Give(505, id, 1);
	EXPECT_EQ(Text(), "505:400100x1 505:400101x2 505:400220x2 505:400221x1");
	// Bought tokens are not doubled, so 2 becomes 3.
	DropModule::AddDropProp(505, 400101, 1, DropPropWay::商品购买);
	EXPECT_EQ(BackpackModule::GetPropNum(505, 400101), 3);
}

TEST_F(DropModuleTest, WordsThatThePlayerHasBecomeFertilizer) {
	Give(1, 10228, 1);
	Give(1, 10228, 2);
	// An activated id counts as owned although the bag holds no such word, so 10224 is converted
	// and 10223 stays.
	SpringFestival::SpringFestivalData::Instance->CoupletActivateIDs = {2};
	Give(1, 10224, 1);
	Give(1, 10223, 1);
	// Of the 14 pieces, 8 stand for 10224, as the settlement below lists them, and 6 for the two
	// further 10228.
	EXPECT_EQ(Text(), "1:10228x1 1:10241x14 1:10223x1");

	// A settlement that lists one names what arrives.
	OnlyRows gifts(CSV::drop_def::ms_table, R"([{"id": 1, "item_type": [1], "item_id": [10224], "min_item_num": [1],
		"max_item_num": [1], "min_rand_pos": [0], "max_rand_pos": [10000]}])");
	OnlyRows event(CSV::instance_event_def::ms_table,
	               R"([{"id": 1, "is_additional_drop": 1, "additional_drop_id": 1}])");
	EXPECT_EQ(Text(SpringFestival::SpringFestivalData::ExtraDrop2(1)), "1:10241x8");
}

TEST_F(DropModuleTest, ListsAreGivenInTheirOrder) {
	OnlyRows task(
	    CSV::drop_def::ms_table,
	    R"([{"id": 1, "item_type": [1, 1], "item_id": [8, 9], "min_item_num": [3, 5], "max_item_num": [0, 0]}])");
	auto *row = CSV::drop_def::Get(1);
	// Amounts are cut, not rounded: 3 and 5 at half give 1 and 2.
	DropModule::AddDropProp(row->item_type(), row->item_id(), row->min_item_num(), 0.5f, true, DropPropWay::其他);
	EXPECT_EQ(Text(), "1:8x1 1:9x2");
	// Factor 2 adds 2 and 4 to the 1 and 2 that are there.
	DropModule::AddDropProp(Bag(), true, 2); // what is given may be what lies there
	EXPECT_EQ(Text(), "1:8x3 1:9x6");
	// Taking 5 of 6 leaves 1, and taking 9 of 3 removes the entry. The damaged text is passed
	// over.
	DropModule::DeleteDropProp({DropModule::DropText(1, 9, 5), "damaged", DropModule::DropText(1, 8, 9)});
	EXPECT_EQ(Text(), "1:9x1");
}

TEST_F(DropModuleTest, SkinsBoughtAnotherWayBelongToThisGame) {
	using Texts = std::vector<std::string>;
	// The second round must add nothing, since each list holds an id once.
	for (int i = 0; i < 2; i++)
		DropModule::OtherWayBuyDrop(Texts{DropModule::DropText(403, 5, 1), DropModule::DropText(404, 7, 1),
		                                  DropModule::DropText(405, 8, 1), DropModule::DropText(406, 6, 1), "damaged"});
	const auto &owned = *PlayerData::Me->ThisFileShopInfo;
	EXPECT_EQ(owned.SkinList, std::vector<int>{5});
	EXPECT_EQ(owned.HeadframeList, std::vector<int>{7});
	EXPECT_EQ(owned.HomeSkinList, std::vector<int>{8});
	EXPECT_EQ(owned.HomeDecorateList, std::vector<int>{6});
	EXPECT_EQ(BackpackModule::GetPropNum(403, 5), 0);
}
