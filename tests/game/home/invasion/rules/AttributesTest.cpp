/*
 * Checks how learned skills, gear and table columns change the figures of buildings, houses, pets
 * and traps, and what damage comes of them. The fixtures take round numbers from ProvingGround and
 * add skills through Learn, which writes a table row and then learns it; the plain tests start a
 * game and use its own rows. Skills count through the shared invasion records, so a figure that is
 * worked out once, such as a trap's effects, has to be asked for after the learning.
 */
#include "game/units/Attributes.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/invasion/HomeInvasionSkill.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/save/GameInfoData.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_skill.h"
#include "tests/game/home/invasion/ProvingGround.h"

using namespace InvasionRecords;
using Module = HomeInvasionModule;

namespace {

constexpr int Harm = Attributes::FirstAttack;

class InvasionSkills : public ProvingGround {
protected:
	/// A further skill at level 2, with one effect that grows by so much for each level.
	void Learn(int effect, bool isPercent, int para1, int para2, float value, float growth = 0) {
		// The id goes up before it is used, so the first skill is 901 and no call overwrites the
		// row of an earlier one. The value is the third parameter, but its growth belongs to the
		// second level parameter.
		Set<CSV::animal_attack_skill>(++lastSkill,
		                              Format(R"("effect_ids": [{0}], "is_percent": [{1}], "effect_paras1": [{2}],
			"effect_paras2": [{3}], "effect_paras3": [{4}], "effect_lv_paras1": [0], "effect_lv_paras2": [{5}], "effect_lv_paras3": [0])",
		                                     effect, int(isPercent), para1, para2, value, growth));
		// At level 2 the growth counts twice: a value of 3 that grows by 1 yields 5.
		HomeInvasionSkill::Learn(lastSkill)->Lv = 2;
	}
	int lastSkill = 900;
};

// A target of 0 fits everything. For 3 the sum is (3 + 2 * 1) + 2 = 7, for 2 only the general 2 is
// left, and the percentages make 5 + 2 * 5 = 15, which is 0.15.
TEST_F(InvasionSkills, AddUpWithTheirLevelsIntoBothTotals) {
	EXPECT_EQ(CommonEffectModule::GetAllEffectAddNum(17, 3, Harm), 0);
	Learn(17, false, 3, Harm, 3, 1);
	Learn(17, false, 0, 0, 2);
	Learn(17, true, 3, Harm, 5, 5);
	Learn(17, true, 3, Harm, 0, 50); // without a value of its own an effect never counts
	HomeInvasionSkill::Learn(4711);
	EXPECT_EQ(CommonEffectModule::GetAllEffectAddNum(17, 3, Harm), 7);
	EXPECT_EQ(CommonEffectModule::GetAllEffectAddNum(17, 2, Harm), 2);
	EXPECT_FLOAT_EQ(CommonEffectModule::GetAllEffectAddPara(17, 3, Harm), 0.15f);
}

// Effect 17 goes by the type of a building and 21 by its id, hence Tower with and without
// BuildingType. The flat gains are added first, then both percentages at once: (100 + 20 + 10 +
// 30) * 1.5 = 240, whereas raising by 25 percent twice would give 250.
TEST_F(InvasionSkills, RaiseADefenceByTypeAndByKindOnTopOfTheHomesGrade) {
	Set<CSV::building_def>(Tower, R"("strengthen_attribute_id": [1, 4], "strengthen_attribute_grade_value1": [0, 1],
		"strengthen_attribute_grade_value2": [0, 2], "strengthen_attribute_grade_value3": [0, 5])");
	EXPECT_EQ(DefendBuildModule::GetDefendBuildAttrib(Tower, Harm), 100);
	(PlayerData::Me->GStregthen->BuildStrengthenInfo["1"] = std::make_shared<StrengthenAttrib>())->AdvancedLv = 3;
	Learn(17, false, BuildingType::Tower, Harm, 10);
	Learn(21, false, Tower, Harm, 30);
	Learn(17, true, BuildingType::Tower, Harm, 25);
	Learn(21, true, Tower, Harm, 25);
	EXPECT_EQ(DefendBuildModule::GetDefendBuildAttrib(Tower, Harm), (100 + 20 + 10 + 30) * 1.5f);
	EXPECT_EQ(DefendBuildModule::GetDefendBuildAttrib(Spikes, Harm), 100);
}

TEST(InvasionSkillRows, SharpPointsHelpEveryBuildingThatAttacks) {
	constexpr int SharpPoints = 2;
	Game game;
	game.Begin("on-guard");
	// Skills that the saved game may already know would otherwise be part of the figures taken
	// before.
	Invasion().SkillDic.Clear();
	std::map<std::pair<int, int>, float> before;
	for (auto &row : CSV::building_def::ms_table)
		for (int attack = Harm; attack <= Attributes::LastAttack; attack++)
			if (float force = DefendBuildModule::GetDefendBuildAttrib(row.id(), attack); force > 0)
				before[{row.id(), attack}] = force;
	HomeInvasionSkill::Learn(SharpPoints)->Lv = 10;
	for (auto &[key, force] : before)
		EXPECT_FLOAT_EQ(DefendBuildModule::GetDefendBuildAttrib(key.first, key.second), force * 1.31f) << key.first;
}

