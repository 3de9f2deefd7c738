/*
 * Checks the arithmetic of raising pets: experience per level, steps, limits, awakening costs, and
 * what a reset or release returns. The numbers rest on the small tables of the PetWorld fixture,
 * which some tests alter with ChangedRows or OnlyRows. Refunds are collected in parallel lists and
 * compared as text, so the order of the entries counts too.
 */
#include "tests/game/pets/PetWorld.h"

using PetGrowthTest = PetWorld;

// The next level costs 5 + 2 × level below 50, 100 + level below 120, and 1000 above; a step gives 10, 50 or 100.

TEST_F(PetGrowthTest, ExperienceOfALevelFollowsItsBand) {
	// The rows sit on both sides of each band's edge, where a wrong comparison would show first.
	const int needs[][2] = {{0, 5}, {49, 103}, {50, 150}, {119, 219}, {120, 1000}};
	for (auto [level, need] : needs) EXPECT_EQ(PetData::StrengthenNeedExp(level), need) << level;

	Pet pet;
	// The first three levels cost 5, 7 and 9, so 24 experience end at level 3 with 3 left over.
	PetData::AddStrengthenExp(pet, 5 + 7 + 9 + 3, true);
	EXPECT_EQ(pet.StarStrengthenLV, 3);
	EXPECT_EQ(pet.StarStrengthenExp, 3);
	// A negative amount is ignored and does not eat into the experience already gained.
	PetData::AddStrengthenExp(pet, -5, false);
	EXPECT_EQ(pet.StarStrengthenExp, 3);

	OnlyRows free(CSV::pet_strengthen2_def::ms_table, R"([{"id": 1, "exp": 10}])");
	PetData::AddStrengthenExp(pet, 10, false);
	EXPECT_EQ(pet.StarStrengthenLV, 3) << "levels that cost nothing must not go on for ever";
}

TEST_F(PetGrowthTest, StepsThatALevelStandsFor) {
	const int steps[][2] = {{0, 0}, {1, 1}, {50, 11}, {51, 21}, {121, 22}}; // 11 + 1 + 9; 11 + 3 + 8
	for (auto [level, count] : steps) EXPECT_EQ(PetData::GetZeroLvStrengthenToTargetLvNeedTimes(level), count) << level;
	// Each count begins at the edge of its band, so levels 1 and 50 give 0. Part of a step counts
	// as a whole one: 16 experience need two steps of 10, and 301 need seven of 50.
	EXPECT_EQ(PetData::GetPet_50_StrengthenTimes(1), 0);
	EXPECT_EQ(PetData::GetPet_50_StrengthenTimes(3), 2); // 7 + 9
	EXPECT_EQ(PetData::GetPet_120_StrengthenTimes(50), 0);
	EXPECT_EQ(PetData::GetPet_120_StrengthenTimes(52), 7); // 150 + 151
	EXPECT_EQ(PetData::GetPet_180_StrengthenTimes(122), 20);
	EXPECT_EQ(PetData::GetZeroStrengthenToTargetLvNeedExp(51), 150);
}

TEST_F(PetGrowthTest, LimitsOfLevelAndGrowth) {
	Pet pet{.ID = 7, .StarStrengthenLV = 49, .StarGrowVauleString = "1.5"};
	EXPECT_EQ(PetData::GetPetLvUpperLimit(pet, 0), 50);
	EXPECT_EQ(PetData::GetPetLvUpperLimit(pet, 2), 65);
	pet.StarStrengthenLV = 50;
	EXPECT_EQ(PetData::GetPetLvUpperLimit(pet, 9), 135);
	pet.BreakthroughTimes = 1;
	EXPECT_EQ(PetData::GetPetLvUpperLimit(pet, 0), 180);

	// Growth is kept as text. The first 8 adds a whole 1, the second only 0.5, because growth ends
	// at 3.
	PetData::AddGrowVaule(pet, 8);
	EXPECT_EQ(pet.StarGrowVauleString, "2.5");
	PetData::AddGrowVaule(pet, 8);
	EXPECT_EQ(pet.StarGrowVauleString, "3");
}

