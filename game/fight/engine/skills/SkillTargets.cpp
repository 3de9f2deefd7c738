/*
 * Finds the units that a skill works on, taking its groups of targets one after another. For a
 * group picked by position the camp is settled first, by chance if either side will do; this
 * decides the side, and with the owner's place the column. The units standing there are then
 * sifted and cut down to the wanted number, by lot or by rank. Where records are wanted, a group
 * also notes what it aimed at.
 */
#include "game/fight/engine/skills/SkillTargets.h"

#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/sides/FightAttributes.h"
#include "game/fight/engine/sides/FightGrid.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Attributes.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>

using Choice = SkillTargets::Choice;

namespace {

bool IsOwnCamp(int camp) { return camp == TargetGroup::OwnSide || camp == TargetGroup::Allies; }

// The lists of types and ids are read in step, so each type needs an id at the same index. One
// match bars the unit: by its own id, or because it has unlocked that skill.
bool IsExcluded(const FightUnit &unit, const Skill &skill) {
	constexpr int ByUnit = 1, BySkill = 2;
	for (int i = 0; i < skill.row->skill_invalid_type().size(); i++) {
		int type = skill.row->skill_invalid_type()[i], id = skill.row->skill_invalid_id()[i];
		if (type == ByUnit && unit.UnitID == id) return true;
		if (type == BySkill &&
		    std::ranges::count(UnitSkills::GetUnitUnLockSkill(unit, unit.SkillSetID), id, &Skill::id))
			return true;
	}
	return false;
}

// Each value is worked out once, then sorted from high to low. With A 5, B 5 and C 7, A and C
// change places, which leaves C, B, A; a stable sort would give C, A, B and so pick other units
// when two are wanted. For the lowest, the whole order is turned round, ties included.
FightUnits Ranked(const FightUnits &candidates, const Choice &choice) {
	std::vector<std::pair<float, FightUnit *>> ranks;
	for (FightUnit *unit : candidates) ranks.emplace_back(SkillTargets::GetUnitSelectPara(*unit, choice.ranking), unit);
	// This very way of sorting decides between equals.
	for (size_t i = 0; i < ranks.size(); i++)
		for (size_t j = i + 1; j < ranks.size(); j++)
			if (ranks[i].first < ranks[j].first) std::swap(ranks[i], ranks[j]);
	if (!choice.highest) std::ranges::reverse(ranks);
	FightUnits picked;
	for (int i = 0; i < std::min(choice.count, int(ranks.size())); i++) picked.push_back(ranks[i].second);
	return picked;
}

/// The unit at the other end of the attack that is going on.
FightUnits Counterpart(const FightUnit &owner, int camp, SkillEffectsRecord &aim) {
	using enum NewFightUnitAttState;
	aim.PointToCamp = owner.IsPlayers() ? camp : camp == TargetGroup::OwnSide ? 2 : 1;
	aim.PointToType = SkillEffectsRecord::AtUnits;
	// Looks through the living only and stops at the first match, so there is one target or none.
	// An owner in any state but Att looks for a unit in Att.
	for (FightUnit *unit : SkillTargets::GetUnitNum(SkillTargets::GetSquareDicByCamp(owner, camp), Choice::AllColumns))
		if (unit->AttState == (owner.AttState == Att ? Defend : Att)) return {unit};
	return {};
}

// Needs a camp that has been through DrawCamp: only OtherSide is told apart here, and an undrawn
// "either side" would be handled as the owner's own.
int FrontColumn(FightUnit &owner, int camp, bool players) {
	const FightMatrix &matrix = ThisFight::Data().Matrix(players);
	int type = players ? UnitTypes::Hero : UnitTypes::Monster;
	if (camp == TargetGroup::OtherSide) return FightGrid::GetEnemyFirstColumn(matrix, type, owner);
	return FightGrid::GetFirstColumn(matrix, type, owner,
	                                 players ? owner.IsPlayers() : owner.UnitType == UnitTypes::Monster);
}

/// The column that a group searches; nothing when it asks for a neighbouring one that is not there.
std::optional<int> ColumnOf(FightUnit &owner, const TargetGroup &group, int camp, bool players) {
	auto filled = [&] { return FightGrid::GetAllColumn(ThisFight::Data().Matrix(players)); };
	switch (group.position) {
	case TargetGroup::SameColumn: return owner.ColumnNum;
	// group.column counts from 1, so 1 is the front column itself.
	case TargetGroup::FromFront: return FrontColumn(owner, camp, players) + group.column - 1;
	case TargetGroup::FromBack: {
		std::vector<int> columns = filled();
		int count = int(columns.size());
		// With the columns listed as 0, 1 and 3, a group.column of 1 gives column 3 and 2 gives
		// column 1; 5 is clamped to the first entry, column 0.
		return count == 0 ? Choice::AllColumns : columns[std::clamp(count - group.column, 0, count - 1)];
	}
	case TargetGroup::ColumnBefore:
	case TargetGroup::ColumnBehind: {
		std::vector<int> columns = filled();
		if (group.position == TargetGroup::ColumnBefore) std::ranges::reverse(columns);
		auto own = std::ranges::find(columns, owner.ColumnNum);
		// With 0, 2 and 3 filled and the owner in 2, the column behind is 3, and on the reversed
		// list the one before is 0. An owner at the end of the list, or whose column is not in it,
		// gets nothing.
		return columns.end() - own < 2 ? std::nullopt : std::optional(own[1]);
	}
	default: return Choice::AllColumns;
	}
}

std::optional<FightUnits> ByPosition(FightUnit &owner, const Skill &skill, const TargetGroup &group, int limit,
                                     SkillEffectsRecord &aim) {
	// Drawn once and kept, since the side, the column, the record and the owner's own eligibility
	// must all go by the same camp.
	int camp = SkillTargets::DrawCamp(group.camp);
	bool players = IsOwnCamp(camp) == owner.IsPlayers();
	std::optional<int> column = ColumnOf(owner, group, camp, players);
	if (!column) return std::nullopt;

	aim.PointToCamp = players ? 1 : 2;
	if (group.position == TargetGroup::SameColumn || group.position == TargetGroup::FromFront)
		aim.PointToType = SkillEffectsRecord::AtUnits;
	if (group.position == TargetGroup::Anywhere) {
		aim.PointToType = SkillEffectsRecord::AtSide;
		aim.PointTypeTargetNum = group.count;
	}
	// Relies on the numbering of the positions. One outside this range takes everybody in its
	// column unless a limit is given.
	bool isCounted = group.position >= TargetGroup::SameColumn && group.position <= TargetGroup::ColumnBehind;
	return SkillTargets::ChooseTarget(owner, ThisFight::Data().Side(players), skill,
	                                  {.column = *column,
	                                   .count = limit >= 1  ? limit
	                                            : isCounted ? group.count
	                                                        : 0,
	                                   .ranking = group.selection == TargetGroup::ByChance ? 0 : group.ranking,
	                                   .highest = group.highest != 0,
	                                   .withOwner = camp != TargetGroup::Allies});
}

} // namespace

