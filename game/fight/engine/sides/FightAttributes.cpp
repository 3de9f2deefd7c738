/*
 * Works out attribute values in two layers: a base taken from prepared values, the live records or
 * the unit's AttribDic, and above it what the running fight changes. GetUnitAttrib opens a
 * ThisFight scope, from which the parts it calls read the round and the fight data. The layers can
 * call each other in a ring, as a switch on one attribute reads the current value of another
 * through GetUnitAttrib, so circles of switches are looked for first. Race factors and names come
 * straight from the tables.
 */
#include "game/fight/engine/sides/FightAttributes.h"

#include "game/app/text/DescFormat.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/rounds/UnitControl.h"
#include "game/fight/engine/sides/EnemySide.h"
#include "game/fight/engine/sides/PreparedUnit.h"
#include "game/fight/engine/skills/SkillDispatch.h"
#include "game/fight/engine/skills/SkillEffects.h"
#include "game/fight/engine/skills/Sources.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "tables/group_monster_def.h"
#include "tables/pet_def.h"
#include "tables/race_def.h"
#include "tables/role_def.h"

#include <algorithm>
#include <cmath>

using namespace Attributes;

// The base

namespace {

bool IsSum(int id) { return id == AllAttacks || id == AllDefences; }

// Whatever is not AllAttacks is taken as the defences. WholePart is applied once, to the total, so
// the fractions of the single values still add up.
template<class Value> float Sum(int all, Value &&value) {
	float sum = 0;
	for (int id = all == AllAttacks ? FirstAttack : FirstDefence; id <= (all == AllAttacks ? LastAttack : LastDefence);
	     id++)
		sum += value(id);
	return WholePart(sum);
}

/// Of four factors on hit points, attack, defence and speed; fewer count as none.
float FactorOn(int id, std::span<const float> factors) {
	// Each single attack shares the second factor and each single defence the third. With {2, 1.5,
	// 1, 1} an attack of 100 becomes 150; an attribute without a place keeps its value.
	int place = id == Hp ? 0 : IsAttack(id) ? 1 : IsDefence(id) ? 2 : id == AttackSpeed ? 3 : -1;
	return place >= 0 && factors.size() > 3 ? factors[place] : 1;
}

// Keeps a missing entry apart from a bad one: nothing lets the caller go on to a sum, while a
// number that is not finite counts as 0.
std::optional<float> Written(const FightUnit &unit, int id) {
	const std::string *text = unit.AttribDic.Find(AsText(id));
	if (!text) return std::nullopt;
	float value = ToFloat(*text);
	return std::isfinite(value) ? value : 0;
}

float OfHero(int id) {
	return id == AllAttacks    ? Hero::GetHeroAtt(true)
	       : id == AllDefences ? Hero::GetHeroDefend(true)
	                           : Hero::GetHeroAttrib(id);
}

float OfPet(Pet &pet, int id) {
	if (id == AllAttacks) return PetData::GetPetAtt(pet, true);
	return id == AllDefences ? PetData::GetPetDefend(pet, true) : PetData::GetBaseAttrib(pet, id, true);
}

/// Nothing where the unit has no record to tell it.
std::optional<float> FromRecord(const NewFightData &fight, const FightUnit &unit, int id) {
	// A negative UnitIndex turns into a huge number here, so the range checks below refuse it too.
	auto index = size_t(unit.UnitIndex);
	switch (unit.UnitType) {
	case UnitTypes::Hero: return OfHero(id);
	case UnitTypes::Pet:
	case UnitTypes::OwnPetAsEnemy:
		return index < fight.UnitList.size() ? OfPet(*fight.UnitList[index], id) : Written(unit, id).value_or(0);
	case UnitTypes::Monster:
		// A monster has no ready sums. Returning nothing makes GetUnitBaseAttrib add up the single
		// attributes, each with its own factors and its own floor of 0, unless AttribDic holds the
		// sum.
		if (index >= fight.MonsterUnitList.size() || IsSum(id)) return std::nullopt;
		// Both sets of factors multiply: 100 with 1.5 from the unit and 1.2 from growth gives 180.
		return std::max(Monster::GetMonsterAttrib(*fight.MonsterUnitList[index], id) *
		                    FactorOn(id, unit.NewFightAttPara) * FactorOn(id, EnemySide::GrowthFactors(fight)),
		                0.0f);
	default: return std::nullopt;
	}
}

} // namespace

// The first source that knows the attribute wins: prepared values, then records, then AttribDic. A
// sum that none of them holds is built from its parts by calling this again for each, and a single
// attribute that none holds is 0.
float FightAttributes::GetUnitBaseAttrib(NewFightData &fightData, FightUnit &unit, int AttribID) {
	if (const PreparedUnit *prepared = ThisFight::Prepared(unit))
		if (const float *value = prepared->BaseAttribute(AttribID)) return *value;
	// With server data the records are passed over, so values come from AttribDic, even for unit
	// types that have a record.
	if (auto value = fightData.IsUseServerData ? std::nullopt : FromRecord(fightData, unit, AttribID)) return *value;
	if (auto value = Written(unit, AttribID)) return *value;
	return IsSum(AttribID) ? Sum(AttribID, [&](int id) { return GetUnitBaseAttrib(fightData, unit, id); }) : 0;
}