TEST_F(PetGrowthTest, AwakeningTakesCopiesAndStonesThatNobodyElseNeeds) {
	// House and backpack are emptied for each question, so no case can use pets or stones of an
	// earlier one.
	auto canAwaken = [](std::initializer_list<Pet> pets, std::initializer_list<std::pair<int, int>> stones = {}) {
		PlayerData::GetPetHouse().clear();
		PlayerData::GetbackpackInfo()->PropList.clear();
		for (const Pet &pet : pets) Add(pet);
		for (auto [stone, num] : stones) Carry(509, stone, num);
		return PetData::IsPetAwaken();
	};
	// From here on the others are too far awake to do anything themselves.
	const Pet first{.ID = 7, .awakenLv = 1}, copy{.ID = 7}, locked{.ID = 7, .IsLock = true}, cousin{.ID = 8};
	EXPECT_FALSE(canAwaken({copy})) << "not with itself";
	EXPECT_TRUE(canAwaken({copy, copy}));
	EXPECT_FALSE(canAwaken({copy, {.ID = 7, .awakenLv = 5}}));
	EXPECT_FALSE(canAwaken({first, locked}, {{20013, 3}}));
	EXPECT_FALSE(canAwaken({first, {.ID = 7, .StarStrengthenLV = 9}}, {{20013, 3}})) << "nor with one that was raised";
	// The second awakening wants a copy, and another of the race or three of its stones.
	ChangedRows shut(CSV::pet_awake_def::ms_table, R"([{"id": 0, "cost_pet": [1], "cost_pet_quality": [4]}])");
	// With row 0 changed, the plain copies cannot awaken each other, so a yes below speaks for the
	// pet that is already awake.
	EXPECT_FALSE(canAwaken({first, copy}));
	EXPECT_TRUE(canAwaken({first, copy}, {{20013, 3}}));
	EXPECT_FALSE(canAwaken({first, copy}, {{20013, 2}}));
	EXPECT_FALSE(canAwaken({first, copy}, {{20012, 3}}));
	// Two stones are one too few, but the cousin fills the place of the race, so they are not
	// needed.
	EXPECT_TRUE(canAwaken({first, copy, cousin}, {{20013, 2}}));
	EXPECT_TRUE(canAwaken({first, copy, copy})) << "a copy is of the race too";
	EXPECT_TRUE(canAwaken({{.ID = 9, .awakenLv = 1}, {.ID = 9}}, {{20012, 3}})) << "its race takes all stones";
	ChangedRows twice(CSV::pet_awake_def::ms_table, R"([{"id": 1, "cost_pet": [2, 2], "cost_pet_quality": [4, 4]}])");
	// Two places of the race cost three stones each. Five stones fill one and leave two, so the
	// other needs three of a different stone.
	EXPECT_FALSE(canAwaken({{.ID = 9, .awakenLv = 1}}, {{20012, 5}}));
	EXPECT_TRUE(canAwaken({{.ID = 9, .awakenLv = 1}}, {{20012, 5}, {20014, 3}}));
	ChangedRows none(CSV::pet_def::ms_table, R"([{"id": 9, "pet_type": 0}])");
	// A pet of race 0 has no stones that fit, so even nine do not help.
	EXPECT_FALSE(canAwaken({{.ID = 9, .awakenLv = 1}}, {{20012, 9}}));
}

TEST_F(PetGrowthTest, RaceStones) {
	ChangedRows own(CSV::pet_def::ms_table, R"([{"id": 8, "self_awaken": 1}])");
	EXPECT_EQ(PetData::GetPetRaceStoneID(7), 20013);
	EXPECT_EQ(PetData::GetPetRaceStoneID(8), -1);
	EXPECT_EQ(PetData::GetPetRaceStoneID(1), -1);
	// These 6, added to the 3 of the second awakening, are the 9 stones that a reset from the
	// third returns further down.
	EXPECT_EQ(PetData::GetRaceNeedStoneCount({.awakenLv = 2}), 6);
	EXPECT_EQ(PetData::GetRaceNeedStoneCount({.awakenLv = 5}), 0);
}

namespace {

/// What a reset or release gives: "509/74*3".
struct Lists {
	// Entry i of the three lists together describes one item; whole pets are returned separately.
	std::vector<int> types, ids, nums;
	Records<Pet> pets;
	std::string Text() const {
		std::vector<std::string> all;
		for (size_t i = 0; i < nums.size(); i++) all.push_back(Format("{0}/{1}*{2}", types[i], ids[i], nums[i]));
		return Join(all, " ");
	}
};

}