FightUnits SkillTargets::GetSkillTarget(FightUnit &owner, const Skill &skill, SkillEffectsRecords *records, int limit) {
	auto *aims = records ? &(*records)[skill.effect] : nullptr;
	FightUnits targets;
	for (const TargetGroup &group : skill.groups) {
		SkillEffectsRecord aim;
		std::optional<FightUnits> picked;
		if (group.selection == TargetGroup::Counterpart) {
			picked = Counterpart(owner, DrawCamp(group.camp), aim);
		} else if (group.camp != TargetGroup::Itself) {
			picked = ByPosition(owner, skill, group, limit, aim);
			// A missing neighbour column leaves the skill without any target, even those of
			// earlier groups, whereas an empty pick just adds nobody.
			if (!picked) return {};
		} else {
			// A living owner cannot be revived. This ends the loop, so later groups are not
			// searched, but earlier targets stay.
			if (skill.effect == Effects::Revive && !owner.IsDead()) break;
			targets.push_back(&owner);
			aim.PointToType = SkillEffectsRecord::AtItself;
		}
		if (picked) targets.insert(targets.end(), picked->begin(), picked->end());
		// A group that found nobody leaves no record; the owner as target is recorded without unit
		// codes.
		if (!aims || (picked && picked->empty())) continue;
		if (picked) aim.PointToUnitCode = ThisFight::Codes(*picked);
		aims->push_back(std::move(aim));
	}
	return targets;
}

