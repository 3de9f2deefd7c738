/*
 * Checks how a monster's attributes come about: from the rows of its kind, its level, the world's
 * season, weather and time, shares kept in its own record, and the strength of an invasion of the
 * home. The fixture swaps the tables for a few small rows, so each expected number can be worked
 * out by hand from them. Tests change either the MonsterInfo or the shared world record and then
 * ask the static methods of Monster, which read both. Since that world belongs to the global
 * PlayerData, it is cleared before and after each test.
 */
#include "game/units/Monster.h"

#include "engine/scene/Scene.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomePanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/animal_attack_monster_talent.h"
#include "tables/monster_attribute.h"
#include "tables/monster_def.h"
#include "tables/monster_grow_level_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/role_attribute_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

/// A world in which nothing changes monsters unless a test says so.
class MonsterTest : public testing::Test {
protected:
	// PlayerData has to be cleared before the world is fetched, as the pointer is kept for the
	// whole test. Season 51, weather 55 and interval 1 match none of the shares given for kind 1,
	// so hit points stay at the 100 of their row.
	MonsterTest() {
		PlayerData::Clear();
		world = PlayerData::GetWorldInfo();
		world->SeasonID = 51;
		world->WeatherID = 55;
		world->TimeInterval = 1;
	}
	~MonsterTest() { PlayerData::Clear(); }

	// Taken once in the constructor. After a change of map type or the start of a Game, the tests
	// ask PlayerData again instead of using this pointer.
	WorldBaseInfo *world;
	// Kind 1 points to attribute row 5 and growth row 2. Kind 2 names attribute row 9, which does
	// not exist, and there is no kind 3 at all; GrowWithTheirLevel needs both gaps.
	OnlyRows kinds{CSV::monster_def::ms_table, R"([{"id": 1, "monster_attribute": 5, "monster_grow_level": 2,
		"para_summer": 0.5, "para_winter": 1, "para_rain": 0.25, "para_rainstorm": 2, "para_night": -0.5},
		{"id": 2, "monster_attribute": 9}])"};
	OnlyRows attributes{CSV::monster_attribute::ms_table, R"([{"id": 5, "hp": 100, "vigor": 7, "harm": 20, "fire": 10,
		"harm_defend": 8, "accuracy": 90, "move_speed": 60, "home_attack_vision": 3}])"};
	// Harm grows by 0.5 of itself for each level above the first and hit points by 0.1, up to
	// level 30. The accuracy of -1 leaves the monster's 90 as it is.
	OnlyRows growth{CSV::monster_grow_level_def::ms_table, R"([{"id": 2, "strengthen_value_para1": 0.5,
		"strengthen_value_para3": 0.1, "accuracy": -1, "grade_max": 30}])"};
	OnlyRows bosses{CSV::monster_riddle_def::ms_table, R"([{"id": 1, "hp": 5000, "harm": 300}])"};
	// Limits for attributes 1 and 29. The least of 10 is there to show that a monster's hit points
	// may lie below it.
	OnlyRows bounds{CSV::role_attribute_def::ms_table, R"([{"id": 1, "attribute_min": 10, "attribute_max": 1000000},
		{"id": 29, "attribute_max": 100}])"};
};

