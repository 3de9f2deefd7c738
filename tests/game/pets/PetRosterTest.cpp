/*
 * Checks the bookkeeping of the pet list beneath the screens: making and copying pets, counting
 * them, choosing whom to use up, mending a damaged list, and moving pets of older saves into the
 * house. The tests use the small species table of PetWorld and mostly compare the whole house as
 * text, each pet written as species and level, or his places as line-up and position. Several of
 * the mending steps build on one another, so their order within a test matters.
 */
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/GameInfoData.h"
#include "tables/pet_add_attribute.h"
#include "tests/game/pets/PetWorld.h"

using PetRosterTest = PetWorld;

static const Records<Pet> &Stored() { return Warehouse::WarehouseSystem::Instance->petList; }

TEST_F(PetRosterTest, NewPets) {
	auto pet = PetData::CreatPet(7);
	EXPECT_EQ(pet->ID, 7);
	EXPECT_EQ(pet->Hp, 100);
	EXPECT_EQ(pet->MaxHp, 100);
	EXPECT_EQ(pet->FoodValue, 60);
	EXPECT_EQ(pet->StarLv, 2);
	EXPECT_EQ(pet->StarGrowVauleString, "1.5");
	// An unknown species gives null instead of an empty pet.
	EXPECT_FALSE(PetData::CreatPet(1));

	OnlyRows grown(CSV::pet_add_attribute::ms_table, R"([{"id": 1, "pet_id": 7, "add_level": 121, "add_awake": 2,
		"add_growth": 2}, {"id": 2, "pet_id": 7, "add_level": 120}, {"id": 3}])");
	// Row 1 sets its own growth of 2 over the 1.5 of the species. A level of 121 implies one
	// breakthrough while 120, checked through row 2, implies none. Row 3 names no pet and gives
	// null.
	pet = PetData::CreatAddAttributePet(1);
	EXPECT_EQ(pet->StarStrengthenLV, 121);
	EXPECT_EQ(pet->BreakthroughTimes, 1);
	EXPECT_EQ(pet->StarStrengthenTimes, 22);
	EXPECT_EQ(pet->awakenLv, 2);
	EXPECT_EQ(pet->StarGrowVauleString, "2");
	EXPECT_EQ(PetData::CreatAddAttributePet(2)->BreakthroughTimes, 0);
	EXPECT_FALSE(PetData::CreatAddAttributePet(3));

	pet->IsLock = true;
	auto twin = PetData::CreatIdenticalPet(*pet);
	EXPECT_FALSE(twin->IsLock);
	EXPECT_EQ(twin->StarStrengthenLV, 121);
	// Written to the twin alone: the copy must own its dictionary, or the first pet would be
	// placed too.
	twin->ProjectionDataDic["1"] = "0_0";
	EXPECT_TRUE(pet->ProjectionDataDic->empty());

	EXPECT_EQ(PetData::GetPetColor(9), PetData::GetPetColor(5));
	EXPECT_EQ(PetData::GetPetColor(-1), PetData::lv1Color);
	EXPECT_EQ(PetData::GetPetSkillSetID(7), (std::vector{112, 40}));
	EXPECT_EQ(PetData::GetPetSkillSetID(8), std::vector{41});
}

