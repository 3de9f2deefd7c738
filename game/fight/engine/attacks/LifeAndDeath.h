#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// What becomes of a unit that falls, and what poison and regeneration do at the end of a round. Part of
/// NewFightSkillModule.
class LifeAndDeath {
public:
	/// A fallen unit spends its revivals. One that stays dead is noted for the skills that answer a death.
	static void ReLiveBySelf(FightUnit &unit, FightRecord &record);
	/// A fallen unit with such a skill or buff is held at the brink; one whose time there is up dies.
	static void Endangered(FightUnit &unit);
	static void UpdateEndangeredState(FightUnit &unit);
	/// The end of a round for one side.
	static void GetHpChange(const FightSide &SquareDic, FightRecord &record);
};
