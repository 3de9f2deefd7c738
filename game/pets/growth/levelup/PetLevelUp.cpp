/*
 * Works out what levels cost and applies them. Planning leaves the pet alone: PlanLevel prices a
 * single level, NextLevel adds the test of the cap, and ToMax repeats PlanLevel on a growing copy.
 * The resulting LevelPlan goes to Pay, which takes the materials and calls Grant, or straight to
 * Grant when it was paid for in another way.
 */
#include "game/pets/growth/levelup/PetLevelUp.h"

#include "game/app/Log.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/PetData.h"
#include "tables/pet_strengthen2_def.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int SecondBand = 50;
constexpr int PetLevelled = 238; // an event of the tasks

void Add(Costs &costs, const Cost &more) {
	// Costs of the same type and id become one entry, so that AreMet compares their sum with the
	// backpack and not each part by itself.
	auto same =
	    std::ranges::find_if(costs, [&](const Cost &cost) { return cost.type == more.type && cost.id == more.id; });
	if (same != costs.end())
		same->count = NumFormat::Sum(same->count, more.count);
	else
		costs.push_back(more);
}

/// What the level after a pet's present one takes, whatever the cap.
std::optional<LevelPlan> PlanLevel(const Pet &pet) {
	auto *band = PetLevelUp::Band(pet.StarStrengthenLV);
	int need = PetData::StrengthenNeedExp(pet);
	// An experience of 0 in the row would be a division by zero below, so such a level cannot be
	// planned.
	if (!band || band->exp() < 1 || need < 1) {
		Log::Error("pet_strengthen2_def gives or needs no experience at level {0}", pet.StarStrengthenLV);
		return {};
	}
	LevelPlan plan{.levels = 1};
	// Rounded up to whole uses: with 100 needed, 30 present and 20 for each use, 3.5 becomes 4
	// uses and 80 experience. A pet that already has enough gets 0 uses, not a negative number.
	plan.uses = std::max(Truncate(std::ceil((float(need) - float(pet.StarStrengthenExp)) / float(band->exp()))), 0);
	// Multiplied in 64 bits, as the product may not fit an int.
	plan.exp = NumFormat::Count(int64_t(band->exp()) * plan.uses);
	// Artifacts lower the cost of all uses together, so the fraction is cut off once and not for
	// each use.
	for (auto [type, id, count] :
	     Costs::Of(band->cost_item_type(), band->cost_item_id(), band->cost_item_quantity()).Times(plan.uses))
		Add(plan.costs, {type, id, Truncate(PetData::CostAfterArtifacts(type, id, count))});
	return plan;
}

} // namespace

int LevelPlan::InDiamonds() const {
	int price = 0;
	for (auto [type, id, count] : costs)
		price = NumFormat::Sum(price, PropModule::GetEquivalenceDiamond(type, id, count));
	return price;
}

const CSV::pet_strengthen2_def *PetLevelUp::Band(int level) {
	// Levels up to 49 take row 1, 50 to 119 row 2, and from 120 on row 3.
	return CSV::pet_strengthen2_def::Get(level < SecondBand ? 1 : level < AwakenedCap ? 2 : 3);
}

bool PetLevelUp::IsAtCap(const Pet &pet) {
	return pet.StarStrengthenLV >= PetData::GetPetLvUpperLimit(pet, pet.awakenLv);
}

std::optional<LevelPlan> PetLevelUp::NextLevel(const Pet &pet) { return IsAtCap(pet) ? std::nullopt : PlanLevel(pet); }

LevelPlan PetLevelUp::ToMax(const Pet &pet) {
	LevelPlan plan;
	// The copy rises level by level, so each further level is priced from where the last one left
	// it.
	Pet grown = pet;
	for (int cap = PetData::GetPetLvUpperLimit(pet, pet.awakenLv); grown.StarStrengthenLV < cap;) {
		auto level = PlanLevel(grown);
		if (!level) break;
		// A trial sum that replaces plan.costs only if the backpack covers it. With 10 of a
		// material and levels that cost 6 and 7, the sum 13 fails and the plan stays at one level
		// for 6.
		Costs together = plan.costs;
		for (const Cost &cost : level->costs)
			if (cost.count > 0) Add(together, cost);
		if (!together.AreMet()) break;
		plan.costs = together;
		plan.exp += level->exp;
		plan.uses += level->uses;
		PetData::AddStrengthenExp(grown, level->exp, false);
		// Read from the copy and not counted by rounds, so it tells what the experience has really
		// brought.
		plan.levels = grown.StarStrengthenLV - pet.StarStrengthenLV;
	}
	return plan;
}

bool PetLevelUp::Pay(Pet &pet, const LevelPlan &plan, bool tellsEachLevel) {
	if (!plan.costs.Pay()) return false;
	Grant(pet, plan, tellsEachLevel);
	return true;
}

void PetLevelUp::Grant(Pet &pet, const LevelPlan &plan, bool tellsEachLevel) {
	int before = pet.StarStrengthenLV;
	PetData::AddStrengthenExp(pet, plan.exp, tellsEachLevel);
	// Uses count even when the experience does not reach a level; the tasks below hear only of a
	// new one.
	pet.StarStrengthenTimes = NumFormat::Sum(pet.StarStrengthenTimes, plan.uses);
	if (pet.StarStrengthenLV == before) return;
	TaskbarModule::UpdateTaskbarState_Type202_232(PetLevelled);
	TaskbarModule::UpdateTaskbarState_Type237(); // for those that wait for a level
}

bool PetLevelUp::BreakThrough(Pet &pet) {
	Costs bell{{PetData::breakthroughPropType, PetData::breakthroughPropID, PetData::breakthroughPropCount}};
	// The times are tested first, so that no bell is spent on a pet that has broken through.
	if (pet.BreakthroughTimes != 0 || !bell.Pay()) return false;
	pet.BreakthroughTimes = 1;
	return true;
}