TEST(InvasionGearRows, ThePotYieldsMoreAndTheBondLetsPatrolsReachFurther) {
	constexpr int Production = 12, WoodShop = 4, Pot = 705006, Pin = 705004, RedLizard = 11016;
	Game game;
	game.Begin("on-guard");
	Invasion().SkillDic.Clear();
	Pet guard{.ID = RedLizard};
	int reach = PetData::GetPetPatrolRange(guard);
	EXPECT_EQ(CommonEffectModule::Raised(10, Production, WoodShop, 0), 10);
	PlayerData::Me->artifactBag->ArtifactDic[AsText(Pot)] = std::make_shared<ArtifactInfo>(ArtifactInfo{.ID = Pot});
	GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic["0"] =
	    std::make_shared<ForeverEquipInfo>(ForeverEquipInfo{.ID = Pin, .AddStar = 6});
	EXPECT_EQ(Truncate(CommonEffectModule::Raised(10, Production, WoodShop, 0)), 11);
	EXPECT_EQ(PetData::GetPetPatrolRange(guard), reach + 1);
}

/// For the others it would change nothing: they stay where they were put.
TEST(InvasionGearRows, OnlyGuardsThatPatrolOrBurstTakeALead) {
	constexpr int Lead = 104, Hedgehog = 11008, GreyLizard = 11015, RedLizard = 11016, GreenLizard = 11017;
	Game game;
	game.Begin("on-guard");
	// The first element is spelled out as a pair because the type of the list is deduced from it;
	// the bare braces have none.
	for (auto [id, takesIt] :
	     {std::pair{Hedgehog, false}, {GreyLizard, true}, {RedLizard, true}, {GreenLizard, false}}) {
		Pet guard{.ID = id};
		EXPECT_EQ(HomeGuards::PetIsCanUseProp(guard, Lead), takesIt) << id;
		EXPECT_EQ(PetData::GetPetPatrolRange(guard) > 0, takesIt) << id;
	}
}

// The first reset lifts MaxHp from 1000 to 1500 and Hp from 500 to 750, so the wall stays half
// whole. The second finds no skill any more, and must not bring the 1000 back.
TEST_F(InvasionSkills, RaiseTheLifeOfStandingDefencesInProportionAndNeverLowerIt) {
	auto wall = Build(Wall, {20, 15});
	wall->Hp = 500;
	Learn(17, true, 0, Attributes::Hp, 50);
	DefendBuildModule::ResetBuildHp();
	Invasion().SkillDic.Clear();
	DefendBuildModule::ResetBuildHp();
	EXPECT_EQ(std::pair(wall->Hp, wall->MaxHp), std::pair(750, 1500));
}

TEST_F(InvasionSkills, GiveTheHousesMoreLifeInTheRunItself) {
	Learn(11, true, Garden, Attributes::Hp, 50);
	Begin();
	EXPECT_EQ(House(Garden).Hp, 1500);
	EXPECT_EQ(House(Garden).MaxHp, 1500);
	EXPECT_EQ(House(Storehouse).Hp, 1000);
}

TEST_F(InvasionSkills, StrengthenTrapsAndKegsButLetAFrostThatHoldsFastDoSo) {
	// Of these parameters the cooldowns 8 and 9 fall by 2 to 6 and 7, and the times 4 and 5 grow
	// by 1 to 5 and 6. The frost's 0 and the 2 targets stay, whatever is learned below.
	Set<CSV::building_def>(
	    Trap,
	    R"("effect_ids": [2, 3, 4], "effect_paras1": [0, 2, 1], "effect_paras2": [4, 5, 0], "effect_paras3": [8, 9, 0])");
	for (auto [effect, value] : {std::pair{18, -2.0f}, {19, 1.0f}, {20, 0.5f}, {22, 3.0f}})
		Learn(effect, false, Trap, 0, value);
	DefenseBuild trap{.ID = Trap};
	DefendBuildModule::InitDefendBuff(trap);
	const DefendBuff &can = trap.defendBuff;
	EXPECT_THAT((std::array{can.Freezing, can.FreezingTime, can.FreezingCDTime, can.ManacleTarget, can.ManacleTime,
	                        can.ManacleCDTime, can.BlastRadius()}),
	            testing::ElementsAre(0, 5, 6, 2, 6, 7, 60));
}

