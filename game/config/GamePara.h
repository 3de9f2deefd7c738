#pragma once

#include "tables/game_para.h"

/// The value of a row of game_para. A row that is missing is logged, and counts as `otherwise`.
inline float GamePara(int id, float otherwise = 0) {
	auto *row = CSV::game_para::Get(id);
	return row ? row->para() : otherwise;
}
