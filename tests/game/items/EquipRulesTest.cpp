/*
 * Puts equipment on and off through PropModule and reads the result from the hero's slots, the bag
 * and the outer backpack. The tests change the clock, the map, the talents or the player's rights
 * step by step and ask the same question again, so an expectation depends on the changes made
 * before it in its test.
 */
#include "tests/game/items/ItemWorld.h"

#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/units/hero/WornTime.h"
#include "tables/equipment_strengthen_def.h"

using EquipRulesTest = ItemWorld;

TEST_F(EquipRulesTest, PiecesChangePlacesAndRememberHowLongTheyWereWorn) {
	PropInfo &hand = HeroInfo::EquipArray()[0];
	auto use = [&](int id, OperationPlace place = OperationPlace::Normal) {
		return PropModule::UseEquip({.ID = id, .Type = 102, .Num = 1, .Durable = 9}, place);
	};
	world->TheWorldTimeLong = 1000;
	EXPECT_TRUE(use(11));
	// The axe is worn from 1000 to 31000, so it returns to the bag with 30000 as its worn time,
	// while the next piece starts at 31000.
	world->TheWorldTimeLong = 31000;
	EXPECT_TRUE(use(12));
	EXPECT_EQ(hand.ID, 12);
	EXPECT_EQ(hand.WearStartTime, 31000);
	ASSERT_EQ(Text(), "102:11x1(9)");
	EXPECT_EQ(Bag()[0]->WearTotalTime, 30000);

	// The place given with the new piece decides where the old one goes: 12 was put on with Normal
	// and still lands in the outer backpack.
	EXPECT_TRUE(use(13, OperationPlace::NewMap));
	auto &outside = OutMapSystem::Instance->outBackpack.propList;
	EXPECT_EQ(Text(outside), "102:12x1(9)");
	PropModule::UnloadEquip(0, OperationPlace::NewMap);
	EXPECT_EQ(Text(outside), "102:12x1(9) 102:13x1(9)");
	for (int place : {-1, 0, 7}) PropModule::UnloadEquip(place, OperationPlace::Normal); // nothing there
	EXPECT_EQ(Text(), "102:11x1(9)");
	EXPECT_FALSE(use(999));
}

TEST_F(EquipRulesTest, ATorchDoesNotBurnWhileTheHeroIsElsewhere) {
	constexpr int Hour = 3600, Woods = 100001;
	OnlyRows torch(CSV::equipment_def::ms_table, R"([{"id": 20014, "equip_type": 2, "abrasion": 60}])");
	world->TheWorldTimeLong = 1000;
	Hero::IntoMap(Woods);
	PropModule::UseEquip({.ID = WornTime::Torch, .Type = 102, .Num = 1, .Durable = 60}, OperationPlace::NewMap);
	// Three visits of 7 hours make 21 worn hours and the torch still burns; 4 more make 25 and it
	// is gone. The 90 hours on map 100 do not count.
	for (int visit = 0; visit < 3; visit++) {
		world->TheWorldTimeLong += 7 * Hour;
		EXPECT_TRUE(Hero::FindEquipByID(WornTime::Torch)) << visit;
		Hero::IntoMap(100);
		EXPECT_FALSE(Hero::FindEquipByID(WornTime::Torch)) << visit;
		world->TheWorldTimeLong += 30 * Hour;
		Hero::IntoMap(Woods);
	}
	world->TheWorldTimeLong += 4 * Hour;
	EXPECT_FALSE(Hero::FindEquipByID(WornTime::Torch));
}

TEST_F(EquipRulesTest, WhoTakesOffWhatWarmedHimIsColdAgainAtOnce) {
	OnlyRows coats(CSV::equipment_def::ms_table, R"([{"id": 31, "equip_type": 3, "temp_resis": 40, "abrasion": 60}])");
	OnlyRows buffs(CSV::role_attribute_buff::ms_table, R"([{"id": 17, "atrri_iden_temp_max": -1}])");
	world->Temperature_Out = world->Temperature_Home = "-20";
	int &cold = hero->lifeAttribState.DownTempState;
	Hero::GetTemState();
	EXPECT_EQ(cold, 17);
	// GetTemState is not called again here, so changing clothes has to renew the state by itself:
	// -20 and the coat's 40 make 20, above the limit of -1.
	PropModule::UseEquip({.ID = 31, .Type = 102, .Num = 1, .Durable = 9}, OperationPlace::Normal);
	EXPECT_EQ(cold, 0);
	// Slots count from 0 and types from 1, so a piece of type 3 lies in slot 2.
	PropModule::UnloadEquip(2, OperationPlace::Normal);
	EXPECT_EQ(cold, 17);
}

