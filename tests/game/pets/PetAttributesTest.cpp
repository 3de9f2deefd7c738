/*
 * Checks how a pet's attributes are put together from its species' table, level, growth and stars,
 * awakening, items, the strengthen room, an artifact and assisting pets. The expected numbers rest
 * on the small tables of PetWorld, chiefly species 7, and on rows that single tests put in their
 * place with OnlyRows. Base attributes come first, then the sums shown for attack and defence, the
 * forecasts for a next step, and last the strength lent in a fight. Much of the input is global
 * state, such as the strengthen lines, and not part of the pet.
 */
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/save/FileSaveData.h"
#include "tables/animal_attack_items.h"
#include "tables/pet_home_strengthen_def.h"
#include "tables/pet_strengthen_def.h"
#include "tests/game/pets/PetWorld.h"

using PetAttributesTest = PetWorld;

TEST_F(PetAttributesTest, GrowWithLevelStarsAndAwakening) {
	// Growth 1.5 and two stars multiply by 3 what the table gives and what the levels add to it.
	struct {
		// For attribute 1 a level adds 10 up to level 50 and 20 after it: at 120 that is (100 + 50
		// × 10 + 70 × 20) × 3 = 6000. Awakening adds its quarter after the multiplication, and
		// only on the table's value and the present gain of one level: 1860 + 120 × 0.25 = 1890.
		int id, level, awaken;
		float value;
	} cases[] = {
	    {1, 0, 0, 300},                       // 100 × 3
	    {1, 10, 0, 600},                      // (100 + 10 × 10) × 3
	    {1, 50, 0, 1800},                     // (100 + 50 × 10) × 3
	    {1, 51, 0, 1860},                     // … + 1 × 20 × 3
	    {1, 120, 0, 6000}, {1, 121, 0, 9000}, // (100 + 500 + 120 × 20 + 30) × 3 = 9090, cut to the most that there is
	    {1, 50, 1, 1825},                     // + 100 × 0.25
	    {1, 51, 1, 1890},                     // + (100 + 20) × 0.25
	    {4, 10, 0, 120},                      // (30 + 10 × 1) × 3
	    {5, 10, 2, 0},                        // an attack that the species does not have
	    {9, 10, 0, 45},                       // (10 + 10 × 0.5) × 3
	    {14, 10, 0, 7.5f},                    // 5 + 10 × 0.25: neither growth nor stars
	    {15, 10, 2, 90},   {37, 0, 2, 4},     // 3 + 1
	    {35, 0, 2, 2},                        // the first kind of pets does not see further at home
	    {36, 10, 0, 0},
	};
	for (auto &c : cases) {
		Pet pet{.ID = 7, .StarLv = 2, .awakenLv = c.awaken, .StarStrengthenLV = c.level, .StarGrowVauleString = "1.5"};
		EXPECT_FLOAT_EQ(PetData::GetBaseAttrib(pet, c.id, false), c.value) << c.id << " at " << c.level;
	}
}

TEST_F(PetAttributesTest, APetWithoutGrowthOrStarsTakesThoseOfItsSpecies) {
	Pet pet{.ID = 7};
	// The call also writes the species' growth and stars into the pet, which is why both are found
	// there afterwards.
	EXPECT_EQ(PetData::GetBaseAttrib(pet, 1, false), 300);
	EXPECT_EQ(pet.StarGrowVauleString, "1.5");
	EXPECT_EQ(pet.StarLv, 2);
}

TEST_F(PetAttributesTest, GainFromTheStrengthenRoomItemsAndAnArtifact) {
	// The second entry of each list belongs to attribute 1. Its three base values are the factors
	// of a square, a linear and a constant term in the line's level.
	OnlyRows lines(CSV::pet_strengthen_def::ms_table, R"([{"id": 1, "tabs_type": 2, "strengthen_attribute_id": [4, 1],
		"strengthen_attribute_base_value1": [0, 1], "strengthen_attribute_base_value2": [0, 2],
		"strengthen_attribute_base_value3": [0, 3], "strengthen_attribute_grade_value1": [0, 0],
		"strengthen_attribute_grade_value2": [0, 10], "strengthen_attribute_grade_value3": [0, 0]}])");
	OnlyRows items(CSV::animal_attack_items::ms_table, R"([{"id": 5, "effect_ids": [1, 1, 14],
		"effect_paras1": [2, 1, 0], "effect_paras2": [1, 1, 0], "effect_paras3": [2.5, 100, 1.5]}])");
	Pet pet{.ID = 7};
	// A reference to the shared line, so raising its levels here changes what the next calls
	// compute.
	auto &line = *StrengthenMoudle::GetStrengthenAttrib(2, 1);
	line.StrengthenLv = 2;
	// 300 from the pet itself and 11 from the line at level 2.
	EXPECT_EQ(PetData::GetBaseAttrib(pet, 1, false), 311); // 2² + 2 × 2 + 3
	line.AdvancedLv = 1;
	FileSaveData::Me->GProperty.functionAccess.AddPetType_2_Damage = "0.5";
	EXPECT_EQ(PetData::GetBaseAttrib(pet, 1, false), 331.5f); // (11 + 10) × 1.5
	// Keyed by the item's id as text, with the number used as the value. The effect of 100, whose
	// first parameter is 1, must add nothing to this pet.
	pet.UseStrengthenPropDic["5"] = 3;
	// 3 × 2.5 = 7.5 is cut to 7 before it is added to 331.5.
	EXPECT_EQ(PetData::GetBaseAttrib(pet, 1, false), 338.5f); // 3 × 2.5, whole
	EXPECT_EQ(PetData::GetPetPatrolRange(pet), 6);            // 2 + 3 × 1.5
	PlayerData::Me->artifactBag->ArtifactDic["20002"] = std::make_shared<ArtifactInfo>();
	// The artifact doubles the whole sum, 338.5 × 2, but only here: the value for a fight stays at
	// 338.5.
	EXPECT_EQ(PetData::GetBaseAttrib(pet, 1, false), 677);
	EXPECT_EQ(PetData::GetFightBaseAttrib(pet, 1, false), 338.5f);
	// The rate lives in FileSaveData::Me and not in the pet, so it is put back rather than left
	// for whatever reads it next.
	FileSaveData::Me->GProperty.functionAccess.AddPetType_2_Damage = "0";
}

