#pragma once

#include "game/fight/engine/records/FightProgress.h"

/// Who sees far enough to attack, and in which order. Part of NewFightTypeModule.
class FightOrder {
public:
	using Entries = std::vector<OrderEntry>;

	/// In columns: with 1 a unit attacks only from the front of its side.
	static int GetViewRange(FightUnit &unit);
	/// Whether it sees past the columns before it.
	static bool IsCanView(NewFightData &fightData, FightUnit &unit);
	static bool IsCanView(FightUnit &unit, const FightUnit &target);
	/// Adds the codes of those that cannot attack, and of those that cannot use skills.
	static void SetUnitCanAtt(NewFightData &fightData, std::vector<int> &cannotAttack,
	                          std::vector<int> &cannotUseSkills);

	/// A turn for each strike of each unit that can attack, and those that see too little.
	static void GetFightOrder(NewFightData &fightData, Entries &order, Entries &noView);
	/// All units, for the skills at the start of a round.
	static Entries GetSkillFightOrder(NewFightData &fightData);
	/// Keeps the fastest first; of equals, the one that was put in earlier.
	static void PutinOrder(Entries &order, const OrderEntry &entry);
	static FightUnit *GetUnitInfo(const NewFightData &fightData, const OrderEntry &entry) {
		return entry.UnitIn(fightData);
	}
};
