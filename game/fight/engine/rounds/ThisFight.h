#pragma once

#include "engine/base/Texts.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/rounds/FightContext.h"

class FightSimulation;

/// The fight that the engine's rules are working on. Within a step of a simulation they roll its dice and leave their
/// notes on the units. At any other time, as when a screen reads an attribute, they roll those of Random and leave
/// nothing behind, so that looking at a fight never changes it.
class ThisFight {
public:
	static NewFightData &Data() { return now->data ? *now->data : Published(); }
	static int Round() { return FightContext::NowRoundNum; }
	static bool IsSimulated() { return now->simulation; }

	static int Code(const FightUnit &unit) { return NewFightUnitCode::GetUnitCode(Data(), unit); }
	static std::vector<int> Codes(const FightUnits &units);
	static FightUnit *Unit(int code) { return NewFightUnitCode::GetUnit(Data(), code); }
	/// What was read of a unit at the set-up; null outside a simulation.
	static const PreparedUnit *Prepared(const FightUnit &unit) { return IsSimulated() ? unit.prepared.get() : nullptr; }

	/// A whole number from 0 on and below `count`.
	static int Roll(int count);
	static constexpr int Certain = 10000;
	static bool Chance(float ofTenThousand) { return ofTenThousand > float(Roll(Certain)); }

	/// Adds to what a skill has come to on the unit in this action.
	static void NoteUse(FightUnit &unit, int skillID, float amount = 0);
	/// A line that the replay shows beside the unit in this action.
	static void NoteHint(FightUnit &unit, std::string text);
	static void NoteInjury(FightUnit &unit, int injury);
	/// A record has been made: counts it, and measures all units.
	static void CountAction();

	/// Points the rules at a fight, or at a simulation, for as long as it lives.
	class Scope {
	public:
		explicit Scope(NewFightData &data) : data(now->data), simulation(now->simulation) { now->data = &data; }
		explicit Scope(FightSimulation &running);
		Scope(const Scope &) = delete;
		~Scope() { *now = {data, simulation}; }

	private:
		NewFightData *data;
		FightSimulation *simulation;
	};

private:
	struct State {
		NewFightData *data;
		FightSimulation *simulation;
	};
	static NewFightData &Published();
	static Global<State> now;
};

/// Adds the whole part of an amount, within the range of an int.
inline void AddWhole(int &sum, float amount) { sum = Truncate(double(sum) + Truncate(amount)); }
/// Cut towards zero, and a float again.
inline float WholePart(float amount) { return float(Truncate(amount)); }
