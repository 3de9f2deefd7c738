/*
 * Works out how far units see and lines up their turns by speed. A unit's view, its own range plus
 * what effects add, is measured against the front column of its side. Those that see far enough
 * and may act get one entry per strike, while others may land in a separate list. The skills at
 * the start of a round use the same sorted insertion without these checks.
 */
#include "game/fight/engine/rounds/FightOrder.h"

#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Attributes.h"
#include "tables/pet_def.h"
#include "tables/role_attribute_def.h"
#include "tables/role_def.h"

#include <algorithm>

namespace {

int BaseView(const FightUnit &unit) {
	if (UnitTypes::IsPet(unit.UnitType)) {
		auto *species = CSV::pet_def::Find(unit.UnitID);
		// A pet sees one column further with each awakening: a species with 2 sees 4 at AwakeLv 3.
		return (species ? species->group_attack_vision() : 0) + unit.AwakeLv - 1;
	}
	if (!UnitTypes::IsHero(unit.UnitType)) return unit.ViewRange;
	auto *role = CSV::role_def::Find(unit.UnitID);
	return role ? role->group_attack_vision() : 0;
}

int FrontColumn(const NewFightData &fight, bool players) {
	return FightGrid::GetFirstColumn(fight.Matrix(players), players ? UnitTypes::Hero : UnitTypes::Monster, false);
}

// The unit's own column counts too: in column 3 behind a front at 1 it needs a range of 3.
bool SeesFrom(FightUnit &unit, int front) { return FightOrder::GetViewRange(unit) >= unit.ColumnNum - front + 1; }

/// Calls `act(unit, entry)` with an entry that names the unit.
template<class Do> void ForEntries(const FightSide &side, Do &&act) {
	for (const auto &[column, units] : side)
		for (int index = 0; index < int(units.size()); index++)
			act(*units[index], OrderEntry{.UnitType = units[index]->UnitType, .Column = column, .Index = index});
}

int Speed(NewFightData &fight, FightUnit &unit) {
	// Fractions are cut off, so 99.2 and 99.9 tie and the order of insertion decides.
	return Truncate(FightAttributes::GetUnitAttrib(fight, unit, Attributes::AttackSpeed));
}

bool HasATurn(FightUnit &unit) {
	const EndangeredData &brink = unit.endangeredData;
	// Healed at the brink in round 3, a unit gets no turn from round 4 on while IsActivate is
	// still set.
	if (brink.IsActivate && brink.ReliveRoundNum >= 1 && brink.ReliveRoundNum < ThisFight::Round()) return false;
	if (unit.IsPlayers() && FirstPassive(unit, {Effects::Freeze})) unit.IsCanAtt = false;
	return unit.IsCanAtt;
}

/// The skill whose parameters are the strikes of the unit in this round; null for one plain strike.
const Skill *StrikesOf(FightUnit &unit) {
	auto buff = FirstBuff(unit, Effects::Strikes);
	const Skill *strikes = buff ? Skill::Find(buff->ID) : nullptr;
	// A buff with several strikes goes before the unit's own passive skill; one with fewer counts
	// only if there is no such passive.
	if (strikes && strikes->parameters.size() > 1) return strikes;
	auto own = UnitSkills::IsHavePassiveSkills(unit, Effects::Strikes, false);
	return own.empty() ? strikes : own[0];
}

void AddTurns(NewFightData &fight, FightUnit &unit, OrderEntry entry, FightOrder::Entries &order) {
	const Skill *strikes = StrikesOf(unit);
	// Two parameters make two entries, which stay next to each other as long as the speed is the
	// same for both.
	for (size_t i = 0; i < (strikes ? strikes->parameters.size() : 1); i++) {
		if (strikes) entry.Strike = strikes->Whole(i);
		entry.Speed = Speed(fight, unit);
		FightOrder::PutinOrder(order, entry);
	}
}

} // namespace

int FightOrder::GetViewRange(FightUnit &unit) {
	// A gain is added before the upper bound applies, a loss after it. With a base of 3 and a
	// bound of 4, a gain of 2 gives 4; with a bound of 2, a loss of 1 gives 1. The result never
	// falls below 0.
	float added = WholePart(UnitControl::GetViewAdd(unit)), view = float(BaseView(unit)) + std::max(added, 0.0f);
	if (auto *bounds = CSV::role_attribute_def::Find(Attributes::GroupVision))
		view = std::min(view, WholePart(float(bounds->attribute_max())));
	return Truncate(std::max(view + std::min(added, 0.0f), 0.0f));
}

bool FightOrder::IsCanView(NewFightData &fightData, FightUnit &unit) {
	ThisFight::Scope scope(fightData);
	return SeesFrom(unit, FrontColumn(fightData, unit.IsPlayers()));
}

bool FightOrder::IsCanView(FightUnit &unit, const FightUnit &target) { return SeesFrom(unit, target.ColumnNum); }

void FightOrder::SetUnitCanAtt(NewFightData &fightData, std::vector<int> &cannotAttack,
                               std::vector<int> &cannotUseSkills) {
	ThisFight::Scope scope(fightData);
	fightData.ForAllUnits([&](FightUnit &unit) {
		if (!UnitControl::IsCanAtt(unit)) cannotAttack.push_back(ThisFight::Code(unit));
		if (!UnitControl::IsCanUseSkill(unit)) cannotUseSkills.push_back(ThisFight::Code(unit));
	});
}

// Both lists are added to, not cleared. The player's side goes in first and so wins ties in speed.
// A unit that sees too little although something alters its view ends up in neither list.
void FightOrder::GetFightOrder(NewFightData &fightData, Entries &order, Entries &noView) {
	ThisFight::Scope scope(fightData);
	for (bool players : {true, false}) {
		int front = FrontColumn(fightData, players);
		ForEntries(fightData.Side(players), [&](FightUnit &unit, OrderEntry entry) {
			if (SeesFrom(unit, front)) {
				if (HasATurn(unit)) AddTurns(fightData, unit, entry, order);
			} else if (UnitControl::GetViewAdd(unit) == 0) {
				// The document ends such an entry with "_100".
				noView.push_back({entry.UnitType, entry.Column, entry.Index, 100, 100, 4});
			}
		});
	}
}

FightOrder::Entries FightOrder::GetSkillFightOrder(NewFightData &fightData) {
	Entries order;
	for (bool players : {true, false}) {
		ForEntries(fightData.Side(players), [&](FightUnit &unit, OrderEntry entry) {
			entry.Speed = Speed(fightData, unit);
			PutinOrder(order, entry);
		});
	}
	return order;
}

void FightOrder::PutinOrder(Entries &order, const OrderEntry &entry) {
	// Expects a list that is already sorted. Into speeds 90, 70, a new 80 goes between them and a
	// new 70 to the end.
	order.insert(std::ranges::find_if(order, [&](const OrderEntry &other) { return other.Speed < entry.Speed; }),
	             entry);
}