FightUnits SkillTargets::ChooseTarget(FightUnit &owner, const FightSide &side, const Skill &skill,
                                      const Choice &choice) {
	FightUnits candidates = GetUnitNum(side, choice.column, skill.effect == Effects::Revive);
	std::erase_if(candidates, [&](const FightUnit *unit) {
		if (unit == &owner && (!choice.withOwner || skill.effect == Effects::Guard)) return true;
		return IsExcluded(*unit, skill) || (unit->UnitType != owner.UnitType && unit->IsAtTheBrink());
	});
	// Settled before the units that cannot be found are dropped. With 3 wanted of 5 candidates,
	// losing 3 leaves Ranked only 2 to give.
	bool takesAll = choice.count == 0 || choice.count >= int(candidates.size());
	if (choice.ranking == 0) return takesAll ? candidates : Draw(std::move(candidates), choice.count);

	std::erase_if(candidates, [&](FightUnit *unit) {
		bool isFriend = unit->UnitType == owner.UnitType || (unit->IsPlayers() && owner.IsPlayers());
		// When all are taken, friends stay even if they cannot be found; when some are ranked,
		// friends are tested too, and only a month card's skill skips the test.
		return !(takesAll ? isFriend : skill.IsOfMonthCard()) && !UnitControl::TargetIsCanBeFind(owner, *unit);
	});
	return takesAll ? candidates : Ranked(candidates, choice);
}

FightUnits SkillTargets::Draw(FightUnits candidates, int count) {
	FightUnits picked;
	while (int(picked.size()) < count && !candidates.empty()) {
		auto drawn = candidates.begin() + ThisFight::Roll(int(candidates.size()));
		picked.push_back(*drawn);
		// Removing the drawn unit keeps it from being picked twice.
		candidates.erase(drawn);
	}
	return picked;
}

FightUnits SkillTargets::GetUnitNum(const FightSide &side, int column, bool dead) {
	constexpr int Last = NewFightUnitCode::Columns - 1;
	FightUnits units;
	auto take = [&](int wanted) {
		for (const auto &[key, list] : side)
			if (wanted == Choice::AllColumns || key == wanted)
				for (const auto &unit : list)
					if (unit->IsDead() == dead) units.push_back(unit.get());
	};
	units.reserve(side.size() * NewFightUnitCode::Lines);
	// AllColumns is -1 and so takes this branch as well. From the last column on, the search moves
	// forward until a column holds somebody in the wanted state, living or dead.
	if (column < Last)
		take(column);
	else
		for (int behind = Last; behind >= 0 && units.empty(); behind--) take(behind);
	return units;
}

float SkillTargets::GetUnitSelectPara(FightUnit &unit, int ranking) {
	enum { MaxHp = 1, HpLeft, ShareLeft, Attack, Defence, Speed };
	auto attribute = [&](int id) { return FightAttributes::GetUnitAttrib(ThisFight::Data(), unit, id); };
	switch (ranking) {
	case MaxHp: return float(unit.MaxHp);
	case HpLeft: return unit.HpLeft();
	case ShareLeft: return unit.MaxHp > 0 ? unit.HpLeft() / float(unit.MaxHp) * 100 : 0;
	case Attack: return attribute(Attributes::AllAttacks);
	case Defence: return attribute(Attributes::AllDefences);
	case Speed: return attribute(Attributes::AttackSpeed);
	default: return 0;
	}
}

FightSide &SkillTargets::GetSquareDicByCamp(const FightUnit &unit, int camp) {
	// Two equal answers mean the players' side: a player aiming at its own camp, or a monster
	// aiming at the other.
	return ThisFight::Data().Side(IsOwnCamp(camp) == unit.IsPlayers());
}

int SkillTargets::DrawCamp(int camp) { return camp == TargetGroup::EitherSide ? 1 + ThisFight::Roll(2) : camp; }
