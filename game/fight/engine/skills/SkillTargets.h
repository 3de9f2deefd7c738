#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct Skill;

/// Whom a skill works on. Part of NewFightSkillModule.
class SkillTargets {
public:
	/// The units of all its groups of targets; one that two groups pick is there twice. Where records are wanted, each
	/// group adds one. A limit of 1 or more replaces the groups' own numbers of targets.
	static FightUnits GetSkillTarget(FightUnit &owner, const Skill &skill, SkillEffectsRecords *records = nullptr,
	                                 int limit = -1);

	/// How units are picked from a side.
	struct Choice {
		static constexpr int AllColumns = -1;
		int column = AllColumns; ///< 4 or more is the last in which anybody fits
		int count = 0;           ///< 0 takes all
		int ranking = 0;         ///< see GetUnitSelectPara; 0 picks by chance
		bool highest = false;
		bool withOwner = true;
	};
	static FightUnits ChooseTarget(FightUnit &owner, const FightSide &side, const Skill &skill, const Choice &choice);
	/// The living, or the dead, of a column.
	static FightUnits GetUnitNum(const FightSide &side, int column, bool dead = false);
	/// 1 highest hit points, 2 those left, 3 that in percent, 4 attack, 5 defence, 6 speed.
	static float GetUnitSelectPara(FightUnit &unit, int ranking);
	/// Its own side for the camps 1 and 5, else the other.
	static FightSide &GetSquareDicByCamp(const FightUnit &unit, int camp);
	/// The camp itself, or one of the two for "either side".
	static int DrawCamp(int camp);
	/// Takes so many out of the candidates by chance.
	static FightUnits Draw(FightUnits candidates, int count);
};
