#pragma once

#include "game/fight/engine/records/NewFightData.h"

struct HeroInfo;
struct Pet;

/// The one number that tells how strong a unit or a line-up is. Part of PVPModule.
class CombatPower {
public:
	/// Of the present hero, whichever record is given.
	static int GetCombat(const HeroInfo &hero);
	/// Lists that are sorted by it ask for the value that was worked out last.
	static int GetCombat(Pet &p, bool getTmpCombat);
	static int GetCombat(NewFightData &fightData, FightUnit &UnitInfo);

	/// Of the hero, wherever he stands, and the pets of the arena's line-up.
	static int GetAllCombat();
	static int GetAllCombat(NewFightData &fightData, const FightSide &UnitDic);
};
