/*
 * Picks the units that a normal attack hits by trying sources in a fixed order. Confusion comes
 * first, then a taunt, then pursued units, then marked ones, and last a search over the enemy's
 * grid. Choosing is not a pure query: it can end a taunt and renew the pursued units stored on the
 * attacker. Targets are raw pointers to units of the current fight, while the pursuit list keeps
 * their codes between calls.
 */
#include "game/fight/engine/attacks/AttackTargets.h"

#include "game/fight/engine/rounds/FightOrder.h"
#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/engine/skills/SkillTargets.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_def.h"

#include <algorithm>

using namespace Effects;

constexpr int LastColumn = NewFightUnitCode::Columns - 1, Lines = NewFightUnitCode::Lines;

FightUnits AttackTargets::GetGeneralAttackTarget(FightUnit &attacker) {
	int count = GetGetGeneralAttackTargetNum(attacker);
	// Confusion settles the matter even when it finds no ally, and the attack then has no target.
	if (const Skill *confusion = UnitControl::TargetTransfer(attacker, UnitControl::Deed::Attack)) {
		FightUnits allies = SkillTargets::ChooseTarget(attacker, ThisFight::Data().Side(attacker.IsPlayers()),
		                                               *confusion, {.count = count, .withOwner = false});
		// However many the attacker could hit, a confused one strikes a single ally.
		if (allies.size() > 1) allies.resize(1);
		return allies;
	}
	if (PassiveEffectsData *taunt = FirstPassive(attacker, {Taunt})) {
		if (FightUnit *taunter = ThisFight::Unit(taunt->AttTarget); taunter && !taunter->IsDead()) return {taunter};
		// The taunter is dead or gone, so the taunt's end is put in the past, in round 5 to round
		// 4, and the normal choice follows.
		taunt->EndRound = ThisFight::Round() - 1;
	}
	return GetFightTarget(attacker, count);
}

int AttackTargets::GetGetGeneralAttackTargetNum(FightUnit &attacker) {
	auto *weapon =
	    attacker.UnitType == UnitTypes::Hero ? CSV::equipment_def::Find(HeroInfo::EquipArray()[0].ID) : nullptr;
	// A weapon with its own number overrides fission, and one with 0 leaves the matter to it.
	if (weapon && weapon->enemies_attacked_number() > 0) return weapon->enemies_attacked_number();
	return Truncate(FissionNum(attacker));
}

float AttackTargets::FissionNum(FightUnit &attacker) {
	auto skills = UnitSkills::IsHavePassiveSkills(attacker, Fission, false);
	float own = skills.empty() ? 0 : skills.back()->P(0);
	// The larger of buff and passive skill counts, they don't add up. Among several passive skills
	// the last one speaks, and with no source at all the number is 1.
	if (auto buff = FirstBuff(attacker, Fission)) return std::max(own, Skill::Find(buff->ID)->P(0));
	return skills.empty() ? 1 : own;
}

/// From one column backwards, and in each from the attacker's own line outwards.
static FightUnits Nearest(FightUnit &attacker, int firstColumn, int count) {
	const NewFightData &fight = ThisFight::Data();
	bool players = !attacker.IsPlayers();
	int aim = attacker.Size > 1 ? (attacker.StartPoint + attacker.Size) / 2 : attacker.StartPoint;
	FightUnits targets;
	auto consider = [&](int column, int line) {
		int cell = line >= 0 && line < Lines ? fight.Matrix(players)[line][column] : 0;
		FightUnit *unit = cell > 0 ? fight.UnitAt(players, column, NewFightUnitCode::IndexOf(cell)) : nullptr;
		// A unit can turn up in more than one cell, and the first cell is looked at twice, so
		// those already listed are passed over.
		if (!unit || unit->IsDead() || unit->IsAtTheBrink() || std::ranges::count(targets, unit)) return;
		if (UnitControl::TargetIsCanBeFind(attacker, *unit)) targets.push_back(unit);
	};
	// Done before the count is tested, so a unit straight ahead is hit even with a count of 0.
	consider(firstColumn, aim);
	for (int column = firstColumn; column <= LastColumn; column++) {
		for (int step : {0, -1, 1, -2, 2, -3, 3}) {
			if (int(targets.size()) >= count) return targets;
			consider(column, aim + step);
		}
	}
	return targets;
}

