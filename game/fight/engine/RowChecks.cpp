/*
 * Finds skill rows that cannot work, and guards the places in one column of a line-up.
 * FaultySkills checks each skill for too few or non-finite parameters, then follows two kinds of
 * links, expansions and listed skills, with the same search; one skill can yield several faults.
 * Column stands apart and gathers the taken lines as units are placed.
 */
#include "game/fight/engine/RowChecks.h"

#include "engine/base/Texts.h"
#include "game/fight/engine/skills/Effects.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace RowChecks {
namespace {

size_t ParametersNeeded(const SkillFacts &skill) {
	using namespace Effects;
	static const std::vector<int> byCount[] = {
	    {Reach, Overreach, Strikes, WildCard, Freeze, Cleanse, Dispel, RemoveListed, Halo, DetonatingHalo},
	    {DragonPride, Guard, Sheltered, DamageCap, ChanceBlow, SevereWound},
	    {Heal,     HealByHp, Hurt,      HurtByHp, Revive,        Soften,          Expose,
	     FarSight, Blind,    LifeSteal, Pierce,   TrueDamage,    DefenceToDamage, Reflect,
	     Brink,    Disarm,   Silence,   Stun,     ConfuseAttack, ConfuseSkills,   Assimilate},
	    {Raise, Lower, Anger, Reduce, Fission, AssimilateIfWeaker},
	    {AttributeSwitch, Resist},
	    {WeakenTaken, WeakenGiven}};
	if (skill.effect == Sink || skill.effect == Collapse) return skill.alwaysOn ? 2 : 0;
	// The position in byCount is the number of parameters less one: Guard stands in the second
	// list and needs 2. An effect in none of them needs 0.
	for (size_t i = 0; i < std::size(byCount); i++)
		if (std::ranges::count(byCount[i], skill.effect)) return i + 1;
	return 0;
}

std::vector<int> Expansion(const SkillFacts &skill) {
	return skill.expansion ? std::vector{skill.expansion} : std::vector<int>();
}

std::vector<int> Listed(const SkillFacts &skill) {
	std::vector<int> ids;
	if (Effects::ListsSkills(skill.effect))
		for (float id : skill.parameters) ids.push_back(Truncate(id));
	return ids;
}

// Walks the links from start with a stack; start itself must be in the map. The set keeps a circle
// that does not pass through start from running on for ever, and unknown ids are dead ends. With
// links from 5 to 7 and from 7 to 5, the search from 5 returns true.
bool LeadsBack(const std::map<int, SkillFacts> &skills, int start, std::vector<int> (*next)(const SkillFacts &)) {
	std::set<int> seen;
	for (std::vector<int> open = next(skills.at(start)); !open.empty();) {
		int id = open.back();
		open.pop_back();
		if (id == start) return true;
		auto skill = skills.find(id);
		if (skill == skills.end() || !seen.insert(id).second) continue;
		for (int further : next(skill->second)) open.push_back(further);
	}
	return false;
}

} // namespace

std::vector<SkillFault> FaultySkills(const std::map<int, SkillFacts> &skills) {
	std::vector<SkillFault> faults;
	for (const auto &[id, skill] : skills) {
		if (size_t needed = ParametersNeeded(skill); skill.parameters.size() < needed)
			faults.push_back({id, "effect_para", Format("effect {0} needs {1} parameters", skill.effect, needed)});
		if (!std::ranges::all_of(skill.parameters, [](float value) { return std::isfinite(value); }))
			faults.push_back({id, "effect_para", "one is no number"});
		if (LeadsBack(skills, id, Expansion)) faults.push_back({id, "expand_passivity_id", "leads back to this skill"});
		if (LeadsBack(skills, id, Listed)) faults.push_back({id, "effect_para", "leads back to this skill"});
	}
	return faults;
}

const char *Column::Place(int firstLine, int size) {
	constexpr int Lines = 4;
	if (firstLine < 1 || size < 1 || firstLine - 1 > Lines - size) return "leaves the grid";
	unsigned lines = ((1u << size) - 1) << (firstLine - 1);
	if (taken & lines) return "overlaps another";
	taken |= lines;
	return nullptr;
}

} // namespace RowChecks