TEST_F(PetRosterTest, CountsAndExtremes) {
	Add({.ID = 7, .StarStrengthenLV = 3});
	Add({.ID = 7, .IsLock = true, .StarStrengthenLV = 5});
	Add({.ID = 7}, "2:1_0");
	Add({.ID = 8, .awakenLv = 1}, "53:0_0");
	EXPECT_EQ(PetData::GetPetNum(), 4);
	EXPECT_EQ(PetData::GetPetIDNum(7), 3);
	EXPECT_EQ(PetData::GetPetTypeNum(), 2);
	// Of the three pets of species 7 one is locked and one stands in line-up 2, which leaves one.
	// Species 0 counts all kinds, and the 8 is free although he stands in 53, so not all line-ups
	// bind a pet.
	EXPECT_EQ(PetData::GetFreePetNum(7), 1);
	EXPECT_EQ(PetData::GetFreePetNum(0), 2);
	EXPECT_EQ(PetData::GetPetMaxLv(0), 5);
	EXPECT_EQ(PetData::GetPetMinLv(7), 0);
	// With no such pet the results are out-of-range marks, -1 and 100000, whereas FindPetMaxLv
	// below gives 0.
	EXPECT_EQ(PetData::GetPetMaxLv(9), -1);
	EXPECT_EQ(PetData::GetPetMinLv(9), 100000);
	EXPECT_TRUE(PetData::PetIsHaveLv(7, 3));
	EXPECT_FALSE(PetData::PetIsHaveLv(8, 3));
	EXPECT_EQ(PetData::FindFortissimoPet(0)->StarStrengthenLV, 5);
	// He has level 0, but one awakening counts as training. Once it is taken away below, nobody
	// qualifies and the result is null.
	EXPECT_EQ(PetData::FindFortissimoPet(8)->awakenLv, 1);
	EXPECT_EQ(PetData::FindPetMaxLv(9), 0);
	PlayerData::GetPetHouse()[3]->awakenLv = 0;
	EXPECT_FALSE(PetData::FindFortissimoPet(8)) << "nobody is strong who was never trained";
}

TEST_F(PetRosterTest, TheLeastValuableAreUsedUpFirst) {
	// Every pet gets a different level, which serves as his name in the expected strings. The
	// house is filled anew for each case.
	auto fill = [] {
		PlayerData::GetPetHouse().clear();
		Add({.ID = 7, .StarStrengthenLV = 1}, "50:0_0 53:0_0");
		Add({.ID = 8, .StarStrengthenLV = 2});
		Add({.ID = 7, .awakenLv = 1, .StarStrengthenLV = 3});
		Add({.ID = 7, .StarStrengthenLV = 4});
		Add({.ID = 7, .StarStrengthenLV = 5}, "1:0_0");
		Add({.ID = 7, .IsLock = true, .StarStrengthenLV = 6});
	};
	struct {
		int num;
		const char *left;
	} cases[] = {
	    {0, "7/4 8/2 7/3 7/1 7/5 7/6"}, {1, "8/2 7/3 7/1 7/5 7/6"}, {2, "8/2 7/1 7/5 7/6"}, {9, "8/2 7/5 7/6"}};
	for (auto &c : cases) {
		fill();
		PetData::DeletePetIDNum(7, c.num);
		EXPECT_EQ(House(), c.left) << c.num;
	}
}

TEST_F(PetRosterTest, BrokenAndDoubledPetsGo) {
	auto first = Add({.UnitID = "A", .ID = 7, .StarStrengthenLV = 1}, "1:0_0 50:2_0 51:1_1");
	Add({.ID = 0});
	Add({.UnitID = "A", .ID = 7, .StarStrengthenLV = 2});
	Add({.ID = 8, .StarStrengthenLV = 3}, "50:2_0 51:1_1 52:0_0");
	// The same object is listed twice, unlike the third pet added, who is another one with the
	// same UnitID.
	PlayerData::GetPetHouse().push_back(first);
	PlayerData::GetPetHouse().back()->ProjectionHpDataDic["50"] = "0.5";
	PetData::ClearPetErrorData();
	EXPECT_EQ(House(), "7/1 7/2 8/3 7/1");
	EXPECT_TRUE(PetData::PlaceIsSame(*first, *PlayerData::GetPetHouse()[2]));
	// Drops the second entry of the same object. Both remaining owners of place 50:2_0 stay, but
	// the later one loses that place; 51:1_1 may be shared.
	PetData::ClearErrorSameData();
	EXPECT_EQ(House(), "7/1 7/2 8/3") << "a place taken twice is no reason to lose a pet";
	EXPECT_EQ(Placements(*first), "1:0_0 50:2_0 51:1_1");
	EXPECT_EQ(Placements(*PlayerData::GetPetHouse()[2]), "51:1_1 52:0_0");
	// Of two pets with UnitID "A" the earlier one is kept.
	PetData::ClearPetSameUnitID();
	EXPECT_EQ(House(), "7/1 8/3");

	Pet &unnamed = *PlayerData::GetPetHouse()[1];
	PetData::SetPetUnitID(PlayerData::GetPetHouse(), unnamed);
	EXPECT_TRUE(unnamed.UnitID.starts_with("8_") && unnamed.UnitID.size() == 10) << unnamed.UnitID;
	std::string name = unnamed.UnitID;
	// A name once given must not change when the call is repeated.
	PetData::SetPetUnitID(PlayerData::GetPetHouse(), unnamed);
	EXPECT_EQ(unnamed.UnitID, name);

	unnamed.ID = 12010;
	PetData::DeleteNewMapPet();
	EXPECT_EQ(House(), "7/1");
}