TEST_F(PetAttributesTest, WhatRaisesAllAttacksRaisesTheOneOfTheSpecies) {
	// Attribute 100 stands for every attack. It gives 4 for each level of the line, so 8 at level
	// 2; the 7 belongs to attribute 1 and must not show up.
	OnlyRows lines(CSV::pet_strengthen_def::ms_table, R"([{"id": 1, "strengthen_attribute_id": [1, 100],
		"strengthen_attribute_base_value1": [0, 0], "strengthen_attribute_base_value2": [7, 4],
		"strengthen_attribute_base_value3": [0, 0]}])");
	StrengthenMoudle::GetStrengthenAttrib(2, 1)->StrengthenLv = 2;
	OnlyRows items(CSV::animal_attack_items::ms_table, R"([{"id": 5, "effect_ids": [1],
		"effect_paras1": [2], "effect_paras2": [100], "effect_paras3": [3]}])");
	for (int kind = 1; kind <= 5; kind++) {
		OnlyRows species(CSV::pet_def::ms_table, Format(R"([{"id": 7, "atk_type": {0}, "strengthen_id": 1}])", kind));
		Pet pet{.ID = 7};
		pet.UseStrengthenPropDic["5"] = 2;
		// Attributes 4 to 8 are the five attacks, and a species of kind k has number 3 + k. For
		// kind 2 only attribute 5 may gain: 2 × 3 = 6 from the items and 8 from the line.
		for (int id = 4; id <= 8; id++) {
			EXPECT_EQ(PetData::GetStrengthenPropAddAttrib(pet, id, 2), id == 3 + kind ? 6 : 0) << kind << " " << id;
			EXPECT_EQ(PetData::GePetStrengthenAttrib(id, 7), id == 3 + kind ? 8 : 0) << kind << " " << id;
		}
	}
}

TEST_F(PetAttributesTest, OnOneExplorationMapOnlyTheTableCounts) {
	Pet pet{.ID = 7, .StarStrengthenLV = 50};
	PlayerData::GetHero()->MoveState.MapID = 100002;
	// Level, growth and stars drop out on this map and leave the table's 100; on the other one the
	// pet has (100 + 50 × 10) × 3 = 1800.
	EXPECT_EQ(PetData::GetFightBaseAttrib(pet, 1, true), 100);
	PlayerData::GetHero()->MoveState.MapID = 100001;
	EXPECT_EQ(PetData::GetFightBaseAttrib(pet, 1, true), 1800);
}

TEST_F(PetAttributesTest, CarriedWeightGrowsWithTheLevel) {
	Pet pet{.ID = 7, .awakenLv = 1, .StarStrengthenLV = 10};
	EXPECT_EQ(PetData::GetPetWeight(pet), 95);      // 3 × (10 + 20) + 0.25 × 20
	EXPECT_EQ(PetData::GetPetWeight(pet, 60), 280); // 3 × (50 + 20 + 10 × 2) + 0.25 × (20 + 20)
	pet.awakenLv = 5;                               // no such awakening in this world: it counts whole
	// 90 as before, and the awakening now adds the full 20 instead of a quarter of it.
	EXPECT_EQ(PetData::GetPetWeight(pet), 110);
	EXPECT_EQ(PetData::GetPetGroupAttackVision(pet), 4); // 3 + 5, but never more than 4
}

