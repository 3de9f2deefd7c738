/*
 * Sorts the assists that a level names into lists for buildings and for pets, once, in the
 * constructor. Afterwards the lists are only read here: DamagPara looks up a factor for a blow,
 * and Text puts all three kinds into words. An unknown level leaves them empty, which means a
 * factor of 1 and no text.
 */
#include "game/home/invasion/rules/LevelAssists.h"

#include "engine/base/OrderedMap.h"
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/units/PetData.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_level_cheat.h"

namespace {

enum Assists { Idle = 1, Passable, Weak };
// Unnumbered entries count on from the one before, so DoNothing is 1940 and Beware 1942. An entry
// put in between would shift those after it.
enum { WalkThrough = 1939, DoNothing, TakeMore, Beware, FullStop = 5902 };

std::vector<std::string> Names(const std::vector<int> &buildingTypes, const std::vector<int> &petTypes) {
	std::vector<std::string> names;
	for (int type : buildingTypes) names.push_back(BuildGenerate::GetBuildTypeDesc(type));
	for (int type : petTypes) names.push_back(PetData::GetPetTypeString(type));
	return names;
}

} // namespace

LevelAssists::LevelAssists(int Lv) {
	constexpr int OnBuildings = 1;
	auto *level = CSV::animal_attack_level::Find(Lv);
	if (!level) return;
	for (int id : level->level_cheat()) {
		// An id of 0 is an unused place in the level's list and is not looked up.
		auto *row = id ? CSV::animal_attack_level_cheat::Get(id) : nullptr;
		if (!row) continue;
		// Every target other than OnBuildings counts as pets.
		Side &side = row->target() == OnBuildings ? buildings : pets;
		if (row->effect() == Idle) side.idle.push_back(row->target_para());
		if (row->effect() == Passable) side.passable.push_back(row->target_para());
		if (row->effect() == Weak) side.weak.push_back({row->target_para(), row->effect_para()});
	}
}

int LevelAssists::Side::DamagPara(int type) const {
	// The first match wins and factors do not add up, so the order of the level's list matters:
	// with {0, 2} before {5, 3}, type 5 gets 2; the other way round it gets 3.
	for (const Weakness &weakness : weak)
		if (weakness.type == 0 || weakness.type == type) return weakness.factor;
	return 1;
}

std::string LevelAssists::Text() const {
	auto listed = [](const std::vector<std::string> &names) { return Join(names, Punctuation::Also()); };
	std::vector<std::string> clauses;
	if (auto names = Names(buildings.passable, pets.passable); !names.empty())
		clauses.push_back(Word(WalkThrough) + listed(names));
	if (auto names = Names(buildings.idle, pets.idle); !names.empty())
		clauses.push_back(Format(Word(DoNothing), listed(names)));

	// Types with the same factor share one clause, buildings named before pets: two types at 2 and
	// one at 3 make two clauses.
	OrderedMap<int, std::vector<std::string>> byFactor;
	for (auto [type, factor] : buildings.weak) byFactor[factor].push_back(BuildGenerate::GetBuildTypeDesc(type));
	for (auto [type, factor] : pets.weak) byFactor[factor].push_back(PetData::GetPetTypeString(type));
	for (auto &[factor, names] : byFactor) clauses.push_back(Format(Word(TakeMore), listed(names), factor));

	return clauses.empty()
	           ? ""
	           : Word(Beware) + DescFormat::GetDesc("，#，#: ") + Join(clauses, Punctuation::Comma()) + Word(FullStop);
}
