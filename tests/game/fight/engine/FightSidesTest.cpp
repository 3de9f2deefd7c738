/*
 * Checks how the two sides of a fight are put together: units on a grid of five columns and four
 * lines, the codes that name them, and the boxes on the screen. Line-ups come from the places
 * saved with the pets or from monster tables, and an Init call of NewFightTypeModule turns them
 * into units. Hit points travel from the owned pets into the fight and back, which ResetBagUnitHp
 * has to do before the next Init. The monster tests follow the factors and levels that make a
 * line-up stronger.
 */
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/units/TalismanSystem.h"
#include "tables/equipment_def.h"
#include "tables/group_monster_gather.h"
#include "tables/group_monster_grow.h"
#include "tests/game/fight/engine/Ring.h"

using testing::ElementsAre;
using Rules = NewFightTypeModule;
using Codes = NewFightUnitCode;

namespace {

// The tests count on the dog having 300 hit points and on the pangolin filling two lines.
constexpr int Dog = 10030, Pangolin = 11030;

class FightSides : public FightTest {
protected:
	/// A pet of the house that stands in the campaign's line-up.
	static std::shared_ptr<Pet> Own(int species, const std::string &place) {
		auto pet = PlayerData::GetPetHouse().emplace_back(PetData::CreatPet(species));
		// Key 50 holds the place in the campaign as column_line, both counted from zero. The pet
		// is shared with the pet house, so what a test changes on it is changed there too.
		pet->ProjectionDataDic["50"] = place;
		return pet;
	}
	/// "code:level" of each.
	static std::string Units(const NewFightData &data) {
		std::vector<std::string> all;
		data.ForAllUnits(
		    [&](FightUnit &unit) { all.push_back(Format("{0}:{1}", Codes::GetUnitCode(data, unit), unit.UnitLv)); });
		return Join(all, " ");
	}

	NewFightTypeSystem &campaign = *GameInfoData::Me->newFightTypeSystem;
	// This is the campaign's own fight data and not a copy, so what is done to one shows in the
	// other.
	NewFightData &data = *campaign.fightData;
	ChangedRows lineUps{CSV::group_monster_gather::ms_table, R"([
		{"id": 900, "group_attack_para": [2, 3, 1, 1], "group_monster_grow_coefficient": 2, "group_monster_grow_time": 2,
			"line_1_group_attack_para": [0.5, 1, 1, 2], "line_1_monster": [1, 0, 1], "line_1_lv": [5, 0, 118],
			"growth_1_lv": [1, 0, 70], "line_1_monster_location": [1, 0, 3], "line_1_grid": [2, 0, 2],
			"line_3_monster": [2], "line_3_lv": [9], "line_3_monster_location": [4], "line_3_grid": [1]},
		{"id": 901, "line_1_monster": [1, 1, 1, 777, 1], "line_1_monster_location": [1, 2, 4, 3, 3], "line_1_grid": [2, 1, 2, 1, 1]}])"};
};

} // namespace

TEST_F(FightSides, GridsHoldTheCodesOfTheLivingAndTheDead) {
	Ring ring({{.column = 3, .line = 1, .size = 2}, {.wounds = 1000, .column = 3, .line = 3}}, {{.wounds = 1000}});
	NewFightData &fight = *ring.data;
	Codes::InitMatrices(fight);
	// Rows are lines and their entries are columns. A cell holds the unit's code without the
	// leading type, so 20400 becomes 400, and the dead 20401 is kept as -401.
	EXPECT_THAT(fight.HeroSquareMatrix, ElementsAre(ElementsAre(0, 0, 0, 0, 0), ElementsAre(0, 0, 0, 400, 0),
	                                                ElementsAre(0, 0, 0, 400, 0), ElementsAre(0, 0, 0, -401, 0)));
	EXPECT_EQ(Units(fight), "20400:0 20401:0 30100:0");
	EXPECT_EQ(Codes::GetUnit(fight, 20401), &ring[1]);
	EXPECT_EQ(Codes::GetUnit(fight, 20402), nullptr);
	// The fallen enemy still has a negative cell, but a grid without living units counts as null,
	// and its first column is then 5, one past the last.
	EXPECT_TRUE(Codes::MatrixIsNull(fight.MonsterSquareMatrix));
	EXPECT_EQ(Rules::GetFirstColumn(fight.MonsterSquareMatrix, 3, true), 5);

	// The arguments are column, first line, height and a code to overlook. A dead unit's cell is
	// free to stand on, a unit does not block itself when its own code is given, and a height
	// reaching below the fourth line is refused.
	EXPECT_TRUE(Codes::IsHaveNullFloor(fight, 3, 3, 1, 0));
	EXPECT_FALSE(Codes::IsHaveNullFloor(fight, 3, 0, 2, 0));
	EXPECT_TRUE(Codes::IsHaveNullFloor(fight, 3, 0, 4, 400));
	EXPECT_FALSE(Codes::IsHaveNullFloor(fight, 0, 3, 2, 0));
	EXPECT_EQ(Codes::GetColumnNullBox(fight, 3, 0), 1);
	EXPECT_EQ(Codes::GetColumnContinuitiesNullBox(fight, 3, 400), 3);
	fight.HeroSquareMatrix[1][0] = 100;
	EXPECT_EQ(Codes::GetColumnContinuitiesNullBox(fight, 0, 0), 2);
}

