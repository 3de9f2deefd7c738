#pragma once

#include "engine/base/Texts.h"

/// The line-ups in which a unit can stand. Pets and the hero keep a placement for each of theirs: column and row of a
/// formation, an assist place and 0, or cell and map of a home defender, joined by "_". A pet can stand in many at
/// once, but serves in only one of the first three.
enum class PetProjectionType : int {
	出战 = 1,         ///< follows the hero
	助战 = 2,         ///< lends him a share of its strength
	家园防守 = 3,     ///< defends the home
	航海日志 = 50,    ///< fights in the campaign
	外出布阵 = 51,    ///< comes along on an outing
	裂缝 = 52,        ///< fights in the crack
	PVP挑战 = 53,     ///< in the arena
	车轮战 = 54,      ///< in the wheel battle
	群岛掠夺 = 55,    ///< for the islands
	模拟挑战 = 56,    ///< in a practice fight
	巅峰对决 = 57,    ///< in the tournament
	小红龙试炼 = 58,  ///< in the trial of the egg
	陷阱挑战 = 59,    ///< against what guards a catch in a snare
	博物馆进攻 = 60,  ///< raids museums
	博物馆防守 = 61,  ///< guards the player's own
	新副本出战 = 200, ///< follows the hero on an exploration map
	新副本 = 201,     ///< comes along on an expedition
	新副本秋天 = 202, ///< in the fights of that name (NewFightType)
	新副本沼泽 = 203  ///< the same
};

/// Whether a line-up has that number.
constexpr bool IsLineUp(int number) {
	return (number >= 1 && number <= 3) || (number >= 50 && number <= 61) || (number >= 200 && number <= 203);
}

/// The key of a line-up in the placements of a unit.
inline std::string KeyOf(PetProjectionType type) { return AsText(int(type)); }
