#include "tests/game/items/ItemWorld.h"

#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/save/GameInfoData.h"
#include "game/shop/salvage/Salvage.h"

using BackpackTest = ItemWorld;

TEST_F(BackpackTest, TakesFromSeveralEntriesInTheirOrder) {
	struct {
		int taken;
		const char *left;
	} cases[] = {{0, "1:5x3 1:6x1 1:5x4"}, {2, "1:5x1 1:6x1 1:5x4"}, {5, "1:6x1 1:5x2"}, {7, "1:6x1"}, {10, "1:6x1"},
	             {-5, "1:5x3 1:6x1 1:5x4"}};
	for (auto &c : cases) {
		Bag().clear();
		Put(1, 5, 3);
		Put(1, 6);
		Put(1, 5, 4);
		BackpackModule::DeleteProp(1, 5, c.taken);
		EXPECT_EQ(Text(), c.left) << c.taken;
	}
}

TEST_F(BackpackTest, EntriesThatAreGoneAreNotTouched) {
	auto gone = Put(1, 5, 3);
	Put(1, 6, 2);
	EXPECT_EQ(BackpackModule::DeleteProp(gone, 2), 2);
	EXPECT_EQ(BackpackModule::DeleteProp(gone, 9), 1);
	for (int index : {-1, 1, 99}) BackpackModule::DeletePropByIndex(index, 1);
	EXPECT_EQ(BackpackModule::DeleteProp(gone, 1), 0);
	EXPECT_EQ(BackpackModule::SellProp(gone, 1), 0);
	EXPECT_EQ(BackpackModule::StoreProp(gone, 1), 0);
	EXPECT_EQ(Text(), "1:6x2");
	BackpackModule::DeletePropByIndex(0, 2);
	EXPECT_EQ(Text(), "");
}

TEST_F(BackpackTest, SalesPayForWhatWasTaken) {
	ChangedRows type(CSV::item_type_def::ms_table, R"([{"id": 1, "is_sell": 1}])");
	OnlyRows goods(CSV::item_auxiliary_def::ms_table,
	               R"([{"id": 5, "sell_value": 3}, {"id": 6, "sell_value": 2000000}, {"id": 7}])");
	EXPECT_EQ(BackpackModule::SellProp(Put(1, 7, 1), 1), 0);
	EXPECT_EQ(Text(), "1:7x1") << "what is worth nothing stays";
	Bag().clear();
	EXPECT_EQ(BackpackModule::SellProp(Put(1, 5, 10), 4), 12);
	EXPECT_EQ(BackpackModule::SellProp(Bag()[0], 99), 18);
	EXPECT_EQ(hero->Gold, 30);
	EXPECT_EQ(BackpackModule::SellProp(Put(1, 6, 2000000), 2000000), 2098000000);
	EXPECT_EQ(hero->Gold, 2098000030);
	EXPECT_EQ(Text(), "1:6x1998951") << "what his purse has no room for stays";
}

TEST_F(BackpackTest, StacksGrowWithinTheirBounds) {
	struct {
		int type, held, given, then;
	} cases[] = {
	    {1, 3, 4, 7}, {1, 3, 1000001, 3}, {1, 2099999999, 5, 2100000000}, {508, 490, 20, 500}, {508, 0, 700, 500}};
	for (auto &c : cases) {
		Bag().clear();
		if (c.held) Put(c.type, 5, c.held);
		BackpackModule::PutInBackpack(std::make_shared<PropInfo>(PropInfo{.ID = 5, .Type = c.type, .Num = c.given}));
		EXPECT_EQ(BackpackModule::GetPropNum(c.type, 5), c.then) << c.given;
		EXPECT_EQ(Bag().size(), 1u);
	}
}