TEST_F(FightSides, BoxesLieWhereFingersFindThem) {
	using Box = Rules::Box;
	// A box's position is its upper left corner and y grows upwards, so 44 to the right and 44
	// down lands near the middle of a box 89 wide.
	for (int column = 0; column < 5; column++)
		for (int line = 0; line < 4; line++)
			EXPECT_EQ(Rules::GetBoxByPosition(Rules::GetPositionByBox(column, line) + Vec2{44, -44}),
			          (Box{column, line}));
	EXPECT_EQ(Rules::GetBoxByPosition({-171, 43}), (Box{1, 1}));
	EXPECT_EQ(Rules::GetBoxByPosition({0, 0}), Box());
	EXPECT_EQ(Rules::GetBoxByPosition({-482.5f, 132}), (Box{-1, 0}));
	for (int size = 1; size <= 4; size++) EXPECT_EQ(Rules::GetBodyTypeSize(Rules::GetFloorSize(size)), size);
	// Chapters open the columns step by step up to the last, 4. The mask covers what is still
	// closed: in chapter 3 the last open column is 2, so two columns of 89 are hidden.
	for (auto [chapter, last] : {std::pair{1, 1}, {2, 1}, {3, 2}, {4, 3}, {5, 4}, {9, 4}}) {
		campaign.towerSystem.NowChapter = chapter;
		EXPECT_EQ(Rules::GetMaxColum(campaign), last);
		EXPECT_EQ(Rules::GetMaskWidth(campaign), 89 * (4 - last));
	}
}

TEST_F(FightSides, APetBehindTheOpenColumnsOnlyLeavesTheLineUp) {
	auto far = Own(Dog, "3_0");
	Own(Pangolin, "1_1")->StarStrengthenLV = 7;
	Own(Dog, "0_0");
	PetData::GetNewFightPetProjection(campaign.UnitList, PetProjectionType::航海日志);
	data.UnitList = campaign.UnitList;
	data.HeroUnitInfo = campaign.HeroUnitInfo = {.UnitID = 1, .ColumnNum = 1};
	// Only columns 0 and 1 are open, so the dog in column 3 loses its place and its saved key, but
	// it stays in the pet house.
	Rules::InitHeroUnit(campaign, 1);
	EXPECT_EQ(Units(data), "10200:0 20201:7 20100:0");
	// UnitIndex points into the line-up as it is after the removal: the last dog was third and is
	// now at index 1.
	EXPECT_EQ(Codes::GetUnit(data, 20100)->UnitIndex, 1);
	EXPECT_EQ(PlayerData::GetPetHouse().size(), 3u);
	EXPECT_EQ(campaign.UnitList.size(), 2u);
	EXPECT_FALSE(far->ProjectionDataDic->Contains("50"));

	// With column 0 alone open the hero himself is behind the limit. His UnitID becomes 0, which
	// marks that he is not placed.
	Rules::InitHeroUnit(campaign, 0);
	EXPECT_EQ(Units(data), "20100:0");
	EXPECT_EQ(campaign.HeroUnitInfo.UnitID, 0);
}