TEST_F(InvasionSkills, LessenTheLossToTwoDecimals) {
	// Half is taken off, then 75 percent of the rest: 0.5 * 0.25 = 0.125, exactly between 0.12 and
	// 0.13.
	Learn(13, false, Storehouse, 0, 0.5f);
	Learn(13, true, 0, 0, 75);
	EXPECT_FLOAT_EQ(Module::GetHomeBuildLostPara(House(Storehouse)), 0.12f); // half-way goes to the even one
}

TEST_F(InvasionSkills, CountInAFightFromTheNextAnnouncementOn) {
	auto finds = [] {
		PlayerData::GetbackpackInfo()->PropList.clear();
		Module::KillMonsterDrop();
		return BackpackModule::GetPropNum(Module::SpecialItem, Tusk);
	};
	// The first pass asks for the figures and only then learns. The second must still get 100 and
	// 1, although the skills are known by now.
	for (bool isLearned : {false, true}) {
		EXPECT_EQ(FightRule::DefendBuildModule_GetDefendBuildAttrib(Tower, Harm), 100);
		EXPECT_EQ(finds(), 1);
		if (!isLearned) Learn(21, false, Tower, Harm, 30), Learn(16, false, FirstMap, Tusk, 2);
	}
	// Opening this panel is the announcement; from here on the figures are 100 + 30 and 1 + 2.
	Open<FightAnimationPanel>();
	EXPECT_EQ(FightRule::DefendBuildModule_GetDefendBuildAttrib(Tower, Harm), 130);
	EXPECT_EQ(finds(), 3);
}

class InvasionDice : public ProvingGround {
protected:
	static Invader NewBeast() { return Monster::CreateMonster(Beast, 0, 1, false, false, 1); }
};

// The monster of one pass is released at its end, so the next may get the same address. Attributes
// kept by address alone would then answer with the former factor, for example 50 instead of 100 in
// the second pass.
TEST_F(InvasionDice, ANewMonsterNeverInheritsTheAttributesOfAFreedOne) {
	Begin();
	for (int factor = 1; factor <= 20; factor++) {
		Invader beast = NewBeast();
		beast->AttribAttPara = AsText(factor);
		ASSERT_EQ(FightRule::Monster_GetMonsterAttrib(beast, Harm), 50 * factor);
	}
}

// The beast's blow is worth 50. Against the dog the fire defence counts too, though nothing burns:
// 50 - 10 - 25 = 15. Wall and garden profit only from the matching defence, which leaves 40 and
// 30, and the phantom, a copy of the dog, takes the full 50.
TEST_F(InvasionDice, ASurplusOfDefenceHelpsOnlyPetsAndAPhantomHasNone) {
	Set<CSV::pet_def>(Dog, R"("harm_defend": 10, "fire_defend": 25)");
	Set<CSV::building_def>(Wall, R"("harm_defend": 10, "fire_defend": 25)");
	Set<CSV::animal_attack_device>(Garden, R"("harm_defend": 20, "fire_defend": 25)");
	auto dog = Post(Dog, {20, 15}), phantom = std::make_shared<Pet>(*dog);
	phantom->IsPhantoms = true;
	Begin();
	Invader beast = NewBeast();
	EXPECT_THAT(FightRule::MonsterVsHomePetAtt(beast, dog).damage, Blows(1, 15));
	EXPECT_THAT(FightRule::MonsterVsHomePetAtt(beast, phantom).damage, Blows(1, 50));
	EXPECT_THAT(FightRule::MonsterVsDefendBuildAtt(beast, {.ID = Wall}).damage, Blows(1, 40));
	EXPECT_THAT(FightRule::MonsterVsHomeBuildAtt(beast, Invasion().HomeBuildDic[AsText(Garden)]).damage, Blows(1, 30));
}

// A shield of 300 lets a quarter of the 2000 shots land, about 500. All of those would be critical
// at 10000, but a toughness of 5000 spoils half of them, which leaves 250. The bounds are some
// three and a half standard deviations wide, so chance alone seldom breaks them.
TEST_F(InvasionDice, EvasionLetsBlowsMissAndToughnessSpoilsCriticalOnes) {
	Set<CSV::monster_attribute>(Beast, R"("shield": 300, "toughness_rand": 5000)");
	Set<CSV::building_def>(Tower, R"("crit_rand": 10000)");
	Begin();
	Invader beast = NewBeast();
	int hits = 0, criticals = 0;
	for (int shot = 0; shot < 2000; shot++) {
		Blow blow = FightRule::DefendBuildVsMonsterAtt(beast, {.ID = Tower});
		ASSERT_NEAR(blow.damage, blow.isCritical ? 151 : blow.lands ? 101 : 0, 2);
		hits += blow.lands;
		criticals += blow.isCritical;
	}
	EXPECT_NEAR(hits, 500, 70);
	EXPECT_NEAR(criticals, 250, 50);
}

} // namespace