TEST_F(PetAttributesTest, SumsAndWhatTheNextStepWouldMakeOfThem) {
	Pet pet{.ID = 7, .StarLv = 1, .awakenLv = 1, .StarStrengthenLV = 9, .StarGrowVauleString = "1.5"};
	EXPECT_EQ(PetData::GetPetAtt(pet, false), 66);        // (30 + 9) × 1.5 + 30 × 0.25
	EXPECT_EQ(PetData::GetPetAtt_2(pet), 66);             // it has no other attack
	// In numbers: 14.5 × 1.5 + 2.5 = 24.25, and 4 × 6.75 = 27, together 51.25. These sums are cut
	// to whole numbers, not rounded, as 67.5 giving 67 shows.
	EXPECT_EQ(PetData::GetPetDefend(pet, false), 51);     // (10 + 4.5) × 1.5 + 10 × 0.25, and four times 4.5 × 1.5
	EXPECT_EQ(PetData::GetPetNextLvAtt(pet), 67);         // 40 × 1.5 + 7.5 = 67.5
	// The second star turns the factor 1.5 into 3, giving 124.5 before the cut.
	EXPECT_EQ(PetData::GetPetNextStarAtt(pet), 124);      // 39 × 3 + 7.5
	EXPECT_EQ(PetData::GetPetNextAwakenAtt(pet), 73);     // 39 × 1.5 + 15
	EXPECT_EQ(PetData::GetPetNextAdvanceAtt(pet, 2), 85); // 39 × 2 + 7.5
	// A huge growth runs into the upper limit of the attack.
	EXPECT_EQ(PetData::GetPetNextAdvanceAtt(pet, 1000), 1000);
	// The book leaves out what awakening adds.
	EXPECT_EQ(PetData::GetPetBookAtt(pet), 58); // 39 × 1.5
	// The forecasts take the pet by reference, so they must leave its level as they found it.
	EXPECT_EQ(pet.StarStrengthenLV, 9);
}

TEST_F(PetAttributesTest, AStepBringsWhatWasPromised) {
	// Fractions of an attack that the species does not have count as well.
	OnlyRows items(CSV::animal_attack_items::ms_table,
	               R"([{"id": 5, "effect_ids": [1, 1, 1], "effect_paras1": [2, 2, 2],
		"effect_paras2": [4, 5, 9], "effect_paras3": [0.7, 0.7, 0.7]}])");
	const struct {
		float (*attack)(Pet &), (*defence)(Pet &);
		int level = 0, star = 0, awakening = 0;
	} steps[] = {
	    {PetData::GetPetNextLvAtt, PetData::GetPetNextLvDefend, 1, 0, 0},
	    {PetData::GetPetNextStarAtt, PetData::GetPetNextStarDefend, 0, 1, 0},
	    {PetData::GetPetNextAwakenAtt, PetData::GetPetNextAwakenDefend, 0, 0, 1},
	};
	for (auto &step : steps) {
		// 50 is where the gain of a level changes, so the step from 50 to 51 must already be
		// forecast with the larger gain.
		for (int level : {9, 10, 49, 50}) {
			Pet pet{.ID = 7, .StarLv = 1, .StarStrengthenLV = level, .StarGrowVauleString = "1.5"};
			pet.UseStrengthenPropDic["5"] = 1;
			// The forecasts have to be taken before the pet is changed. Exact equality afterwards
			// means that they cut fractions just as the real sums do.
			float attack = step.attack(pet), defence = step.defence(pet);
			pet.StarStrengthenLV += step.level, pet.StarLv += step.star, pet.awakenLv += step.awakening;
			EXPECT_EQ(PetData::GetPetAtt(pet, true), attack) << level;
			EXPECT_EQ(PetData::GetPetDefend(pet, true), defence) << level;
		}
	}
}

TEST_F(PetAttributesTest, AssistingPetsLendAShareOfTheirStrength) {
	OnlyRows levels(CSV::pet_home_strengthen_def::ms_table, R"([{"id": 2, "battle_para": 0.5}])");
	// The text is the pet's placement. The fighter has none and so lends nothing.
	auto fighter = Add({.ID = 7}), assistant = Add({.ID = 7}, "2:1_0");
	Add({.ID = 7}, "2:1_0"); // the place is taken
	// Takes up a place without adding strength: two places are counted below, yet the loan is only
	// that of one pet.
	Add({.ID = 0}, "2:3_0");
	PlayerData::Me->explorationSchedule->PetHouseLv = 2;
	EXPECT_EQ(PetData::GetAssistFightingAttrib(4), 45); // half of 30 × 3
	// 90 of its own and the 45 lent.
	EXPECT_EQ(PetData::GetPetFightAttrib(*fighter, 4), 135);
	EXPECT_EQ(PetData::GetPetFightAttrib(*fighter, 1), 300); // they lend no hit points
	auto places = PetData::GetAssistPetProjection();
	ASSERT_EQ(places.size(), 2u);
	EXPECT_NE(places["1"], assistant);
	places["1"]->ProjectionDataDic->Clear(); // a copy, but its placements are those of the pet itself
	EXPECT_EQ(Placements(*assistant), "");
	// There is no row for house level 3, so nothing is lent.
	PlayerData::Me->explorationSchedule->PetHouseLv = 3;
	EXPECT_EQ(PetData::GetAssistFightingAtt(), 0);
}