// Knows no fight, so unlike the base of a unit it leaves out the growth factors and has no floor
// at 0.
float FightAttributes::GetMonsterAttrib(MonsterInfo &monster, int AttribID) {
	if (IsSum(AttribID)) return Sum(AttribID, [&](int id) { return GetMonsterAttrib(monster, id); });
	return Monster::GetMonsterAttrib(monster, AttribID) * FactorOn(AttribID, monster.NewFightAttPara);
}

// What the fight makes of it

float FightAttributes::GetUnitAttrib(NewFightData &fightData, FightUnit &unit, int AttribID) {
	// Has to open before the calls below, because GetAttribAdd and SwitchAttrib ask ThisFight for
	// the round and the data.
	ThisFight::Scope scope(fightData);
	// An imposed value replaces everything, including talismans and totems; -1 means that there is
	// none.
	if (float imposed = AttribAssimilation(unit, AttribID); imposed >= 0) return imposed;
	float value = GetUnitBaseAttrib(fightData, unit, AttribID);
	if (unit.UnitType > UnitTypes::Monster && unit.UnitType != UnitTypes::OwnPetAsEnemy) return std::max(value, 0.0f);

	// The order matters: the share of a switch also applies to what was added, and the blessing is
	// reckoned from that result. Without a blessing, base 100, 20 added and a share of 0.5 give
	// 180, and an erosion of 30 leaves 150.
	value += GetAttribAdd(unit, AttribID);
	value *= 1 + SwitchAttrib(unit, AttribID);
	if (!fightData.IsUseServerData) value += TalismanModule::Blessing(unit, AttribID, value);
	if (const float *eroded = unit.TotemReduceAttribDic.Find(AttribID)) value -= *eroded;
	return WholePart(std::max(value, 0.0f));
}

/// Spares most reads of a simulation the walk over the unit's skills.
static bool SkillsMayChangeAttributes(const FightUnit &unit) {
	// A unit that was not prepared has to be walked, so the answer for it is yes.
	const PreparedUnit *prepared = ThisFight::Prepared(unit);
	return !prepared || prepared->changesAttributes;
}

// Adds up four sources: running buffs, the halos of the current round, the species skill and the
// unit's own skills that are always on. The result is an amount, not a share, and can be negative.
float FightAttributes::GetAttribAdd(FightUnit &unit, int AttribID) {
	using Effects::Lower, Effects::Raise;
	auto changesIt = [&](const Skill &skill) {
		return IsOneOf(skill.effect, {Raise, Lower}) && (skill.P(0) == float(AttribID) || skill.P(0) == EveryAttribute);
	};
	// The unit is both the one who acts and the one who is acted on.
	auto own = [&](const Skill &skill, float factor) {
		return SkillEffects::EffectType_1And2_1({skill, unit, unit, 0, factor}, AttribID, Effects::Beneficial);
	};
	float sum = 0;
	ForBuffs(unit, {Raise, Lower}, [&](auto &buff, const Skill &skill) {
		if (changesIt(skill)) sum += SkillDispatch::BuffEffect(buff, 0);
	});
	if (auto *halos = unit.HaloSkillDic.Find(ThisFight::Round()))
		for (const HaloSkillData &granted : *halos)
			if (const Skill *skill = Skill::Find(granted.SkillID); skill && changesIt(*skill)) sum += own(*skill, 1);
	if (const Skill *dragon = UnitSkills::SpeciesSkill(unit); dragon && dragon->Whole(0) == AttribID)
		sum += SkillEffects::EffectType_10102(unit, *dragon, AttribID);
	// The shortcut may stand only here: it speaks for the unit's own skills, and buffs, halos and
	// the species skill are already in the sum.
	if (!SkillsMayChangeAttributes(unit)) return sum;
	for (auto [skill, factor] : UnitSkills::GetUnitSkillIds(unit, Occasions::RoundStart))
		if (skill->overlay == Skill::AlwaysOn && changesIt(*skill) &&
		    UnitSkills::SkillTrigger(*skill, ThisFight::Round()))
			sum += own(*skill, factor);
	return sum;
}

/// The skill by which that attribute of the unit follows another.
static const Skill *SwitchOf(const FightUnit &unit, int id) {
	// P(2) names the attribute that follows and P(0) the one it follows. The first fitting skill
	// that is not disabled wins.
	for (auto [skill, factor] : UnitSkills::GetUnitSkillIds(unit, std::nullopt))
		if (skill->IsAlwaysOn(Effects::AttributeSwitch) && skill->P(2) == float(id) &&
		    !UnitSkills::IsDisabled(unit, *skill))
			return skill;
	return nullptr;
}