TEST_F(PetRosterTest, APetHasTheStarsAndGrowthOfItsSpeciesAtTheLeast) {
	Add({.ID = 0});
	Add({.ID = 7, .StarLv = 5, .StarGrowVauleString = ""});
	Add({.ID = 7, .StarGrowVauleString = "2.5"});
	Add({.ID = 99, .StarLv = 5});
	// Stars and growth are mended separately: the first pet gets growth 1.5 and keeps his 5 stars,
	// the second gets 2 stars and keeps his 2.5. Species 99 is left as it is, and the entry with
	// ID 0 is dropped.
	PetData::PetRestPetStar();
	EXPECT_EQ(House(), "7/0 7/0 99/0");
	EXPECT_EQ(PlayerData::GetPetHouse()[0]->StarLv, 5) << "what was paid for stays";
	EXPECT_EQ(PlayerData::GetPetHouse()[0]->StarGrowVauleString, "1.5");
	EXPECT_EQ(PlayerData::GetPetHouse()[1]->StarLv, 2);
	EXPECT_EQ(PlayerData::GetPetHouse()[1]->StarGrowVauleString, "2.5");
	EXPECT_EQ(PlayerData::GetPetHouse()[2]->StarLv, 5);
}

TEST_F(PetRosterTest, PetsOfOlderSavesMoveIn) {
	PlayerData &player = *PlayerData::Me;
	PlayerData::GetHero()->pet.ID = 7;
	player.HomePet.push_back(std::make_shared<Pet>(Pet{.ID = 8, .MapID = 101, .placeX = 3, .placeY = 4}));
	player.AssistFightingPetDic["2"] = std::make_shared<Pet>(Pet{.ID = 9});
	NewFightTypeSystem &campaign = *GameInfoData::Me->newFightTypeSystem;
	// The column and start point of the saved unit become the position, so 1 and 2 turn into
	// "50:1_2".
	ReadSaved(campaign, *Json::Parse(R"({"UnitList": [{"ID": 7, "NewFightColumnNum": 1, "NewFightStartPoint": 2}]})"));
	// Replacing the list does not stop the 7 just read from moving in. The 8 put here must stay
	// and must not become a second pet in the house.
	campaign.UnitList = {std::make_shared<Pet>(Pet{.ID = 8})}; // a copy in the running line-up
	// The second pass must find nothing more to move, since loading may repeat it without doubling
	// pets.
	for (int times = 0; times < 2; times++) {
		PetData::RecyclingPet();
		std::string all;
		for (const auto &pet : PlayerData::GetPetHouse()) all += Format("{0} {1}, ", pet->ID, Placements(*pet));
		EXPECT_EQ(all, "7 1:0_0, 8 3:3_4_101, 7 50:1_2, 9 2:2_0, ");
	}
	EXPECT_EQ(PlayerData::GetHero()->pet.ID, 0);
	EXPECT_EQ(campaign.UnitList.size(), 1u);
}

TEST_F(PetRosterTest, AFullHouseSendsPetsToTheWarehouse) {
	for (int i = 0; i < 99; i++) PetData::TakeIn(PetData::CreatPet(7));
	// The house has one place left at 99: the 7 takes it, and the 8 goes to the warehouse.
	PetData::Pet_Free_Reset_RewardDrop({}, {}, {}, {PetData::CreatPet(7), PetData::CreatPet(8)});
	EXPECT_EQ(PetData::GetPetNum(), 100);
	ASSERT_EQ(Stored().size(), 1u);
	EXPECT_EQ(Stored()[0]->ID, 8);
}
