/*
 * Drives the one shared warehouse through storing, saving, loading, taking out and the clean-up on
 * entering a game. Its contents are compared as short texts such as "102:11x2(40)", which give
 * type, ID, count and durability. Tests put props or pets in, often write the store to Json and
 * read it back into an emptied one, and then check what comes out. Entries of tmp_PropInfoList and
 * petList are the handles for taking things out, so tests fetch them after a load, not before it.
 */
#include "tests/game/items/ItemWorld.h"

#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "game/units/PetData.h"
#include "game/units/hero/WornTime.h"
#include "tables/pet_def.h"

namespace {

class WarehouseTest : public ItemWorld {
protected:
	// Pet 7 has each value that a returning pet is filled from, 8 has just hp, and 12001 is of a
	// kind that the clean-up removes.
	OnlyRows species{CSV::pet_def::ms_table, R"([
		{"id": 7, "hp": 300, "food_load": 50, "star_level": 2}, {"id": 8, "hp": 100}, {"id": 12001}])"};

	static Warehouse::WarehouseSystem &Store() { return *Warehouse::WarehouseSystem::Instance.operator->(); }

	static PropInfo Axe(int durable) { return {.ID = 11, .Type = 102, .Num = 1, .Durable = durable}; }
	static std::shared_ptr<Pet> MakePet(int id, std::string unitID, int awaken = 0) {
		auto pet = std::make_shared<Pet>();
		pet->ID = id;
		pet->UnitID = std::move(unitID);
		pet->awakenLv = awaken;
		return pet;
	}
	static std::string Pets(const Records<Pet> &pets) {
		std::string text;
		for (auto &pet : pets) text += pet->UnitID + " ";
		return text;
	}
	/// All that a save keeps of it.
	void SaveAndLoad() {
		// The text is taken before the store is emptied in place. Without the emptying, fields
		// that a save leaves out would survive, and the tests would pass on them.
		Json saved = Json::Parse(SavedText(Store())).value();
		Store() = {};
		ReadSaved(Store(), saved);
	}
};

} // namespace

TEST_F(WarehouseTest, EquipmentIsKeptByItsWear) {
	// The piece with durability 0 is not taken in, and the two of 40 share one entry, which gives
	// x1(55) and x2(40).
	for (int durable : {55, 40, 0, 40}) Store().PutInWarehouse(Axe(durable), 1);
	// The second argument is the number stored, not Num: 4 go in, not 9. The next two calls add
	// nothing, one for its number of 0 and the other for its ID of 0.
	Store().PutInWarehouse({.ID = 3, .Type = 1, .Num = 9}, 4);
	Store().PutInWarehouse({.ID = 3, .Type = 1, .Num = 9}, 0);
	Store().PutInWarehouse({.ID = 0, .Type = 1, .Num = 9}, 1);
	EXPECT_EQ(Stored(), "102:11x1(55) 102:11x2(40) 1:3x4(0) ");
	EXPECT_EQ(Store().GetEquipCount(), 3);

	// Reading back changes the order: type 1 now precedes 102, and 40 precedes 55, so index 1
	// below is the pair of axes with 40.
	SaveAndLoad();
	EXPECT_EQ(Stored(), "1:3x4(0) 102:11x2(40) 102:11x1(55) ");
	auto axes = Store().tmp_PropInfoList[1];
	// Asking for 5 of an entry of 2 gives the 2 there are. The same handle then gives an empty
	// list, not pieces of another entry.
	EXPECT_EQ(Text(Store().RemoveWarehouse(axes, 5)), "102:11x1(40) 102:11x1(40)"); // each for itself
	EXPECT_TRUE(Store().RemoveWarehouse(axes, 1).empty());
	EXPECT_EQ(Text(Store().RemoveWarehouse(Store().tmp_PropInfoList[0], 3)), "1:3x3");
	EXPECT_EQ(Stored(), "1:3x1(0) 102:11x1(55) ");
}

TEST_F(WarehouseTest, ATorchComesOutAsFarBurntAsItWentIn) {
	constexpr int Torch = WornTime::Torch;
	// Both torches have the same durability, so burnt time alone tells them apart. The one burnt
	// for 40000 comes out first, and index 0 must then hold the fresh one.
	for (int burnt : {40000, 0})
		Store().PutInWarehouse({.ID = Torch, .Type = 102, .Durable = 60, .WearTotalTime = burnt}, 1);
	SaveAndLoad();
	for (int burnt : {40000, 0}) {
		auto torches = Store().RemoveWarehouse(Store().tmp_PropInfoList[0], 1);
		ASSERT_EQ(torches.size(), 1u);
		EXPECT_EQ(torches[0]->WearTotalTime, burnt);
	}
}