// At level 10 hit points are 100 × (1 + 9 × 0.1) = 190 and harm is 20 × (1 + 9 × 0.5) = 110.
// Vigor, defence and accuracy do not grow, and attribute 36, for which the row has no value, gives
// 0. Level 99 counts as 30: 100 × (1 + 29 × 0.1) = 390.
TEST_F(MonsterTest, GrowWithTheirLevel) {
	struct {
		int level, id;
		float value;
	} cases[] = {{1, 1, 100}, {10, 1, 190}, {10, 2, 7},  {10, 4, 110},
	             {10, 9, 8},  {10, 15, 90}, {10, 36, 0}, {99, 1, 390}};
	for (auto &c : cases) {
		MonsterInfo monster{.ID = 1, .Lv = c.level};
		EXPECT_FLOAT_EQ(Monster::GetMonsterBaseAttrib(monster, c.id), c.value) << c.id << " at " << c.level;
		// Asking for an attribute also writes the capped level back into the record that was
		// passed in.
		EXPECT_EQ(monster.Lv, std::min(c.level, 30));
	}
	// The last argument is a share of the attributes: 390 × 0.5 = 195. Hit points start at their
	// highest.
	auto monster = Monster::CreateMonster(1, 3, 99, false, true, 0.5f);
	EXPECT_EQ(monster->Lv, 30);
	EXPECT_EQ(monster->Hp, 195);
	EXPECT_EQ(monster->MaxHp, 195);
	EXPECT_EQ(monster->ModleIndex, 3);
	// A kind without usable rows still gives a record that can be read, with no hit points.
	EXPECT_EQ(Monster::CreateMonster(2, 0, 1, false, true)->Hp, 0) << "its attributes are missing";
	EXPECT_EQ(Monster::CreateMonster(3, 0, 1, false, true)->Hp, 0);
}

// The shares of season, weather and night are added up before they are applied, not multiplied one
// after another. Summer, rain and night together give 1 + 0.5 + 0.25 - 0.5 = 1.25, hence 125. A
// boss takes its 5000 from its own table and feels none of this.
TEST_F(MonsterTest, FeelSeasonWeatherAndNight) {
	struct {
		int season, weather, interval;
		float hp;
	} cases[] = {{51, 55, 1, 100}, {52, 55, 1, 150}, {54, 55, 1, 200},
	             {51, 56, 1, 125}, {51, 60, 1, 300}, {52, 56, 0, 125}};
	MonsterInfo monster{.ID = 1}, boss{.ID = 1, .IsBoss = true};
	for (auto &c : cases) {
		world->SeasonID = c.season;
		world->WeatherID = c.weather;
		world->TimeInterval = c.interval;
		EXPECT_FLOAT_EQ(Monster::GetMonsterAttrib(monster, 1), c.hp) << c.season << " " << c.weather;
		EXPECT_EQ(Monster::GetMonsterAttrib(boss, 1), 5000);
	}
	// The world is still in the state of the last case, whose sum is 1.25, so an attribute that
	// followed it would not be 3.
	EXPECT_EQ(Monster::GetMonsterAttrib(monster, 35), 3) << "how far it sees stays";

	// From here on the world record is fetched anew for each line, because the map type decides
	// which one is current. Season 2 has to act here as 52 does elsewhere.
	RemakeMap::MapManager::SwichMapType(RemakeMap::MapType::主线重做, 1);
	*PlayerData::GetWorldInfo() = {};
	PlayerData::GetWorldInfo()->SeasonID = 2;
	PlayerData::GetWorldInfo()->WeatherID = 55;
	PlayerData::GetWorldInfo()->TimeInterval = 1;
	EXPECT_FLOAT_EQ(Monster::GetMonsterAttrib(monster, 1), 150) << "the remade world numbers its seasons from 1";
}

