#pragma once

#include "game/app/NotYet.h"

struct NewFightData;

/// Items that weaken the enemy's side of a fight that is being prepared.
class FightPropModule {
public:
	static void UseFightProp(int type, int ID, NewFightData &newFightData) { NotYet(); }
};