TEST_F(EquipRulesTest, TalentsMakeNewPiecesLastLonger) {
	auto &talents = PlayerData::Me->ThisFileShopInfo->TalentList;
	EXPECT_EQ(PropModule::GetEquipAbrasion(11), 100);
	talents = {103};
	EXPECT_EQ(PropModule::GetEquipAbrasion(11), 120);
	EXPECT_EQ(PropModule::GetEquipAbrasion(61), 100);
	talents = {102};
	EXPECT_EQ(PropModule::GetEquipAbrasion(61), 120);
	EXPECT_EQ(PropModule::CreatProp(102, 61, 1)->Durable, 120);
	EXPECT_EQ(PropModule::CreatProp(102, 999, 1), nullptr);

	RemakeMap::MapManager::SwichMapType(RemakeMap::MapType::主线重做, 1);
	// After the switch the rows above no longer answer: the type is 0, the name empty, and an
	// unknown id gives a piece with durability 0 instead of null.
	EXPECT_EQ(PropModule::GetEquipType(11), 0);
	EXPECT_EQ(PropModule::CreatProp(102, 999, 1)->Durable, 0);
	EXPECT_EQ(PropModule::GetPropName(102, 11), "");
}

TEST_F(EquipRulesTest, AttributesGrowByRightsAndTheSmithy) {
	OnlyRows swords(CSV::equipment_def::ms_table, R"([
		{"id": 1, "equip_type": 1, "harm": 20, "fire": 1, "strengthen_id": 3, "change_attribute_id_pay6": [4, 4],
			"change_attribute_value_pay6": [5, 7], "change_attribute_id_pay11": [4], "change_attribute_value_pay11": [0.5]}])");
	OnlyRows smithy(CSV::equipment_strengthen_def::ms_table, R"([
		{"id": 3, "tabs_type": 2, "strengthen_attribute_id": [9, 4], "strengthen_attribute_base_value1": [9, 1],
			"strengthen_attribute_base_value2": [9, 2], "strengthen_attribute_base_value3": [9, 3],
			"strengthen_attribute_grade_value1": [9, 10], "strengthen_attribute_grade_value2": [9, 0],
			"strengthen_attribute_grade_value3": [9, 1]}])");
	FunctionAccess &rights = FileSaveData::Me->GProperty.functionAccess;
	StrengthenAttrib &reached = *StrengthenMoudle::GetStrengthenAttrib(1, 3);
	auto harm = [] { return PropModule::GetEquipAttrib(1, 4); };
	EXPECT_EQ(harm(), 20);
	reached.StrengthenLv = 2;
	// The level enters as a square: 1 * 2 * 2 + 2 * 2 + 3 = 11 on top of the 20.
	EXPECT_EQ(harm(), 31); // 4 + 4 + 3
	reached.AdvancedLv = 1;
	// The grade follows the same formula with its own values: 10 * 1 * 1 + 0 * 1 + 1 = 11 more.
	EXPECT_EQ(harm(), 42);
	rights.AddEquipType_2_Damage = "0.5";
	// The half is taken of the 22 that the smithy added, not of the sword's own 20: 42 + 11.
	EXPECT_EQ(harm(), 53);
	rights.SeniorBlacksmith = true;
	// Attribute 4 is listed twice, with 5 and 7, and the first entry counts: 53 + 5.
	EXPECT_EQ(harm(), 58);
	rights.MasterCraftsman = true;
	// This right multiplies the whole sum, so it has to come last: 58 * 1.5 = 87.
	EXPECT_EQ(harm(), 87);
	EXPECT_EQ(PropModule::GetEquipAttrib2(1, 4), 87);
	EXPECT_EQ(PropModule::GetEquipAttrib(1, 5), 1);
	EXPECT_EQ(PropModule::GetEquipAttrib(999, 4), 0);
}