TEST_F(WarehouseTest, ExchangesUseUpTheMostWornPieces) {
	Store().PutInWarehouse(Axe(80), 5);
	Store().PutInWarehouse(Axe(10), 1);
	auto worn = Store().tmp_PropInfoList[1];
	// Takes the piece at 10 first and then 3 of the 5 at 80, which leaves 2.
	EXPECT_TRUE(Store().DeleteProp(102, 11, 4));
	EXPECT_EQ(Stored(), "102:11x2(80) ");
	EXPECT_TRUE(Store().RemoveWarehouse(worn, 1).empty()); // nothing is left of it to take out
	// Asking for 3 when 2 remain returns false, but the 2 are used up all the same.
	EXPECT_FALSE(Store().DeleteProp(102, 11, 3));
	EXPECT_EQ(Stored(), "");
}

TEST_F(WarehouseTest, PagesAndFilters) {
	// Odd IDs get type 1 and even ones type 2, 125 of each. Three pages with 50 on the last mean
	// 100 to a page; the numbers 0 and 99 are brought to the nearest page.
	for (int i = 1; i <= 250; i++) Store().PutInWarehouse({.ID = i, .Type = i % 2 ? 1 : 2}, 1);
	EXPECT_EQ(Store().GetPropPageCount(), 3);
	EXPECT_EQ(Store().GetPropByPage(0), Store().GetPropByPage(1));
	EXPECT_EQ(Store().GetPropByPage(99).size(), 50u);
	Warehouse::WarehouseSystem::PropFilter filter;
	// -1 lets in a whole type, while other values name IDs: 125 of type 1 and, of type 2, just ID
	// 4, since 5 was stored as type 1. That makes 126.
	filter[1] = {-1};
	filter[2] = {4, 5};
	Store().SetPropCondition(filter);
	EXPECT_EQ(Store().tmp_PropInfoList.size(), 126u);
	Store().OpenWarehouse(1);
	EXPECT_EQ(Store().tmp_PropInfoList.size(), 250u);
}

TEST_F(WarehouseTest, PetsComeBackHealthyAndFed) {
	auto won = MakePet(7, "7_1", 3), older = MakePet(7, "7_2");
	won->StarGrowVauleString = "1.5";
	won->StarStrengthenLV = 4;
	(*won->ProjectionDataDic)["1"] = "0_0";
	older->Hp = 12;
	older->FeedTimes = 6;
	(*older->ProjectionHpDataDic)["51"] = "0.2"; // hurt on an outing
	EXPECT_TRUE(Store().PutInWarehouse(won, true));
	EXPECT_TRUE(Store().PutInWarehouse(older, false));
	// A UnitID that is already stored and an ID of 0 are both refused with false.
	EXPECT_FALSE(Store().PutInWarehouse(MakePet(7, "7_2"), false));
	EXPECT_FALSE(Store().PutInWarehouse(MakePet(0, "x"), true));
	EXPECT_TRUE(won->ProjectionDataDic->empty());
	EXPECT_TRUE(older->ProjectionHpDataDic->empty());
	EXPECT_TRUE(Store().HasAwakenPet(7, 3));
	EXPECT_FALSE(Store().HasAwakenPet(7, 4));

	// A new one is saved by what it cannot do without.
	EXPECT_FALSE(Json::Parse(SavedText(Store())).value()["petList"][0].Has("FeedTimes"));
	SaveAndLoad();
	EXPECT_EQ(Pets(Store().petList), "7_1 7_2 ");
	EXPECT_EQ(Store().petList[1]->FeedTimes, 6);
	// Duplicates must be recognised from the loaded list too, not just among pets put in since the
	// start.
	EXPECT_FALSE(Store().PutInWarehouse(MakePet(7, "7_2"), false));

	auto pet = Store().RemoveWarehouse(Store().petList[0]);
	EXPECT_EQ(pet->StarGrowVauleString, "1.5");
	// Health, food and stars come from the row of pet 7, and StarStrengthenTimes is worked out
	// from the level of 4 set above.
	EXPECT_EQ(pet->MaxHp, 300);
	EXPECT_EQ(pet->Hp, 300);
	EXPECT_EQ(pet->FoodValue, 50);
	EXPECT_EQ(pet->StarLv, 2);
	EXPECT_EQ(pet->StarStrengthenTimes, PetData::GetZeroLvStrengthenToTargetLvNeedTimes(4));
	EXPECT_TRUE(pet->outWarehouse);
	EXPECT_EQ(Store().RemoveWarehouse(pet), nullptr);
}

