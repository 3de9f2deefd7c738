/*
 * Turns a scene number into a point on the world's map. The range in which the number lies chooses
 * the table: survival maps are tested first, positive numbers are scenes, and the rest are bosses
 * or special places with rows of their own. A missing row gives a default point, except for
 * bosses, which fall back to where the hero is.
 */
#include "game/world/GetSceneInfo.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/altar_def.h"
#include "tables/bridge_def.h"
#include "tables/digital_operator_def.h"
#include "tables/instance_def.h"
#include "tables/land.h"
#include "tables/moire_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/nine_cells_sudoku.h"
#include "tables/password_door.h"
#include "tables/purge_device.h"
#include "tables/riddle_pattern_def.h"
#include "tables/survive_instance_def.h"
#include "tables/system_chapter2_def.h"
#include "tables/toraton_def.h"
#include "tables/work_desk_radio_def.h"

template<class Map> static Vec2 PositionOfMap(const Map *map) {
	if (map) return {float(map->coordinate_x()), float(map->coordinate_y())};
	// Asking for a position is therefore not a pure lookup: a missing map also stops the hero.
	PlayerData::GetHero()->MoveState.IsMoving = false;
	return {};
}

template<class Place> static Vec2 PositionOf(const Place *place) {
	return place ? Vec2{float(place->x_radio()), float(place->y_radio())} : Vec2{};
}

static Vec2 PositionOfTower(int id) {
	auto *tower = CSV::system_chapter2_def::Get(id);
	return tower ? Vec2{tower->position_x(), tower->position_y()} : Vec2{};
}

static Vec2 PositionOfPattern(int place) {
	auto *pattern = CSV::riddle_pattern_def::Get(1);
	if (!pattern) return {};
	if (place == -1) return {pattern->pattern_ratio_x(), pattern->pattern_ratio_y()};
	if (place == -2) return {pattern->red_1_ratio_x(), pattern->red_1_ratio_y()};
	// The caller passes only -1 to -3, so this is -3.
	return {pattern->red_2_ratio_x(), pattern->red_2_ratio_y()};
}

/// Bosses stand where their row says; an unknown place is where the hero is.
static Vec2 PositionOfBoss(int id) {
	if (auto *boss = CSV::monster_riddle_def::Find(id))
		return {boss->instance_position_x(), boss->instance_position_y()};
	const HeroMoveState &move = PlayerData::GetHero()->MoveState;
	return {ToFloat(move.Position_x), ToFloat(move.Position_y)};
}

bool GetSceneInfo::IsOnWorldMap(const CSV::instance_def &scene) {
	return scene.chapter() > 0 && scene.chapter() <= PlayerData::GetHero()->NowOpenChapterID &&
	       EventDispCondition::SceneIsDisp(scene);
}

Vec2 GetSceneInfo::GetPosition(int ScenceID) {
	int id = ScenceID;
	// Has to stay ahead of the sign tests, which would otherwise claim the survival maps' numbers
	// too.
	if (HeroMoveState::IsSurvivalMap(id)) return PositionOfMap(CSV::survive_instance_def::Find(id));
	if (id > 0) return PositionOfMap(CSV::instance_def::Find(id));
	// A boss is its row negated: -30 asks for row 30, and 0 for row 0. Below this line only -1 to
	// -29 are left.
	if (id == 0 || id < -29) return PositionOfBoss(-id);
	if (id >= -3) return PositionOfPattern(id);
	// Rows 1 to 4: -6 gives 6 - 5 = 1, and -9 gives 4.
	if (id >= -9 && id <= -6) return PositionOf(CSV::toraton_def::Get(-id - 5));
	// Rows 1 to 3 for -20 to -22; rows 4 and 5 of the same table are -12 and -11 in the switch.
	if (id >= -22 && id <= -20) return PositionOfTower(-id - 19);
	// Rows 2 to 7: -23 gives 23 - 21 = 2, and -28 gives 7.
	if (id >= -28 && id <= -23) return PositionOf(CSV::land::Get(-id - 21));
	if (id >= -18 && id <= -15) {
		auto *stones = CSV::moire_def::Get(1);
		// All four stones share one row; -15 is index 0 of its arrays and -18 is index 3.
		int i = -id - 15;
		return stones ? Vec2{float(stones->riddle_res_x_radio()[i]), float(stones->riddle_res_y_radio()[i])} : Vec2{};
	}
	switch (id) {
	case -4: return PositionOf(CSV::digital_operator_def::Get(1));
	case -5: return PositionOf(CSV::bridge_def::Get(1));
	case -10: return PositionOf(CSV::altar_def::Get(1));
	case -11: return PositionOfTower(5);
	case -12: return PositionOfTower(4);
	case -13: return PositionOf(CSV::password_door::Get(1));
	case -14: return PositionOf(CSV::purge_device::Get(1));
	case -29: return PositionOf(CSV::work_desk_radio_def::Get(1));
	default: { // -19
		auto *sudoku = CSV::nine_cells_sudoku::Get(1);
		return sudoku ? Vec2{float(sudoku->riddle_res_x_radio()), float(sudoku->riddle_res_y_radio())} : Vec2{};
	}
	}
}

float GetSceneInfo::GetDistance(float startX, float startY, float endX, float endY) {
	return Distance(Vec2{startX, startY}, Vec2{endX, endY});
}

std::string GetSceneInfo::GetSceneName(int SceneID) {
	auto *scene = CSV::instance_def::Find(SceneID);
	return scene ? DescFormat::GetDesc(scene->instance_name()) : "";
}
