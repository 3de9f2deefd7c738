#pragma once

#include "engine/base/Texts.h"

/// The line-ups in which a unit can stand. Pets and the hero keep a placement for each of theirs: column and row of a
/// formation, an assist place and 0, or cell and map of a home defender, joined by "_". A pet can stand in many at
/// once, but serves in only one of the first three.
enum class PetProjectionType : int {
	出战 = 1,     ///< follows the hero
	助战 = 2,     ///< lends him a share of its strength
	家园防守 = 3, ///< defends the home
	航海日志 = 50,
	外出布阵 = 51,
	裂缝 = 52,
	PVP挑战 = 53,
	车轮战 = 54,
	群岛掠夺 = 55,
	模拟挑战 = 56,
	巅峰对决 = 57,
	小红龙试炼 = 58,
	陷阱挑战 = 59,
	博物馆进攻 = 60,
	博物馆防守 = 61,
	新副本出战 = 200, ///< follows the hero on an exploration map
	新副本 = 201,
	新副本秋天 = 202,
	新副本沼泽 = 203
};

/// Whether a line-up has that number.
constexpr bool IsLineUp(int number) {
	return (number >= 1 && number <= 3) || (number >= 50 && number <= 61) || (number >= 200 && number <= 203);
}

/// The key of a line-up in the placements of a unit.
inline std::string KeyOf(PetProjectionType type) { return AsText(int(type)); }
