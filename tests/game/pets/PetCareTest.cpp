/*
 * Exercises the care of pets through PetData: feeding by day, in fights and on outings, healing
 * and recalling home defenders, and the number of defender places. The tests run in the world of
 * the PetWorld fixture, set food, hit points and placements directly, call one PetData function
 * and compare the pet and the backpack afterwards. Item 80 of type 1 is the food, worth 10 a
 * piece. Without food the automatic feeding fills the player's AdvertisementInfo instead, so two
 * tests also need a running Game with its panels.
 */
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/BackpackModule.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/ui/LoadPanel.h"
#include "tables/animal_attack_map.h"
#include "tests/Game.h"
#include "tests/game/pets/PetWorld.h"

using PetCareTest = PetWorld;

TEST_F(PetCareTest, WhoFollowsTheHeroEats) {
	Carry(1, 80, 7);
	// The rows share one pet and one backpack, so their order matters: the pieces run 7, 4, 1, 0.
	// A day takes 20, a fight 5 and a death 30. Exactly 30 pays for a death and leaves 0, while 29
	// falls short and sets off feeding; a fight feeds already at exactly 5.
	struct {
		void (*reduce)();
		int food, left, pieces;
	} cases[] = {
	    {PetData::ReduceFoodForDay, 50, 30, 7},
	    {PetData::ReduceFoodForDay, 5, 0, 7}, // hungry, but nobody feeds it at night
	    {PetData::ReduceFoodForFight, 6, 1, 7},
	    {PetData::ReduceFoodForFight, 5, 30, 4}, // three pieces of 10
	    {PetData::ReduceFoodForDie, 30, 0, 4},
	    {PetData::ReduceFoodForDie, 29, 30, 1},
	    {PetData::ReduceFoodForDie, 29, 10, 0}, // all that was left
	};
	PetData::ReduceFoodForFight(); // nobody follows him
	auto pet = Add({.ID = 7}, "1:0_0");
	for (auto &c : cases) {
		pet->FoodValue = c.food;
		c.reduce();
		EXPECT_EQ(pet->FoodValue, c.left) << c.food;
		EXPECT_EQ(BackpackModule::GetPropNum(1, 80), c.pieces) << c.food;
	}
}

TEST_F(PetCareTest, FeedingStopsAtEnough) {
	// An outing feeds up to the amount in row 54, so 45 takes five pieces and ends at 50. In a
	// fight feeding ends at 30, even when that row says 100.
	struct {
		int food, have, enough, after, used;
		bool isOuting;
	} cases[] = {
	    {35, 3, 100, 60, 3, true}, // 7 would be missing, and 60 is all that it can take
	    {20, 9, 25, 30, 1, false}, {25, 9, 25, 25, 0, false}, {0, 9, 100, 30, 3, false}, {0, 9, 45, 50, 5, true},
	};
	for (auto &c : cases) {
		ChangedRows enough(CSV::game_para::ms_table, Format(R"([{"id": 54, "para": {0}}])", c.enough));
		// Leftovers of the previous row would otherwise blur how many pieces were used.
		PlayerData::GetbackpackInfo()->PropList.clear();
		Carry(1, 80, c.have);
		auto pet = std::make_shared<Pet>(Pet{.ID = 7, .FoodValue = c.food});
		int calls = 0;
		auto callback = [&] { calls++; };
		bool fed =
		    c.isOuting ? PetData::AutomaticFeedOutPet(pet, callback) : PetData::AutomaticFeedFightPet(*pet, callback);
		EXPECT_EQ(fed, c.used > 0);
		// The comparison yields 0 or 1: the callback runs once per feeding, not once per piece.
		EXPECT_EQ(calls, c.used > 0);
		EXPECT_EQ(pet->FoodValue, c.after) << c.food;
		EXPECT_EQ(BackpackModule::GetPropNum(1, 80), c.have - c.used) << c.food;
	}

	Pet pet{.ID = 7, .FoodValue = 20, .Hp = 40}; // 40 of 100 hit points, soon 30 of 60 food
	PetData::FeedPet(pet);
	EXPECT_EQ(pet.FoodValue, 30);
	EXPECT_EQ(pet.Hp, 50);
	// Food of 40 out of 60 stands for about 67 of 100 hit points, so a pet at 80 must not be
	// lowered to that share.
	pet.Hp = 80;
	PetData::FeedPet(pet);
	EXPECT_EQ(pet.Hp, 80);
}