TEST_F(FightSides, WoundsGoInAndOut) {
	HeroInfo &hero = *PlayerData::GetHero();
	hero.Hp = 400;
	data.HeroUnitInfo = {.UnitID = 1};
	// The last argument is the share of hit points left. The dog with 0 is not put into the fight
	// at all and so is missing from the expected texts.
	data.UnitList = {PetData::UnitAt("1_0", *PetData::CreatPet(Dog), 0),
	                 PetData::UnitAt("2_0", *PetData::CreatPet(Dog), 0.5)};
	auto hp = [&](bool isFull, NewFightType type) {
		Rules::InitHeroUnit_2(data, isFull, type);
		Rules::ResetUnitState(data);
		std::string all;
		ForUnits(data.HeroSquareDic, [&](FightUnit &unit) { all += Format("{0}/{1} ", unit.HpLeft(), unit.MaxHp); });
		return all;
	};
	// The flag makes only the hero whole: the pet keeps its 150 either way. In the other mode his
	// own 400 is ignored, and the share saved under key 54 decides even when the flag is true: 850
	// * 0.5 = 425.
	EXPECT_EQ(hp(true, NewFightType::外出), "850/850 150/300 ");
	EXPECT_EQ(hp(false, NewFightType::外出), "400/850 150/300 ");
	EXPECT_EQ(hp(false, NewFightType::车轮战), "850/850 150/300 ");
	hero.ProjectionHpDataDic["54"] = "0.5";
	EXPECT_EQ(hp(true, NewFightType::车轮战), "425/850 150/300 ");

	Codes::GetUnit(data, 20300)->Hp = 7;
	Rules::ResetBagUnitHp(data);
	EXPECT_EQ(data.UnitList[1]->Hp, 7);
	Rules::UnitStateRecover(data.UnitList);
	EXPECT_EQ(data.UnitList[0]->Hp, 300);
}

TEST_F(FightSides, WhatATalismanLendsEndsWithTheFight) {
	constexpr int Blessing = 3, TenPercent = 5;
	GameInfoData::Me->talismanSystem->talismanList = {
	    std::make_shared<TalismanInfo>(TalismanInfo{.ID = Blessing, .advanceLv = TenPercent, .slotIndex = 1})};
	data.UnitList = {PetData::UnitAt("1_0", *PetData::CreatPet(Dog), 1),
	                 PetData::UnitAt("2_0", *PetData::CreatPet(Dog), 0.5),
	                 PetData::UnitAt("3_0", *PetData::CreatPet(Dog), 0.004)};
	// The talisman lifts 300 to 330 for the fight, and writing back must divide it out again.
	// Three fights in a row would make any rounding loss add up.
	for (int fights = 0; fights < 3; fights++) {
		Rules::InitHeroUnit_2(data, false, NewFightType::外出);
		EXPECT_EQ(Codes::GetUnit(data, 20200)->Hp, 330);
		Rules::ResetBagUnitHp(data);
	}
	std::vector<int> left;
	for (const auto &pet : data.UnitList) left.push_back(pet->Hp);
	// The third dog has 0.004 * 300, cut to 1. Taking the tenth off again gives less than 1, which
	// must not be cut to 0, or the pet would die of the talisman.
	EXPECT_THAT(left, testing::ElementsAre(300, 150, 1));

	// Nor does it leave a scratch on whoever is unhurt.
	for (int level = 0; level < 5; level++) {
		data.UnitList[0]->StarStrengthenLV = level;
		Rules::UnitStateRecover({data.UnitList[0]});
		Rules::InitHeroUnit_2(data, false, NewFightType::外出);
		Rules::ResetUnitState(data);
		EXPECT_EQ(Codes::GetUnit(data, 20200)->Damage, 0) << level;
	}
	data.UnitList[0]->StarStrengthenLV = 0;
	Rules::UnitStateRecover({data.UnitList[0]});
	Rules::InitHeroUnit_2(data, false, NewFightType::外出);
	// 400 without the tenth is about 363, which is held to the pet's own 300. A fallen pet stays
	// at 0 and does not profit from the minimum of 1.
	for (auto [now, then] : {std::pair(400, 300), {0, 0}}) { // a skill has healed it, or it has fallen
		Codes::GetUnit(data, 20200)->Hp = now;
		Rules::ResetBagUnitHp(data);
		EXPECT_EQ(data.UnitList[0]->Hp, then);
	}
}

