#pragma once

#include "game/fight/engine/records/FightProgress.h"

/// Skills that reach units from outside: from the halos of others, and from a month card.
class GrantedSkills {
public:
	/// Each round anew: every working halo grants its skills to the units that it covers, and leaves its text.
	static void InitHaloSkill(FightProgress &fight);
	/// Once, at the set-up: the card skills of both sides become passive effects.
	static void AddMonthCardSkill(NewFightData &fightData);
};