TEST_F(WarehouseTest, APetThatFindsTheHouseFullKeepsWhatWasPutIntoIt) {
	auto evolved = MakePet(7, "7_1"); // it comes as a new one does
	evolved->IsLock = true;
	// Row 7 says 2 stars, so a 4 after the load shows that the pet's own level is saved and not
	// overwritten from the table.
	evolved->StarLv = 4;
	evolved->DisabledSkillIDs = {30};
	evolved->UseStrengthenPropDic["11"] = 10;
	Store().PutInWarehouse(evolved, true);
	SaveAndLoad();
	auto pet = Store().RemoveWarehouse(Store().petList[0]);
	EXPECT_TRUE(pet->IsLock);
	EXPECT_EQ(pet->StarLv, 4);
	EXPECT_EQ(pet->DisabledSkillIDs, std::vector{30});
	EXPECT_EQ(pet->UseStrengthenPropDic["11"], 10);
}

TEST_F(WarehouseTest, ANewPetHasItsStarsAlsoAfterARestart) {
	Store().PutInWarehouse(MakePet(7, "7_1"), true);
	SaveAndLoad();
	Store().Init();
	Store().SetPetCondition({});
	EXPECT_EQ(Store().GetPetByPage(1)[0]->StarLv, 2);
}

TEST_F(WarehouseTest, EnteringAGameMovesWhatIsTooMuch) {
	// Durabilities run from 12 down to 1. Ten usable pieces of a kind stay and the best leave, so
	// 11 and 12 move. The ten of 102:12 are just within the limit, and with the 11 broken ones the
	// bag ends at 10 + 10 + 11 = 31.
	for (int durable = 1; durable <= 12; durable++) Put(102, 11, 1, 13 - durable);
	for (int i = 0; i < 10; i++) Put(102, 12, 1, 5);
	for (int i = 0; i < 11; i++) Put(102, 13); // broken ones stay
	auto &house = PlayerData::GetPetHouse();
	for (int i = 0; i < 102; i++) house.push_back(MakePet(8, Format("8_{0}", i), 1));
	house[5]->awakenLv = 0;
	(*house[5]->ProjectionDataDic)["3"] = "0"; // defends the home, and so stays
	// 102 pets are two more than the 100 that stay. Those not awakened go first, and as 8_5 is
	// exempt, 8_20 and 8_40 leave.
	house[20]->awakenLv = house[40]->awakenLv = 0;
	Store().PutInWarehouse(MakePet(7, "8_20"), true);  // another pet, by the same unit id
	Store().PutInWarehouse(MakePet(8, "8_40"), true);  // the same pet
	Store().PutInWarehouse(MakePet(12001, "z"), true); // exists on exploration maps only
	Store().Init();

	EXPECT_EQ(Stored(), "102:11x1(11) 102:11x1(12) ");
	EXPECT_EQ(Bag().size(), 31u);
	EXPECT_TRUE(Store().equipPutInWarehouseHint);
	EXPECT_EQ(house.size(), 100u);
	EXPECT_EQ(house[0]->UnitID, "8_5");
	// Three were stored. 12001 is dropped, 8_40 is there already and not added twice, and 8_20
	// comes in under a new UnitID because pet 7 holds that one: 3 - 1 + 1 = 3.
	ASSERT_EQ(Store().petList.size(), 3u);
	EXPECT_EQ(Store().petList[2]->ID, 8);
	EXPECT_TRUE(Store().petList[2]->UnitID.starts_with("8_"));
	EXPECT_NE(Store().petList[2]->UnitID, "8_20");
	EXPECT_EQ(Store().petPutInWarehouseRecordList.size(), 2u);

	// And that is all: the next time nothing moves.
	Store().Init();
	EXPECT_EQ(Store().petList.size(), 3u);
	EXPECT_EQ(Bag().size(), 31u);
}

TEST_F(WarehouseTest, ANewPetHasAUnitIDOfItsOwn) {
	auto &house = PlayerData::GetPetHouse();
	Random::Seed(3);
	auto first = MakePet(8, ""), second = MakePet(8, "");
	PetData::SetPetUnitID(house, *first);
	Store().PutInWarehouse(first, true);
	// The same seed repeats the first draw. The first pet is in the warehouse and not in the
	// house, so the ids differ only if the warehouse is searched as well.
	Random::Seed(3);
	PetData::SetPetUnitID(house, *second);
	EXPECT_NE(second->UnitID, "");
	EXPECT_NE(second->UnitID, first->UnitID);
}

TEST_F(WarehouseTest, TheNextGameBeginsWithAnEmptyOne) {
	Store().PutInWarehouse(Axe(5), 1);
	PlayerData::Clear();
	EXPECT_EQ(Stored(), "");
}