TEST_F(FightSides, CallersPlaceSingleUnits) {
	data.UnitList = {PetData::CreatPet(Dog)};
	for (const char *place : {"1_0_2", "1_2_1"})
		Rules::AddUnit(data, Rules::CreatNewFightTypeUnit(data, 2, Dog, 0, place));
	Rules::AddUnit(data, Rules::CreatNewFightTypeUnit(data, 1, 1, 0, "0_3_1"));
	EXPECT_EQ(Units(data), "20200:0 20201:0 10100:0");
	EXPECT_EQ(Codes::GetUnit(data, 20201)->Hp, 300);
	// Refused are a place without a size, a column past the last, a height that leaves the grid,
	// and text that is no number.
	for (const char *place : {"1_0", "5_0_1", "0_3_2", "a_b_c"})
		EXPECT_FALSE(Rules::CreatNewFightTypeUnit(data, 2, Dog, 0, place));
	Rules::DeleteUnitType(data, 2);
	EXPECT_EQ(Units(data), "10100:0");
	// Removing the units has freed their cells as well, so all four lines of the column are empty
	// again.
	EXPECT_EQ(Codes::GetColumnNullBox(data, 1, 0), 4);
}

TEST_F(FightSides, TheHerosWeaponSaysHowManyHeHits) {
	ChangedRows whip(CSV::equipment_def::ms_table, R"([{"id": 99999, "enemies_attacked_number": 3}])");
	FightUnit hero{.UnitType = UnitTypes::Hero}, pet{.UnitType = UnitTypes::Pet};
	EXPECT_EQ(Rules::GetGetGeneralAttackTargetNum(hero), 1);
	HeroInfo::EquipArray()[0].ID = 99999;
	EXPECT_EQ(Rules::GetGetGeneralAttackTargetNum(hero), 3);
	EXPECT_EQ(Rules::GetGetGeneralAttackTargetNum(pet), 1);
}

TEST_F(FightSides, MonstersHaveTheFactorsOfTheirLineUp) {
	OnlyRows boss(CSV::group_monster_grow::ms_table, R"([{"id": 4, "growth_coefficient2_max": 2, "grade_max": 4}])");
	// Dividing by the monster's own attribute leaves only the factors that the line-up puts on it.
	auto factor = [&](int attribute) {
		FightUnit &unit = *Codes::GetUnit(data, 30100);
		return Rules::GetUnitBaseAttrib(data, unit, attribute) /
		       Monster::GetMonsterAttrib(*data.MonsterUnitList[0], attribute);
	};
	auto factors = [&] {
		return Format("{0} {1} {2}", Fixed(factor(1), 1), Fixed(factor(4), 1), Fixed(factor(14), 1));
	};
	Rules::InitMonsterUnit(data, 900);
	// The factors of the whole group and of the line multiply by position: 2 * 0.5 = 1, 3 * 1 = 3,
	// and for attribute 14 the fourth pair, 1 * 2 = 2.
	EXPECT_EQ(factors(), "1.0 3.0 2.0");
	EXPECT_EQ(Rules::GetMonsterAttrib(*data.MonsterUnitList[0], 100),
	          Rules::GetUnitAttrib(data, *Codes::GetUnit(data, 30100), 100));
	int hp = Codes::GetUnit(data, 30100)->MaxHp;
	// The caller's factors multiply on top, 1 * 4 and 3 * 2, and a missing fourth one counts as 1.
	// Level -1 keeps the levels of the table, while 50 below replaces them all.
	Rules::InitMonsterUnit_2(data, 900, {4, 2, 1}, -1);
	EXPECT_EQ(factors(), "4.0 6.0 2.0");
	EXPECT_NEAR(Codes::GetUnit(data, 30100)->MaxHp, 4 * hp, 4);
	Rules::InitMonsterUnit_2(data, 900, {1, 1, 1, 3}, 50);
	EXPECT_EQ(factors(), "1.0 3.0 6.0");
	EXPECT_EQ(Units(data), "30100:50 30101:50 30300:50");

	Rules::InitMonsterUnit(data, 900);
	// Five defeats at one step for every two make two whole steps, which with a coefficient of 2
	// gives 4. This counts only while IsAddAttribLvPara is set.
	campaign.MonsterDeadTimesDic["900"] = 5;
	EXPECT_EQ(factors(), "1.0 3.0 2.0");
	data.IsAddAttribLvPara = true;
	EXPECT_EQ(factors(), "4.0 12.0 8.0");
	data.IsAddAttribLvPara = false;
	data.GroupMonsterGrowID = 4;
	PlayerData::Me->snaresSystem->SnaresExtraChallengeTimesDic["4"] = 1;
	// The challenge raises only attribute 4, by half, from 3 to 4.5.
	EXPECT_EQ(factors(), "1.0 4.5 2.0");
}

