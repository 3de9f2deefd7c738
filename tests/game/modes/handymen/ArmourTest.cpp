/*
 * Checks the armour of the city: what worn parts and the levels of their places are worth, how
 * suits are recognised, what strengthening costs and how research raises its limits. Parts enter
 * the bag through Give and move to a place through Equip, while levels belong to the places and
 * are often set directly in the save. Later tests drive the panels by taps, to see that wearing,
 * renaming and trying on parts leave the saved numbers right.
 */
#include "engine/draw/TextLayout.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/armour/StrengthenCost.h"
#include "game/modes/handymen/mining/Drilling.h"
#include "game/units/Hero.h"
#include "tables/armour_attribute_def.h"
#include "tables/armour_parts_def.h"
#include "tables/armour_suit_def.h"
#include "tables/science_city_def.h"
#include "tables/science_city_project.h"
#include "tests/game/modes/handymen/City.h"

#include <numeric>

namespace {

using Armour = ArmorModule;

class ArmourTest : public CityTest {
protected:
	// Replaces the city's row with small parameters once the base has begun the game. They are
	// used as a square, a linear and a constant term of the level: iron for level n costs 0.5n² +
	// n + 1 with the fraction cut off, gears cost a flat 1.
	void SetUp() override {
		CityTest::SetUp();
		Change(CSV::science_city_def::ms_table, R"([{"id": 1, "level_cap": 100, "amplification_para1": 0.5,
			"amplification_para2": 0.25, "amplification_para3": 1, "materials_type": [1, 1], "materials_id": [10016, 10024],
			"materials_para1": [0.5, 0], "materials_para2": [1, 0], "materials_para3": [1, 1]}])");
	}
	/// A part for the first place, with 100 of the drill.
	void ChangePart(int id, int place, int suit) {
		Change(CSV::armour_parts_def::ms_table,
		       Format(R"([{"id": {0}, "form_type": 1, "part_type": {1}, "suit_id": {2}, "armour_attribute_id": [1, 3],
			"armour_attribute_num": [100, 7]}])",
		              id, place, suit));
	}
};

} // namespace

TEST_F(ArmourTest, APlaceMultipliesWhateverLiesInIt) {
	ChangePart(OldTin, 1, 0);
	EXPECT_EQ(Armour::GetArmorAttrib(1, Armour::Drill), 0);
	armour().EquipBoxLvList[0] = 2; // an empty place keeps its level
	Give(PropType::ArmourPart, OldTin, 1);
	ASSERT_TRUE(Armour::Equip(OldTin));
	struct {
		int level, drill, hull;
	} const cases[] = {{0, 100, 7}, {1, 275, 19}, {2, 450, 31}, {4, 1100, 77}};
	for (auto [level, drill, hull] : cases) {
		SCOPED_TRACE(level);
		armour().EquipBoxLvList[0] = level;
		EXPECT_EQ(Armour::GetArmorAttrib(1, Armour::Drill), drill);
		EXPECT_EQ(Armour::GetArmorAttrib(1, Armour::Hull), hull);
	}
	EXPECT_EQ(Armour::GetArmorAttrib(2, Armour::Drill), 0);
}

TEST_F(ArmourTest, TheHeroIsStrongerByWhatTheScreenSays) {
	std::map<int, float> before;
	// Taken before anything is worn. The comparison works while the rows name different role
	// attributes, since two gains on one attribute would add up.
	for (const auto &row : CSV::armour_attribute_def::ms_table)
		before[row.role_attribute_id()] = Hero::GetHeroAttrib(row.role_attribute_id(), false);
	WearSuit();
	for (const auto &row : CSV::armour_attribute_def::ms_table) {
		// The gain is cut to a whole number for each attribute before it reaches the hero.
		int gain = Truncate(row.attribute_transform_rate() * float(Armour::GetArmorAttrib(1, row.id())));
		EXPECT_GT(gain, 0);
		EXPECT_FLOAT_EQ(Hero::GetHeroAttrib(row.role_attribute_id(), false), before[row.role_attribute_id()] + gain);
	}
}

TEST_F(ArmourTest, SixPartsOfOneSuitMakeIt) {
	EXPECT_EQ(Armour::GetSuitEffect(Armour::SoonerRepaired), 0);
	WearSuit(Deepwell);
	int suit = Armour::GetArmorSuitID(1);
	EXPECT_EQ(suit, 704502);
	EXPECT_EQ(Armour::GetSuitEffect(Armour::SoonerRepaired), 2);
	// Effects of one type add up: 1 and 2 make the 3 expected below. Type 4 gives nothing,
	// although its row carries a 5.
	Change(CSV::armour_suit_def::ms_table,
	       R"([{"id": 704502, "suit_effect_type": [2, 4, 2], "suit_effect_para1": [1, 5, 2],
		"suit_effect_para2": [0, 0, 0], "suit_effect_para3": [0, 0, 0]}])");
	EXPECT_EQ(Armour::GetSuitEffect(Armour::SoonerInFight), 3);
	EXPECT_EQ(Armour::GetSuitEffect(4), 0);
	// A copy, so that the suit can be put back after the loop has spoiled its fourth place.
	auto worn = Armour::PartsOf(1);
	for (int odd : {0, int(OldTin), 123456}) { // none, one of another suit, one that no table knows
		SCOPED_TRACE(odd);
		Armour::PartsOf(1)[3] = odd;
		EXPECT_EQ(Armour::GetArmorSuitID(1), 0);
		// Complete means that no place is empty. A foreign or unknown part still fills its place,
		// but the suit's id is lost.
		EXPECT_EQ(Armour::IsComplete(), odd != 0);
	}
	Armour::PartsOf(1) = worn;
	EXPECT_EQ(Armour::GetArmorSuitID(1), suit);
}