// AttribPara works on hit points and attack, AttribAttPara on attack alone: 100 × 0.05 = 5 and 20
// × 0.05 × 2 = 2. Speed stays at 60 whatever the two say.
TEST_F(MonsterTest, AreMadeStrongerOrWeaker) {
	MonsterInfo monster{.ID = 1, .AttribPara = "0.05", .AttribAttPara = "2"};
	EXPECT_FLOAT_EQ(Monster::GetMonsterAttrib(monster, 1), 5) << "below the least that an attribute can be";
	EXPECT_FLOAT_EQ(Monster::GetMonsterAttrib(monster, 4), 2);
	EXPECT_FLOAT_EQ(Monster::GetMonsterAttrib(monster, 29), 60);
	monster.AttribPara = monster.AttribAttPara = "1";
	// The add-on applies to harm and fire alike: 20 × 1.25 and 10 × 1.25 make 37.5, which is cut
	// to 37. Defence has no part in it.
	world->MonsterAttAddOn = 1.25f;
	world->MonsterHpAddOn = 3;
	EXPECT_EQ(Monster::GetMonsterAtt(monster), 37); // 25 + 12.5
	EXPECT_EQ(Monster::GetMonsterDefend(monster), 8);
	// Even with an add-on of 3 for hit points in the world, the monster keeps its 100.
	monster.isInvader = true;
	EXPECT_EQ(Monster::GetMonsterAttrib(monster, 1), 100) << "that is for special fights";

	// The dictionary maps a monster's ID to that of its stronger form; an ID without an entry
	// comes back unchanged.
	FileSaveData::Me->GProperty.functionAccess.BossStrengthDic["5"] = 6;
	EXPECT_EQ(Monster::GetStrengthenMonsterID(5), 6);
	EXPECT_EQ(Monster::GetStrengthenMonsterID(7), 7);
	// The entry lives in FileSaveData, while the fixture's destructor calls only
	// PlayerData::Clear, so it is taken out by hand.
	FileSaveData::Me->GProperty.functionAccess.BossStrengthDic.Clear();
}

// Talent 9 has no row and yet stays in the list. Talents 3 and 5 both give a shield, and the later
// one replaces the earlier instead of adding to it: 100 × 0.255 = 25.5, cut to 25.
TEST_F(MonsterTest, InvadersHaveTalentsAndTheStrengthOfTheirLevel) {
	OnlyRows invaders(CSV::animal_attack_monster_else::ms_table, R"([{"id": 1, "talent_id": [3, 4, 9, 5]}])");
	OnlyRows talents(CSV::animal_attack_monster_talent::ms_table, R"([{"id": 3, "effect_id": 104, "effect_para": [2]},
		{"id": 4, "effect_id": 101}, {"id": 5, "effect_id": 104, "effect_para": [0.255]}])");
	MonsterInfo monster{.ID = 1};
	Monster::AddTalent(monster);
	ASSERT_EQ(monster.monsterTalentInfos.size(), 4u);
	EXPECT_EQ(monster.monsterTalentInfos[2].TalentID, 9);
	EXPECT_EQ(monster.Shield, 25);
	EXPECT_EQ(monster.MaxShield, 25);

	Game game; // the home is a screen
	OnlyRows levels(CSV::animal_attack_level::ms_table, R"([{"id": 2, "animal_attack_para": [2, 3, 4, 1.5]}])");
	PlayerData::GetWorldInfo()->SeasonID = 51;
	PlayerData::GetWorldInfo()->WeatherID = 55;
	PlayerData::GetWorldInfo()->TimeInterval = 1;
	// The level alone changes nothing; its strength counts once HomePanel::Me is set, which is why
	// the 100 is checked before that.
	PlayerData::Me->homeInvasion->Lv = 2;
	EXPECT_EQ(Monster::GetMonsterAttrib(monster, 1), 100);
	HomePanel::Me = Scene::Root()->AddChild("HomePanel")->Add<HomePanel>();
	// The four numbers of the level multiply hit points, harm, defence and speed in this order:
	// 100 × 2, 20 × 3, 8 × 4 and 60 × 1.5. Accuracy has no factor and stays at 90.
	const std::pair<int, float> cases[] = {{1, 200}, {4, 60}, {9, 32}, {29, 90}, {15, 90}};
	for (auto [id, value] : cases) EXPECT_EQ(Monster::GetMonsterAttrib(monster, id), value) << id;
	// Same kind and same level, but AddTalent has not been called on it. What that call left in
	// the record is what sets an invader apart here.
	MonsterInfo met{.ID = 1};
	EXPECT_EQ(Monster::GetMonsterAttrib(met, 1), 100) << "whom the hero fights meanwhile is as strong as anywhere";
}
