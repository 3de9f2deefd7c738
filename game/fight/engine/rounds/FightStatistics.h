#pragma once

#include "game/fight/engine/records/NewFightData.h"

/// Measures the units after every action, so that a replay can show hit points and shields step by step. Part of
/// FightSimulation.
class FightStatistics {
public:
	/// The highest hit points of the player's living units follow their buffs.
	static void StatisticalUnitMaxHp(NewFightData &fightData);
	/// Both for that round and the fight's present action count.
	static void StatisticalUnitHp(NewFightData &fightData, int round);
	static void StatisticalShildData(NewFightData &fightData, int round);
	/// What shields a unit after that action of that round: as it was measured last.
	static float ShieldOf(const FightUnit &unit, int round, int action);
	/// The same of a whole side.
	static float StatisticalAllShildData(const FightSide &data, int roundNum, int fightTimes);

	/// The share of its hit points that a side has lost, out of 10000.
	static int GetReceivedDamage(const FightSide &side);
	/// What its wounds add to a unit's attack or defence, by the hit points that the screen shows.
	static float AngerAddNum(const FightUnit &AttTarget, int AttribID, float BaseNum);
};
