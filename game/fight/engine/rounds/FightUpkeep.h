#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// Puts all units of a fight back into a known state, for the simulation and for the replay. Part of
/// NewFightTypeModule.
class FightUpkeep {
public:
	/// Forgets all that an earlier fight has left on the units, but for wounds and statistics.
	static void ClearUnitStateAtFightStart(NewFightData &fightData);
	/// At the start of a round: buffs that have run out leave the living.
	static void UpdateUnitBuff(NewFightData &fightData, int RoundNum);
	static void UpdateBuffState(FightUnit &unit, int RoundNum);
	/// Everybody may attack and use skills again.
	static void ClearUnitState(NewFightData &fightData);
	static void ClearUnitBuff(NewFightData &fightData);
	/// Adds the hit points of all units that are not in it yet, by code.
	static void GetUnitHp(const NewFightData &fightData, OrderedMap<int, int> &unitHpDic);
	/// The shown hit points jump to the end of the simulation.
	static void PassFight(NewFightData &fightData);
};