TEST_F(PetCareTest, WithoutFoodThePlayerIsAskedForWhom) {
	Game game; // the offer is a screen
	auto pet = Add({.ID = 7});
	AdvertisementInfo &advert = *PlayerData::Me->ThisAdvertisementInfo;
	EXPECT_FALSE(PetData::AutomaticFeedOutPet(pet));
	EXPECT_EQ(advert.p, pet);
	EXPECT_EQ(advert.PetType, 51);
	// Once the pet itself is placed under key 51, the offer names no single pet.
	pet->ProjectionDataDic["51"] = "0_0";
	EXPECT_FALSE(PetData::AutomaticFeedOutPet(pet));
	EXPECT_FALSE(advert.p) << "all that are on the way";
	EXPECT_FALSE(PetData::AutomaticFeedFightPet(*pet));
	EXPECT_EQ(advert.PetType, 1);
	EXPECT_EQ(Clock::Scale(), AdFunctionPanel::Me ? 0 : 1) << "time stands still only behind the offer";
}

TEST_F(PetCareTest, FoodIsNotSoldToWhoeverIsDownAsAHelpInThisFight) {
	Game game;
	auto pet = Add({.ID = 7, .Hp = 40});
	auto offer = [&](int hp) {
		pet->Hp = hp;
		PetData::AutomaticFeedFightPet(*pet);
		std::string text = AdFunctionPanel::Me->node->Find<Text>("Desc")->text;
		// The offer is closed and a moment passes, so the next text is not read from this panel.
		LoadPanel::ClosePanel("AdFunctionPanel");
		game.Pass(0.1);
		return text;
	};
	std::string hungry = offer(0);
	LoadPanel::AddPanel("FightEventPanel");
	EXPECT_EQ(offer(40), hungry);
	// It takes both an open fight panel and a pet at 0 to change the text; either alone gives the
	// hungry one.
	EXPECT_NE(offer(0), hungry);
}

TEST_F(PetCareTest, DefendersAreHealedAndCalledBack) {
	auto &defenders = PlayerData::Me->homeInvasion->PlacePetList;
	auto hurt = Add({.ID = 7}, "3:0_0_101"), whole = Add({.ID = 7}, "3:1_0_101"), dead = Add({.ID = 7}, "3:2_0_101"),
	     elsewhere = Add({.ID = 7}, "3:0_0_102");
	// Fills PlacePetList from the placements under key 3, in the order the pets were added; the
	// indices below depend on it.
	PetData::GetHomePetProjection();
	defenders[0]->Hp = 75;
	defenders[2]->Hp = 0;
	defenders[3]->Hp = 150;
	EXPECT_EQ(PetData::GetTreatPetNeedGold(*defenders[0]), 15); // three quarters of 20
	EXPECT_EQ(PetData::GetTreatAllPetNeedGold(101), 15);
	EXPECT_TRUE(PetData::IsHaveTreatPet(101));

	// Only the whole pet of map 101 leaves, so the dead one moves up to index 1 and the one on map
	// 102 to index 2. The dead one is neither charged for, healed nor recalled.
	PetData::RecyclingAllPet(101);
	EXPECT_EQ(defenders.size(), 3u);
	EXPECT_EQ(Placements(*whole), "");
	EXPECT_FALSE(PetData::IsHaveRecyclingPet(101));
	PetData::TreatAllPet(101);
	EXPECT_EQ(defenders[0]->Hp, 300);
	EXPECT_EQ(defenders[1]->Hp, 0);
	EXPECT_EQ(defenders[2]->Hp, 150);
	EXPECT_FALSE(PetData::IsHaveTreatPet(101));
	EXPECT_TRUE(PetData::IsHaveRecyclingPet(101));

	// A band includes its upper end: 10 still gives 1, 11 gives 2, and from 41 on it stays at 5.
	const int rows[][2] = {{0, 1}, {10, 1}, {11, 2}, {40, 4}, {41, 5}, {150, 5}};
	for (auto [level, para] : rows) EXPECT_EQ(PetData::GetReLivePara({.StarStrengthenLV = level}), para) << level;
	EXPECT_EQ(PetData::GetHpVaule(0), 0) << "the hero's own pet is none";
}

TEST_F(PetCareTest, PlacesForDefenders) {
	OnlyRows maps(CSV::animal_attack_map::ms_table, R"([{"id": 101, "initial_pet_num": 3, "pet_num_max": 5}])");
	HomeInvasionInfo &home = *PlayerData::Me->homeInvasion;
	EXPECT_EQ(PetData::GetHomePetLimit(), 0);
	home.MapID = 101;
	// Three bought places would make 6, but pet_num_max holds the limit at 5.
	for (int bought : {0, 1, 2, 3}) {
		home.BuyHomePetLimitTimes = bought;
		EXPECT_EQ(PetData::GetHomePetLimit(), std::min(3 + bought, 5));
	}
}