TEST_F(BackpackTest, EquipmentBeyondTheBagsRoomGoesToTheWarehouse) {
	for (int i = 0; i < 10; i++) Put(102, 11, 1, 50);
	Give(102, 12, 1);
	EXPECT_EQ(Stored(), "");
	Give(102, 11, 1);
	EXPECT_EQ(Stored(), "102:11x1(100) ");
	while (Bag().size() < 299) Put(102, 1000 + int(Bag().size()), 1, 50);
	Give(102, 12, 1);
	EXPECT_EQ(Bag().size(), 300u);
	Give(102, 13, 1);
	EXPECT_EQ(Stored(), "102:11x1(100) 102:13x1(45) ");

	// The warehouse takes no broken equipment. It must not be lost.
	BackpackModule::PutInBackpack(std::make_shared<PropInfo>(PropInfo{.ID = 11, .Type = 102, .Num = 1}));
	EXPECT_EQ(Bag().size(), 301u);
	EXPECT_EQ(BackpackModule::StoreProp(Bag().back(), 1), 0);
	EXPECT_EQ(Bag().size(), 301u);
}

TEST_F(BackpackTest, TheMostWornPiecesGoFirst) {
	for (int durable : {40, 10, 25}) Put(102, 11, 1, durable);
	Put(102, 12, 1, 5);
	BackpackModule::DeleteProp(102, 11, 2);
	EXPECT_EQ(Text(), "102:11x1(40) 102:12x1(5)");
}

TEST_F(BackpackTest, TheBestSpareIsPutOn) {
	Put(102, 14, 1, 45); // no axe
	Put(102, 12, 1, 50);
	Put(102, 13, 1, 30);
	Put(102, 13, 1, 45);
	Put(102, 13, 1, 45);
	PropInfo &hand = HeroInfo::EquipArray()[0];
	world->TheWorldTimeLong = 5000;
	BackpackModule::AutomaticEquip(11, OperationPlace::Normal);
	EXPECT_EQ(hand.ID, 13);
	EXPECT_EQ(hand.Durable, 45);
	EXPECT_EQ(hand.WearStartTime, 5000);
	EXPECT_EQ(Text(), "102:14x1(45) 102:12x1(50) 102:13x1(30) 102:13x1(45)");

	// What was worn comes back into the bag.
	EXPECT_TRUE(BackpackModule::AutomaticEquipByType(1));
	EXPECT_EQ(hand.ID, 14);
	EXPECT_EQ(Text(), "102:12x1(50) 102:13x1(30) 102:13x1(45) 102:13x1(45)");
	EXPECT_TRUE(BackpackModule::AutomaticEquipByID(13));
	EXPECT_EQ(Text(), "102:12x1(50) 102:13x1(30) 102:13x1(45) 102:14x1(45)");
	EXPECT_FALSE(BackpackModule::AutomaticEquipByType(5));
	EXPECT_FALSE(BackpackModule::AutomaticEquipByID(61));

	// On an exploration map the hero has another bag.
	hero->MoveState.MapID = 100001;
	EXPECT_FALSE(BackpackModule::AutomaticEquipByType(1));
	auto &outside = OutMapSystem::Instance->outBackpack.propList;
	outside.push_back(std::make_shared<PropInfo>(PropInfo{.ID = 61, .Type = 102, .Num = 1, .Durable = 7}));
	BackpackModule::AutomaticEquip(61, OperationPlace::NewMap);
	EXPECT_EQ(HeroInfo::EquipArray()[5].ID, 61);
	EXPECT_TRUE(outside.empty());
}

TEST_F(BackpackTest, PointsAreKeptByTheirIds) {
	GameInfoData::Me->salvage->residualIntegralDic["42"] = 5;
	PlayerData::Me->ThisLostLandInfo->ExpendsDic["601"] = 7;
	PlayerData::Me->ThisLostLandInfo->ExpendsDic["3"] = 1;
	EXPECT_EQ(BackpackModule::GetPropNum(500, 542), 5);
	EXPECT_EQ(BackpackModule::GetPropNum(500, 601), 7);
	EXPECT_EQ(BackpackModule::GetPropNum(500), 8);
	BackpackModule::DeleteProp(500, 542, 9);
	BackpackModule::DeleteProp(500, 601, 7);
	BackpackModule::DeleteProp(500, 3, 2);
	EXPECT_EQ(GameInfoData::Me->salvage->residualIntegralDic["42"], 0);
	EXPECT_EQ(PlayerData::Me->ThisLostLandInfo->ExpendsDic.size(), 1u);
}