TEST_F(ArmourTest, NoPartIsLostOrDoubledHoweverTheyAreWorn) {
	std::vector<int> parts;
	std::map<int, int> given;
	for (const auto &part : CSV::armour_parts_def::ms_table) {
		parts.push_back(part.id());
		// Odd ids get two parts and even ids one, so both the last part in the bag and a spare one
		// come up.
		Give(PropType::ArmourPart, part.id(), given[part.id()] = 1 + part.id() % 2);
	}
	for (int i = 0; i < 200; i++) {
		int part = parts[Random::Range(0, int(parts.size()))];
		bool isInBag = Owned(PropType::ArmourPart, part) > 0;
		EXPECT_EQ(Armour::Equip(part), isInBag);
		// Happens at steps 69 and 139, so that the count also has to survive saving and loading.
		if (i % 70 == 69) {
			Do("later 1s"); // it saves
			game.Restart();
			Do("resume");
		}
		for (auto [id, num] : given) {
			auto &worn = Armour::PartsOf(1);
			// Whatever Equip does, bag and places together must hold as many of a part as were
			// given. A part that is pushed out has to return to the bag.
			ASSERT_EQ(Owned(PropType::ArmourPart, id) + std::count(worn.begin(), worn.end(), id), num) << id;
		}
	}
}

TEST_F(ArmourTest, StrengtheningTakesItsMaterialsEitherWay) {
	// The first four are results of Strengthen, the last two the material ids set in SetUp.
	enum { AtItsLimit = 753, Missing = 191, Better = 768, Failed = 2133, Iron = 10016, Gears = 10024 };
	BackpackModule::ResetPropNum(PropType::Material, Iron, 0);
	BackpackModule::ResetPropNum(PropType::Material, Gears, 5);
	EXPECT_EQ(Armour::Strengthen(1), Missing);
	Give(PropType::Material, Iron, 6);
	EXPECT_EQ(Armour::Strengthen(1), Better); // 100 percent from 0 on; half an iron bar and one and one are two
	EXPECT_EQ(armour().EquipBoxLvList[0], 1);
	EXPECT_EQ(Owned(PropType::Material, Iron), 4);
	EXPECT_EQ(Owned(PropType::Material, Gears), 4);
	// Level 2 needs 2 + 2 + 1 = 5 iron and 4 are left. The gears would do, but a refused try must
	// not take them.
	EXPECT_EQ(Armour::Strengthen(1), Missing); // it takes five
	EXPECT_EQ(Owned(PropType::Material, Gears), 4);

	int better = 0;
	for (int i = 0; i < 400; i++) {
		armour().EquipBoxLvList[0] = 75;
		// Sets the stock to the exact cost of one try, so an empty stock afterwards shows that a
		// failed try pays in full as well.
		for (const Cost &cost : StrengthenCost(76)) BackpackModule::ResetPropNum(cost.type, cost.id, cost.count);
		bool isBetter = Armour::Strengthen(1) == Better;
		EXPECT_EQ(armour().EquipBoxLvList[0], 75 + isBetter);
		EXPECT_EQ(Owned(PropType::Material, Iron), 0);
		better += isBetter;
	}
	// About one try in four succeeds at this level. The standard deviation is below 9, so 35
	// leaves room for chance.
	EXPECT_NEAR(better, 100, 35);
	armour().EquipBoxLvList[0] = 100;
	EXPECT_EQ(Armour::Strengthen(1), AtItsLimit);
}

TEST_F(ArmourTest, ALowerLimitBringsLevelsBack) {
	armour().EquipBoxLvList = {120, 40, 0, 0, 0, 0};
	Armour::CorrectionData();
	EXPECT_EQ(armour().EquipBoxLvList[0], 100);
	EXPECT_EQ(armour().EquipBoxLvList[1], 40);
	// Finished research lifts the limit of its own place above the common 100, and place 4 stays
	// where it was.
	city().FinishProjectList = {704102}; // raises the legs, by two
	EXPECT_EQ(Armour::GetPartStrengthMaxLimit(5), 102);
	EXPECT_EQ(Armour::GetPartStrengthMaxLimit(4), 100);
}

