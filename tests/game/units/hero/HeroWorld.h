/*
 * Supplies the world the hero tests share: small tables with easily reckoned numbers, a newly
 * created hero and direct pointers to him and to the world's state. The tables are members and
 * therefore in place before SetUp calls Begin, which empties the save, creates the hero from these
 * rows and only then fetches the pointers. Tests go on from there by writing to fields, putting
 * things on with Wear and running the game's tasks with Finish. TearDown ends the engine after
 * each test.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/base/Texts.h"
#include "engine/scene/Scene.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/equipment_def.h"
#include "tables/food_def.h"
#include "tables/game_para.h"
#include "tables/instance_def.h"
#include "tables/role_attribute_buff.h"
#include "tables/role_attribute_def.h"
#include "tables/role_attribute_relation.h"
#include "tables/role_def.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_role_attribute_buff.h"
#include "tables/survive_role_attribute_relation.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

/// A hero of round numbers in a world with few rows, on an ordinary scene.
class HeroWorld : public testing::Test {
protected:
	// Row 1 is the hero of the tests. Row 15 gives little more than its 50 hit points, so a hero
	// made from it is easily told from him.
	OnlyRows roles{CSV::role_def::ms_table, R"([
		{"id": 1, "hp": 1000, "vigor": 400, "food": 500, "harm": 100, "fire": 7, "harm_defend": 20, "move_speed": 70,
			"temp_resis": 2, "rain_resis": 3, "partner_num_limit": 10, "strengthen_attribute_id": [1, 4],
			"strengthen_attribute_base_value1": [0, 2], "strengthen_attribute_base_value2": [0, 5],
			"strengthen_attribute_base_value3": [0, 1], "strengthen_attribute_grade_value1": [0, 1],
			"strengthen_attribute_grade_value2": [0, 10], "strengthen_attribute_grade_value3": [0, 3],
			"home_strengthen_attribute_id": [4], "home_strengthen_attribute_base_value1": [0],
			"home_strengthen_attribute_base_value2": [3], "home_strengthen_attribute_base_value3": [0],
			"home_strengthen_attribute_grade_value1": [0], "home_strengthen_attribute_grade_value2": [0],
			"home_strengthen_attribute_grade_value3": [40]},
		{"id": 15, "hp": 50}])"};
	OnlyRows bounds{CSV::role_attribute_def::ms_table, R"([
		{"id": 1, "attribute_min": 1, "attribute_max": 5000}, {"id": 2, "attribute_max": 5000},
		{"id": 3, "attribute_max": 5000}, {"id": 4, "attribute_max": 1000}, {"id": 9, "attribute_max": 1000},
		{"id": 29, "attribute_min": 10, "attribute_max": 100}, {"id": 30, "attribute_max": 50},
		{"id": 31, "attribute_max": 50}, {"id": 32, "attribute_max": 100}, {"id": 33, "attribute_max": 80},
		{"id": 36, "attribute_max": 12}])"};
	// Places 1000 and 1001 lie 6 and 8 apart, so the way between them is exactly 10. Row 1001 also
	// carries the costs of staying there.
	OnlyRows maps{CSV::instance_def::ms_table, R"([
		{"id": 101}, {"id": 1000, "coordinate_x": 30, "coordinate_y": 40},
		{"id": 1001, "coordinate_x": 36, "coordinate_y": 48, "distance_para": 3, "reduce_food": 50, "reduce_vigor": 70,
			"change_attribute_id": [5, 5], "change_attribute_value": [8, 9], "change_hp": -4, "change_vigor": -3,
			"change_food": -2, "change_inner_injury": 5, "change_outer_injury": 6}])"};
	OnlyRows survivalMaps{CSV::survive_instance_def::ms_table, R"([
		{"id": 100000, "change_hp": -10, "change_vigor": -1}, {"id": 100002, "change_hp": -10, "change_food": -7},
		{"id": 100005, "coordinate_x": 1, "coordinate_y": 2, "change_attribute_id": [5, 5],
			"change_attribute_value": [8, 9]}])"};
	OnlyRows equipment{CSV::equipment_def::ms_table, R"([
		{"id": 11, "equip_type": 1, "harm": 20}, {"id": 12, "equip_type": 2, "harm": 3, "hp": 500},
		{"id": 20014, "equip_type": 5}, {"id": 21001, "equip_type": 2}, {"id": 100004, "equip_type": 3}])"};
	// The degrees at which heat and cold begin, before the role's temp_resis of 2 is granted on
	// either side.
	OnlyRows parameters{CSV::game_para::ms_table, R"([{"id": 10, "para": 30}, {"id": 11, "para": 15}])"};

	HeroInfo *hero = nullptr;
	WorldBaseInfo *world = nullptr;

	void SetUp() override { Begin(); }
	void TearDown() override { Engine::End(); }
	/// A new game, whatever has happened.
	void Begin() {
		// The order matters: the old save goes first, and the pointers are taken from the one just
		// filled. Calling Begin in the middle of a test therefore renews them as well.
		PlayerData::Clear();
		*FileSaveData::Me = {};
		EquipManager::Me().SetIsCheck(true);
		Hero::CreateHero(0, 1, "Ann");
		hero = PlayerData::GetHero();
		world = PlayerData::GetWorldInfo();
		// Has no row in maps, unlike 1001, whose row takes hit points, vigour and food.
		hero->MoveState.MapID = 1002;
	}

	// Writes the whole entry without asking whether the thing fits the place, which some tests
	// rely on. Fields not given here, such as WearStartTime, return to their defaults, and id 0
	// empties the place.
	void Wear(int place, int id, int durable = 10) {
		HeroInfo::EquipArray()[place] = {.ID = id, .Type = 102, .Num = 1, .Durable = durable};
	}
	/// Runs what the world's clock would run, to its end. Returns how many frames it took.
	static int Finish(Task task) {
		// A task runs on a component, so an empty one is hung under the scene's root for it.
		class Runner : public Component {};
		TaskRef running = Scene::Root()->AddChild("runner")->Add<Runner>()->Run(std::move(task));
		int frames = 0;
		// There is no limit on the frames, so the task must come to an end by itself. One that
		// finishes at once gives 0.
		for (; running.Running(); frames++) Engine::Step(0.02f);
		return frames;
	}
};
