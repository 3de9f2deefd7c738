/*
 * Gives pet tests a player with cleared data and a handful of table rows in place of the real
 * ones. A test fills the house and the backpack through the static helpers, runs game code, and
 * reads the outcome back as one short string that is easy to compare. The helpers all work on the
 * global PlayerData, so the pets and items of one test would reach the next without the clearing
 * at both ends. The rows are members and last as long as the fixture does.
 */
#pragma once

#include "game/app/Util.h"
#include "game/items/Backpack.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/game_para.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"
#include "tables/pet_star_strengthen_def.h"
#include "tables/pet_strengthen2_def.h"
#include "tables/role_attribute_def.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

/// A player with an empty pet house in a small world whose numbers can be worked out by hand. 7 and 8 are of race 3, 9
/// of race 5, which takes everything.
class PetWorld : public testing::Test {
protected:
	// Members are built before this body runs, so the data is cleared with the small tables
	// already in place.
	PetWorld() { PlayerData::Clear(); }
	// The body of a destructor runs before the members go, so the pets are dropped while the small
	// tables still stand.
	~PetWorld() { PlayerData::Clear(); }

	// The house and the caller share one object: what a test changes through the returned pointer,
	// the game sees too.
	static std::shared_ptr<Pet> Add(Pet pet) {
		auto added = std::make_shared<Pet>(std::move(pet));
		PlayerData::GetPetHouse().push_back(added);
		return added;
	}
	/// One that stands in line-ups: "1:0_0 53:2_0".
	static std::shared_ptr<Pet> Add(Pet pet, const std::string &placements) {
		for (const auto &placement : Split(placements, " ")) {
			// "53:2_0" is cut at the colon and becomes the entry "53" with the value "2_0".
			auto parts = Split(placement, ":");
			pet.ProjectionDataDic[parts[0]] = parts[1];
		}
		return Add(std::move(pet));
	}
	// Appends a new entry without looking for one of the same type and id, so two calls leave two
	// entries instead of one larger one.
	static void Carry(int type, int id, int num) {
		PlayerData::GetbackpackInfo()->PropList.push_back(
		    std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = num}));
	}
	/// The pets by their numbers and levels: "7/0 9/3".
	static std::string House() {
		std::vector<std::string> pets;
		for (const auto &pet : PlayerData::GetPetHouse())
			pets.push_back(Format("{0}/{1}", pet->ID, pet->StarStrengthenLV));
		return Join(pets, " ");
	}
	/// A unit's placements in the form of `Add`.
	static std::string Placements(const Pet &pet) {
		std::vector<std::string> all;
		for (const auto &[type, place] : pet.ProjectionDataDic) all.push_back(type + ":" + place);
		return Join(all, " ");
	}

	// 7 has nearly all columns filled, while 8 and 9 name just a few, so a test that needs fight,
	// food or strengthening values has to use 7.
	OnlyRows kinds{CSV::pet_def::ms_table, R"([
		{"id": 7, "type": 1, "hp": 100, "harm": 30, "harm_defend": 10, "attack_speed": 5, "accuracy": 90, "atk_type": 1,
			"carry": 20, "food_load": 60, "food_reduce_day": 20, "food_reduce_each": 5, "food_reduce_die": 30,
			"feed_item": 80, "repair_to_gold": 20, "grow_value": 1.5, "grow_limit": 3, "star_level": 2, "pet_type": 3,
			"group_attack_vision": 3, "home_attack_vision": 2, "home_patrol_range": 2, "group_grid": 2,
			"group_skill_set": 40, "species": [1], "run_rand": 10000, "strengthen_id": 1},
		{"id": 8, "type": 2, "hp": 50, "grow_value": 1, "star_level": 1, "pet_type": 3, "group_skill_set": 41},
		{"id": 9, "type": 3, "hp": 50, "grow_value": 1, "star_level": 1, "pet_type": 5}])"};
	// The cost lists belong together by position: row 2 has 509, 74, 2 and then 201, 0, 50. Row 3
	// names no cost. The level limits rise from row to row: 50, 120, 200.
	OnlyRows bands{CSV::pet_strengthen2_def::ms_table, R"([
		{"id": 1, "exp": 10, "exp_para2": 2, "exp_para3": 5, "strengthen_lv_max": 50, "strengthen_value_para": 1,
			"strengthen_value_para1": 0.5, "strengthen_value_para2": 10, "strengthen_value_para6": 0.25,
			"strengthen_value_para7": 1, "cost_item_type": [509], "cost_item_id": [74], "cost_item_quantity": [1],
			"pet_release_reward_type": [1], "pet_release_reward_id": [80], "reward_para2": [4],
			"pet_release_extra_scale": 0.5},
		{"id": 2, "exp": 50, "exp_para2": 1, "exp_para3": 100, "strengthen_lv_max": 120, "strengthen_value_para": 2,
			"strengthen_value_para1": 1, "strengthen_value_para2": 20, "strengthen_value_para6": 0.5,
			"strengthen_value_para7": 2, "cost_item_type": [509, 201], "cost_item_id": [74, 0],
			"cost_item_quantity": [2, 50], "pet_release_reward_type": [1], "pet_release_reward_id": [80],
			"reward_para2": [5], "pet_release_extra_scale": 0.5},
		{"id": 3, "exp": 100, "exp_para3": 1000, "strengthen_lv_max": 200, "strengthen_value_para": 3,
			"strengthen_value_para1": 2, "strengthen_value_para2": 30, "strengthen_value_para6": 1,
			"pet_release_reward_type": [1], "pet_release_reward_id": [80], "reward_para2": [6]}])"};
	OnlyRows stars{CSV::pet_star_strengthen_def::ms_table,
	               R"([{"id": 1, "star_level_value": 1}, {"id": 2, "star_level_value": 2}])"};
	// Ids begin at 0 here. In each row cost_pet and cost_pet_quality are of equal length, which
	// has to stay so when a row is changed.
	OnlyRows awakenings{CSV::pet_awake_def::ms_table, R"([
		{"id": 0, "awake_effect_type": [1, 2], "awake_effect_para": [10, 1], "cost_pet": [1], "cost_pet_quality": [0]},
		{"id": 1, "awake_para": 0.25, "awake_effect_type": [1], "awake_effect_para": [5], "cost_pet": [1, 2],
			"cost_pet_quality": [0, 0], "rock_num": 3},
		{"id": 2, "awake_para": 0.5, "cost_pet": [1, 2], "cost_pet_quality": [1, 0], "rock_num": 6}])"};
	OnlyRows bounds{CSV::role_attribute_def::ms_table, R"([{"id": 1, "attribute_min": 1, "attribute_max": 9000},
		{"id": 37, "attribute_max": 4}, {"id": 100, "attribute_max": 1000}, {"id": 101, "attribute_max": 1000}])"};
	// Ids 39 to 43 hold their own number less 38, that is 1 to 5, so a test can tell from a value
	// which row it came from.
	OnlyRows parameters{CSV::game_para::ms_table, R"([{"id": 54, "para": 100}, {"id": 39, "para": 1},
		{"id": 40, "para": 2}, {"id": 41, "para": 3}, {"id": 42, "para": 4}, {"id": 43, "para": 5}])"};
};