// Walks from switch to switch until the first one's attribute turns up as a source. If attack
// follows defence and defence follows attack, the second step finds it. Without this test
// SwitchAttrib and GetUnitAttrib would call each other endlessly. The list of seen skills ends the
// walk in a circle that does not contain the first.
static bool FollowsItself(const FightUnit &unit, const Skill &first) {
	std::vector<const Skill *> seen;
	for (const Skill *skill = &first; skill && !std::ranges::count(seen, skill);
	     skill = SwitchOf(unit, skill->Whole(0))) {
		if (skill->Whole(0) == first.Whole(2)) return true;
		seen.push_back(skill);
	}
	return false;
}

float FightAttributes::SwitchAttrib(FightUnit &unit, int AttribID) {
	// However far the source moves, a tenth of the attribute remains.
	constexpr float LargestLoss = -0.9f;
	if (!UnitSkills::HasSkillSet(unit) || !UnitControl::IsCanUseSkill(unit)) return 0;
	const Skill *skill = SkillsMayChangeAttributes(unit) ? SwitchOf(unit, AttribID) : nullptr;
	if (!skill || skill->P(1) == 0 || FollowsItself(unit, *skill)) return 0;

	// Hit points count by the share lost, so 30 damage of 100 is 0.3. Other sources count by their
	// change since the start of the fight: from 200 to 250 is 0.25. Without a start value, or with
	// one of 0, nothing changes.
	int source = skill->Whole(0);
	const float *start = unit.FightStartAttribDic.Find(source);
	float change = 0;
	if (source == Hp && unit.MaxHp > 0)
		change = unit.Damage / float(unit.MaxHp);
	else if (start && *start != 0)
		change = (GetUnitAttrib(ThisFight::Data(), unit, source) - *start) / *start;
	return std::max(change / skill->P(1) * (skill->P(2) + skill->P(4) * float(unit.UnitLv)), LargestLoss);
}

// Of several imposed values the lowest wins, so 80 and 50 give 50. Results of 0 or less are passed
// over, which keeps -1 free to mean none.
float FightAttributes::AttribAssimilation(FightUnit &unit, int AttribID) {
	using Effects::Assimilate, Effects::AssimilateIfWeaker;
	int lowest = -1;
	auto consider = [&](const Skill &skill, int value) {
		// The two effects keep the attribute in different places: Assimilate in the first
		// parameter, AssimilateIfWeaker in the second.
		if (value > 0 && skill.Whole(skill.effect == Assimilate ? 0 : 1) == AttribID && (lowest < 0 || value < lowest))
			lowest = value;
	};
	ForBuffs(unit, {Assimilate, AssimilateIfWeaker},
	         [&](auto &buff, const Skill &skill) { consider(skill, buff.CalculationResult); });
	ForPassives(unit, {Assimilate, AssimilateIfWeaker}, [&](auto &passive, const Skill &skill) {
		consider(skill, passive.CalculationResult);
		if (lowest > 0) ThisFight::NoteHint(unit, skill.Name());
	});
	return float(lowest);
}

// Races count from 1 and the column from 0, so race 3 reads entry 2. No race, no row or a race
// beyond the column leaves the damage as it is.
static float RaceFactor(int own, int other, CSV::Floats (CSV::race_def::*column)() const) {
	auto *race = own != 0 ? CSV::race_def::Find(own) : nullptr;
	return race && other >= 1 && other <= (race->*column)().size() ? (race->*column)()[other - 1] : 1;
}

float FightAttributes::GetFightRaceAttPara(const FightUnit &att, const FightUnit &def) {
	return RaceFactor(att.UnitRace, def.UnitRace, &CSV::race_def::race_damage_para);
}

// The row is the defender's here and the attacker's race picks the entry, the reverse of the
// function above.
float FightAttributes::GetFightRaceDefendPara(const FightUnit &att, const FightUnit &def) {
	return RaceFactor(def.UnitRace, att.UnitRace, &CSV::race_def::race_reduction_para);
}

std::string FightAttributes::GetUnitName(const FightUnit &unit) {
	if (UnitTypes::IsPet(unit.UnitType)) {
		auto *species = CSV::pet_def::Get(unit.UnitID);
		return species ? DescFormat::GetDesc(species->pet_name()) : "";
	}
	if (UnitTypes::IsHero(unit.UnitType)) {
		auto *role = CSV::role_def::Get(unit.UnitID);
		return role ? DescFormat::GetDesc(role->role_name()) : "";
	}
	// Whatever is neither pet nor hero is looked up as a monster, by resTabID and not by UnitID.
	auto *monster = CSV::group_monster_def::Get(unit.resTabID);
	return monster ? DescFormat::GetDesc(monster->name()) : "";
}