TEST_F(FightSides, FactorsCountAsTheyAreAtTheSetUp) {
	auto dealt = [&](float weakening) {
		Ring ring({{.hp = 100000}}, {});
		Rules::InitMonsterUnit(*ring.data, 900);
		// Changed after Init and before the first round, the factor must still reach the damage:
		// half the factor, half the damage. The 40 allows for fractions cut at each blow.
		Codes::GetUnit(*ring.data, 30100)->NewFightAttPara[1] *= weakening;
		Codes::GetUnit(*ring.data, 30100)->ViewRange = 1;
		return ring.Rounds(30)[0].Damage;
	};
	EXPECT_GT(dealt(1), 0);
	EXPECT_NEAR(dealt(0.5f), dealt(1) / 2, 40);
}

/// The next one is stronger from the moment of the victory, while the player still watches this one.
TEST_F(FightSides, AReplayShowsTheBossThatWasFought) {
	OnlyRows boss(CSV::group_monster_grow::ms_table, R"([{"id": 4, "growth_coefficient2_max": 2, "grade_max": 4}])");
	Ring ring({{.hp = 100000}}, {});
	ring.data->GroupMonsterGrowID = 4;
	// A reference into the saved dictionary, so the increment below changes what a later challenge
	// would read. The attack must not follow it, because the set-up of the fight has fixed the
	// factors.
	int &challenges = PlayerData::Me->snaresSystem->SnaresExtraChallengeTimesDic["4"] = 1;
	Rules::InitMonsterUnit(*ring.data, 900);
	auto attack = [&] { return Rules::GetUnitAttrib(*ring.data, *Codes::GetUnit(*ring.data, 30100), 100); };
	float fought = attack();
	ring.Rounds(1);
	challenges++;
	EXPECT_EQ(attack(), fought);
}

TEST_F(FightSides, BeatenLineUpsGainLevels) {
	for (int wins = 0; wins < 2; wins++) Rules::MonsterGrow(900);
	Rules::InitMonsterUnit(data, 900);
	EXPECT_EQ(Units(data), "30100:7 30101:120 30300:9");
	EXPECT_THAT(SavedText(campaign),
	            testing::EndsWith(R"("fightData":{"HeroSquareDic":{}},"MonsterLvDic":{"900":[[2,0,120],[],[0],[],[]]},)"
	                              R"("MonsterDeadTimesDic":{"900":2}})"));
}

TEST_F(FightSides, MisplacedMonstersAreLoggedOnceAndLeftOut) {
	for (int times = 0; times < 2; times++) Rules::InitMonsterUnit(data, 901);
	EXPECT_EQ(Units(data), "30100:0 30101:0");
	EXPECT_EQ(logged.size(), 3u);
}

TEST_F(FightSides, GoingOutCostsFood) {
	auto going = Own(Dog, "0_0"), staying = Own(Dog, "1_0");
	going->ProjectionDataDic["51"] = "0_0";
	going->FoodValue = staying->FoodValue = 20;
	EXPECT_TRUE(Rules::PetFoodIsEnought({going, staying, std::make_shared<Pet>()}));
	// Only pets placed under key 51, the line-up for going out, pay. The other one stands in the
	// campaign's line-up alone and keeps its 20.
	Rules::DeleteOutPetFood(PetProjectionType::外出布阵);
	EXPECT_EQ(going->FoodValue, 0);
	EXPECT_EQ(staying->FoodValue, 20);
	// One hungry pet is enough to fail the whole group.
	EXPECT_FALSE(Rules::PetFoodIsEnought({going, staying}));

	std::string events;
	TalkingDataMoudle::Events->Add(
	    [&](auto &event) { events += Format("{0}/{1}/{2} ", event.name, event.Action(), event.Label()); });
	Rules::OutPetTalkingData({going, staying});
	// Two pets of one species are reported as a single event with their number, not as two events.
	EXPECT_EQ(events, "外出伙伴配置/10030_船犬/2 ");
}