FightUnits AttackTargets::GetFightTarget(FightUnit &attacker, int count) {
	FightUnits pursued = GetPursuitTarget(attacker);
	// This filters a local copy. The attacker's stored codes stay, so a pursued unit that can't be
	// reached now may be hit later.
	std::erase_if(pursued, [&](FightUnit *unit) {
		return !FightOrder::IsCanView(attacker, *unit) || !UnitControl::TargetIsCanBeFind(attacker, *unit);
	});
	// All pursued units are returned, whatever the count.
	if (!pursued.empty()) return pursued;
	if (FightUnits marked = GetSkill19001Target(attacker, count); !marked.empty()) return marked;

	const NewFightData &fight = ThisFight::Data();
	bool players = !attacker.IsPlayers();
	int front =
	    FightGrid::GetEnemyFirstColumn(fight.Matrix(players), players ? UnitTypes::Hero : UnitTypes::Monster, attacker);
	// Without a reach buff GetAttTargetColumn gives -1 and the front wins. The upper bound keeps
	// the column inside the matrix.
	int column = std::min(std::max(front, GetAttTargetColumn(attacker, front)), LastColumn);
	return fight.Side(players).Contains(column) ? Nearest(attacker, column, count) : FightUnits();
}

FightUnits AttackTargets::GetPursuitTarget(FightUnit &attacker) {
	FightUnits targets;
	for (int code : attacker.pursuitTarget.Targets)
		if (FightUnit *unit = ThisFight::Unit(code); unit && !unit->IsDead()) targets.push_back(unit);
	// New units are chosen once none of the old is alive. Until then the survivors stay and
	// EndRound is left alone.
	if (targets.empty()) {
		UnitSkillList skills = UnitSkills::OwnSkills(attacker, std::nullopt);
		auto pursuit = std::ranges::find_if(skills, [](UnitSkill one) { return one.skill->IsAlwaysOn(Pursuit); });
		if (pursuit == skills.end()) return {};
		targets = SkillTargets::GetSkillTarget(attacker, *pursuit->skill);
		attacker.pursuitTarget.EndRound = ThisFight::Round();
	}
	attacker.pursuitTarget.Targets = ThisFight::Codes(targets);
	return targets;
}

FightUnits AttackTargets::GetSkill19001Target(FightUnit &attacker, int count) {
	for (auto [skill, factor] : UnitSkills::OwnSkills(attacker)) {
		if (skill->effect != Mark || !UnitSkills::SkillTrigger(*skill, ThisFight::Round())) continue;
		FightUnits marked = SkillTargets::GetSkillTarget(attacker, *skill, nullptr, count);
		// A mark without targets lets the next skill try.
		if (marked.empty()) continue;
		// The clamp stops resize from padding the list with null pointers, and turns a negative
		// count into 0.
		marked.resize(std::clamp(count, 0, int(marked.size())));
		return marked;
	}
	return {};
}

int AttackTargets::GetAttTargetColumn(const FightUnit &attacker, int front) {
	const FightMatrix &matrix = ThisFight::Data().Matrix(!attacker.IsPlayers());
	int farthest = -1;
	ForBuffs(attacker, {Reach, Overreach}, [&](auto &, const Skill &skill) {
		// The front itself counts as the first column of the reach: with front 1 and reach 3,
		// columns 2 and 3 are tried. Empty ones are passed over, and the farthest over all buffs
		// is kept.
		for (int column = front + 1; column <= LastColumn && column - front < skill.Whole(0); column++)
			if (!FightGrid::GetColumIsNull(matrix, column)) farthest = std::max(farthest, column);
	});
	return farthest;
}