TEST_F(PetGrowthTest, AResetGivesBackWhatWasSpentAndAReleaseAPart) {
	auto reset = [](Pet pet) {
		Lists lists;
		PetData::GetPetResetStrengthenLvReward(pet, lists.types, lists.ids, lists.nums);
		return lists.Text();
	};
	auto release = [](Pet pet) {
		Lists lists;
		PetData::GetPetFreeReward(pet, lists.types, lists.ids, lists.nums);
		return lists.Text();
	};
	// Part of a step is returned as a whole one, so 21 experience give three items. At level 51
	// the three steps of the second band add two items each, 270 + 6 = 276, besides the 150 of
	// 201/0.
	EXPECT_EQ(reset({.ID = 7}), "");
	EXPECT_EQ(reset({.ID = 7, .StarStrengthenLV = 3}), "509/74*3"); // 21 experience
	EXPECT_EQ(reset({.ID = 7, .BreakthroughTimes = 1, .StarStrengthenLV = 3}), "509/10075*1 509/74*3");
	// 50 levels cost 2700 experience, which is 270 steps; the next one three steps of the second band.
	EXPECT_EQ(reset({.ID = 7, .StarStrengthenLV = 51}), "509/74*276 201/0*150");

	EXPECT_EQ(release({.ID = 7, .StarStrengthenLV = 3}), "1/80*4") << "half a biscuit is none";
	EXPECT_EQ(release({.ID = 8, .StarStrengthenLV = 3}), "") << "this world rewards two stars only";
	ChangedRows dearer(CSV::pet_strengthen2_def::ms_table, R"([{"id": 1, "cost_item_quantity": [3]}])");
	// The half is rounded down for a single step and then multiplied: half of 3 is 1, times three
	// steps is 3. Halving the total of 9 would give 4.
	EXPECT_EQ(release({.ID = 7, .StarStrengthenLV = 3}), "1/80*4 509/74*3");
	// Only the first entry is compared; its number goes up by one in each higher band.
	for (auto [level, num] : {std::pair(50, "1/80*4"), std::pair(51, "1/80*5"), std::pair(121, "1/80*6")})
		EXPECT_TRUE(release({.ID = 7, .StarStrengthenLV = level}).starts_with(num)) << level;
}

TEST_F(PetGrowthTest, AResetOfAwakeningGivesBackEveryPetAndStone) {
	auto reset = [](int id, int awakenLv) {
		Lists lists;
		PetData::GetPetResetAwakenReward({.ID = id, .awakenLv = awakenLv}, lists.types, lists.ids, lists.nums,
		                                 lists.pets);
		return Format("{0} pets {1}", lists.pets.size(), lists.Text());
	};
	EXPECT_EQ(reset(7, 0), "0 pets ");
	EXPECT_EQ(reset(7, 2), "2 pets 509/20013*3");
	EXPECT_EQ(reset(7, 3), "4 pets 509/20013*9"); // the third took one that had taken another itself
	EXPECT_EQ(PetData::GetPetAwakenConsumeCount(0), 1);
	// The count includes the pet itself: one, and the four that a reset from the third awakening
	// returns.
	EXPECT_EQ(PetData::GetPetAwakenConsumeCount(3), 5);
	ChangedRows alone(CSV::pet_def::ms_table, R"([{"id": 7, "self_awaken": 2}])");
	EXPECT_EQ(reset(7, 3), "6 pets ") << "this one pays everything with copies of itself";
}

TEST_F(PetGrowthTest, AfterAResetAPetBearsLess) {
	Pet pet{.ID = 7, .Hp = 500, .awakenLv = 1, .BreakthroughTimes = 1, .StarStrengthenExp = 4, .StarStrengthenLV = 10};
	// Lowering the maximum only cuts hit points that exceed it: 500 fit under 600 and stay, but
	// are cut to 300 once the levels are gone too.
	PetData::ResetPetAwaken(pet);
	EXPECT_EQ(pet.MaxHp, 600);
	EXPECT_EQ(pet.Hp, 500);
	PetData::ResetPetStrengthenLv(pet);
	EXPECT_EQ(pet.MaxHp, 300);
	EXPECT_EQ(pet.Hp, 300);
	EXPECT_EQ(pet.StarStrengthenLV + pet.StarStrengthenExp + pet.BreakthroughTimes, 0);
}
