/*
 * Rolls single attacks between invaders, defences, houses, pets and working buildings. Each side
 * is wrapped as a function from attribute number to value, so that one routine can roll every
 * pairing. Most of those values come from caches that are filled at the first question and emptied
 * together by ClearCache. A change to a unit's attributes therefore has no effect on cached values
 * until then.
 */
#include "game/fight/encounters/rules/InvasionRolls.h"

#include "engine/base/Global.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/HomeBuildModule.h"
#include "game/save/GameEnd.h"
#include "game/units/Attributes.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"

#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <unordered_map>

using namespace Attributes;

namespace {

enum { AccuracyAdded = 15, EvasionAdded = 16, CritChanceAdded = 23, CritPowerAdded = 24, ToughnessAdded = 25 };

/// Attributes by unit. A key that is a shared pointer keeps its record alive, so no other can come to its address.
template<class Key> struct Kept {
	std::unordered_map<Key, std::array<std::optional<float>, GroupVision + 1>> values;

	template<class Work> float Get(const Key &unit, int id, Work work) {
		if (id < 0 || id > GroupVision) return work();
		// An empty optional means not yet worked out, so an attribute that is 0 is kept as well.
		std::optional<float> &value = values[unit][size_t(id)];
		if (!value) value = work();
		return *value;
	}
};

struct Caches {
	Kept<std::shared_ptr<MonsterInfo>> monsters;
	// Keyed by the number of the build, so all defences with the same number share one set of
	// values.
	Kept<int> defences;
	Kept<std::shared_ptr<HomeBuildInfo>> houses;
	// Two caches, because the same attribute number can have one value from the base rule and
	// another from the fight rule.
	Kept<std::shared_ptr<Pet>> pets, fightingPets;
};
Global<Caches> caches;
const GameEnd forgetRolls(InvasionRolls::ClearCache);

/// A unit's attribute by its number.
using Fighter = std::function<float(int)>;

Fighter Of(InvasionRolls::Invader monster) {
	// Holds a reference to the caller's pointer, not a copy, so the result must not outlive the
	// argument. Within a single call of Roll it does not.
	return [&monster](int id) { return InvasionRolls::Monster_GetMonsterAttrib(monster, id); };
}

Fighter Of(const DefenseBuild &build) {
	return [&build](int id) { return InvasionRolls::DefendBuildModule_GetDefendBuildAttrib(build.ID, id); };
}

/// A phantom hits half as hard and has no defence.
Fighter Of(InvasionRolls::Guard pet) {
	return [&pet](int id) {
		if (!IsAttack(id) && !IsDefence(id)) return InvasionRolls::PetData_GetBaseAttrib(pet, id);
		// An attack of 40 counts as 20 for a phantom, and its defence as 0; accuracy, evasion and
		// the other attributes stay whole.
		float share = !pet->IsPhantoms ? 1 : IsAttack(id) ? 0.5f : 0;
		return share * InvasionRolls::PetData_GetPetFightAttrib(pet, id);
	};
}

/// With `defencesAddUp`, what a defence has to spare helps against the other kinds of attack.
Blow Roll(const Fighter &attacker, const Fighter &target, bool defencesAddUp = false) {
	if (!FightRule::IsAccuracy(attacker(AccuracyAdded), target(EvasionAdded))) return {};
	float damage = 0;
	for (int id = FirstAttack; id <= LastAttack; id++) {
		float through = attacker(id) - target(id - FirstAttack + FirstDefence);
		// Attacks of 10 and 4 against defences of 6 and 9 give 4 + 0 = 4 when kept apart, but 4 -
		// 5 = -1 when they add up.
		damage += defencesAddUp ? through : std::max(through, 0.0f);
	}
	// The random part is added before the floor, so it can lift a small negative sum above 0, and
	// a critical hit multiplies it too.
	damage = std::max(damage + float(Random::Range(0, 3)), 0.0f);
	bool isCritical = FightRule::IsCrit(attacker(CritChanceAdded), target(ToughnessAdded));
	// Critical power is a percentage: 150 turns a damage of 7 into 10.5, which is cut to 10.
	return {true, isCritical, Truncate(isCritical ? damage * attacker(CritPowerAdded) / 100 : damage)};
}

} // namespace

float InvasionRolls::Monster_GetMonsterAttrib(Invader Mon, int AttribID) {
	return caches->monsters.Get(Mon, AttribID, [&] { return Monster::GetMonsterAttrib(*Mon, AttribID); });
}

float InvasionRolls::DefendBuildModule_GetDefendBuildAttrib(int BuildID, int AttribID) {
	return caches->defences.Get(BuildID, AttribID,
	                            [&] { return DefendBuildModule::GetDefendBuildAttrib(BuildID, AttribID); });
}

float InvasionRolls::HomeBuildModule_GetBuildAttrib(House build, int AttribID) {
	return caches->houses.Get(build, AttribID, [&] { return HomeBuildModule::GetBuildAttrib(*build, AttribID); });
}

float InvasionRolls::PetData_GetBaseAttrib(Guard pet, int AttribID) {
	return caches->pets.Get(pet, AttribID, [&] { return PetData::GetBaseAttrib(*pet, AttribID, true); });
}

float InvasionRolls::PetData_GetPetFightAttrib(Guard pet, int AttribID) {
	return caches->fightingPets.Get(pet, AttribID, [&] { return PetData::GetPetFightAttrib(*pet, AttribID); });
}

// Also lets go of the shared pointers used as keys, so that records nobody else holds are freed.
void InvasionRolls::ClearCache() { caches = Caches(); }

Blow InvasionRolls::MonsterVsDefendBuildAtt(Invader mInfo, const DefenseBuild &defendBuild) {
	return Roll(Of(mInfo), Of(defendBuild));
}

Blow InvasionRolls::MonsterVsHomeBuildAtt(Invader mInfo, House Build) {
	// A house has defences only. It answers 0 for evasion and toughness, so just the monster's own
	// numbers count in those two rolls.
	return Roll(Of(mInfo), [&](int id) { return IsDefence(id) ? HomeBuildModule_GetBuildAttrib(Build, id) : 0; });
}

// The one pairing in which defences add up; when the pet strikes back, each kind of attack is held
// against its own defence.
Blow InvasionRolls::MonsterVsHomePetAtt(Invader mInfo, Guard pet) { return Roll(Of(mInfo), Of(pet), true); }

Blow InvasionRolls::DefendBuildVsMonsterAtt(Invader mInfo, const DefenseBuild &defendBuild) {
	return Roll(Of(defendBuild), Of(mInfo));
}

Blow InvasionRolls::FunctionBuildVsMonsterAtt(const FunctionBuild &FBuild, Invader mInfo) {
	// The attributes of a working building are not cached, but asked for again at each attack.
	return Roll([&](int id) { return BuildGenerate::GetBuildAttrib(&FBuild, id); }, Of(mInfo));
}

Blow InvasionRolls::HomePetVsMonsterAtt(Invader mInfo, Guard pet) { return Roll(Of(pet), Of(mInfo)); }