TEST_F(ArmourTest, PartsFromResearchComeBackOnce) {
	city().ProjectsList[0]->ID = 704002; // past the level that brings the right arm
	Armour::ResetBaseArmor();
	Armour::ResetBaseArmor();
	EXPECT_EQ(Owned(PropType::ArmourPart, 704504), 1);
	// The part leaves the bag but is still owned, so the next call must not hand out another.
	Armour::Equip(704504);
	Armour::ResetBaseArmor();
	EXPECT_EQ(Owned(PropType::ArmourPart, 704504), 0);
}

TEST_F(ArmourTest, WhoeverWearsTheLastPartHearsOfTheMineOnce) {
	// Two of each, so that the first place can be changed for an equal part after the suit is
	// complete.
	for (int part = OldTin; part < OldTin + 6; part++) Give(PropType::ArmourPart, part, 2);
	Do("open ArmorPanel");
	for (int place = 1; place <= 6; place++) {
		EXPECT_FALSE(armour().IsShowHint);
		Do("tap ArmorPanel/Parts/" + AsText(place));
		Do("tap ArmorPartBagPanel/List/Viewport/Content/*");
		Do("tap ArmorInfoPanel/True");
		EXPECT_FALSE(IsOpen("ArmorPartBagPanel"));
	}
	EXPECT_TRUE(IsOpen("ShowHintInfoPanel"));
	LoadPanel::ClosePanel("ShowHintInfoPanel");
	game.Pass(0.1);
	Do("tap ArmorPanel/Parts/1");
	// The place is filled now, so its tap opened the worn part, and this button leads on to the
	// bag.
	Do("tap ArmorInfoPanel/True"); // another one
	Do("tap ArmorPartBagPanel/List/Viewport/Content/*");
	Do("tap ArmorInfoPanel/True");
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
	EXPECT_EQ(Owned(PropType::ArmourPart, OldTin), 1);

	Do("tap ArmorPanel/Title");
	Do("tap ArmorResetNamePanel/True");
	// Nothing has been typed yet, and the panel stays open instead of taking an empty name.
	EXPECT_TRUE(IsOpen("ArmorResetNamePanel"));
	Do("type ArmorResetNamePanel/Name 小铁");
	Do("tap ArmorResetNamePanel/True");
	EXPECT_THAT(Read("ArmorPanel/Title/Text"), testing::HasSubstr("小铁"));
}

TEST_F(ArmourTest, ANameThatLooksLikeATagIsSeen) {
	armour().Name = "<size=0>Tin";
	// All 11 characters count as visible, 8 of the tag and 3 of the name, so the tag is shown and
	// not obeyed.
	EXPECT_EQ(LayOut(Armour::GetName(), {}, {}).visible, 11);
}

TEST_F(ArmourTest, TryingOnASmallerSuitSpillsNothing) {
	WearSuit();
	Technology().IsLookOpenHlot = true;
	Do("open ScienceCityPanel");
	Drilling::ResetAttrib();
	MiningSystem &mining = *GameInfoData::Me->miningSystem;
	int hull = mining.Hp, oil = mining.Oil;
	Do("open ArmorPanel");
	auto &parts = Armour::PartsOf(Armour::Suit);
	// `parts` refers to the save itself, while `worn` is a copy to restore it from.
	auto worn = parts;
	parts[1] = OldTin;
	// Four seconds pass with the smaller hull on. Cutting hull or oil down meanwhile would lose
	// them for good, as putting the suit back does not refill them.
	game.Pass(4);
	parts = worn;
	Do("tap ArmorPanel/Ret");
	EXPECT_EQ(mining.Hp, hull);
	EXPECT_EQ(mining.Oil, oil);

	Do("open ArmorPanel");
	parts[1] = OldTin;
	Do("tap ArmorPanel/Ret");
	EXPECT_LT(mining.Hp, hull) << "what he walks out in counts at once";
	EXPECT_EQ(mining.Hp, mining.MaxHp);
}

TEST_F(ArmourTest, APlaceAtItsLimitNamesTheResearchThatRaisesIt) {
	auto next = [](int place) {
		auto *row = ScienceCityModule::GetNextGrowth(place);
		return row ? row->id() : 0;
	};
	constexpr int Head = 1, Geography = 3;
	int &row = city().ProjectsList[Geography]->ID;
	// Finishes the research that is named, moves the project on to its successor and asks again,
	// until no further growth is offered. The list must not name a stage that the project has
	// already passed.
	for (int shown; (shown = next(Head)) != 0; row = CSV::science_city_project::Find(shown)->next_id()) {
		int before = Armour::GetPartStrengthMaxLimit(Head);
		ASSERT_GE(shown, row);
		city().FinishProjectList.push_back(shown);
		EXPECT_GT(Armour::GetPartStrengthMaxLimit(Head), before) << shown;
	}
	EXPECT_EQ(CSV::science_city_project::Find(row)->next_id(), -1);
	EXPECT_EQ(city().FinishProjectList.size(), 3);
}
