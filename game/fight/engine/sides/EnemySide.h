#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// Builds the enemy's side from a row of group_monster_gather, and lets beaten line-ups grow. Part of
/// NewFightTypeModule.
class EnemySide {
public:
	static constexpr int HighestLevel = 120;

	/// Replaces the side, its records and its grid. A monster that lacks a row, overlaps another or leaves the grid is
	/// left out.
	static void InitMonsterUnit(NewFightData &fightData, int gatherID);
	/// With further factors on hit points, attack, defence and perhaps speed, and with one level for all, or -1.
	static void InitMonsterUnit_2(NewFightData &fightData, int gatherID, const std::vector<float> &para, int lv);

	/// Counts a win over a line-up, and raises the levels of its monsters.
	static void MonsterGrow(int gatherID);
	/// How often the growing boss of this fight has been challenged.
	static int BossGrade(const NewFightData &fightData);
	/// The four factors by which earlier defeats and challenges have made the monsters of this fight stronger.
	static std::array<float, 4> GrowthFactors(const NewFightData &fightData);
};
