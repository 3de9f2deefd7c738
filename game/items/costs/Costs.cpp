/*
 * Counts, compares and takes the items of a cost, in the backpack or in the expedition's bag, as
 * `place` says. Checking, pricing and taking all work on the list from Joined, so an item that is
 * named twice is weighed with its full sum. Pay is the check followed by Take; Take alone does not
 * check and can take less than was asked.
 */
#include "game/items/costs/Costs.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/world/clock/TimeSchedule.h"

#include <algorithm>

std::string HaveAndNeed(int64_t have, int64_t need) {
	std::string text = Format("{0}/{1}", have, need);
	// Exactly enough is not red: "5/5" stays plain, "4/5" turns red.
	return have < need ? InRed(text) : text;
}

static OutBackpack &ExpeditionBag() { return OutMapSystem::Instance->outBackpack; }

int Cost::Owned() const { return BackpackModule::GetPropNum(type, id); }

int Costs::Owned(const Cost &cost) const {
	return place == OperationPlace::NewMap ? ExpeditionBag().GetPropCount(cost.type, cost.id) : cost.Owned();
}

Costs Costs::Of(CSV::Ints types, CSV::Ints ids, CSV::Ints counts) {
	Costs costs;
	// The types set the length, so the other two lists must be at least as long.
	for (int i = 0; i < types.size(); i++) costs.push_back({types[i], ids[i], counts[i]});
	return costs;
}

Costs Costs::Times(int factor) const {
	Costs costs = *this;
	// Multiplied in 64 bits, then brought back to a count by NumFormat.
	for (Cost &cost : costs) cost.count = NumFormat::Count(int64_t(cost.count) * factor);
	return costs;
}

Costs Costs::In(OperationPlace place) const {
	Costs costs = *this;
	costs.place = place;
	return costs;
}

/// Each item once, and none of which nothing is asked.
Costs Costs::Joined() const {
	Costs joined;
	joined.place = place;
	for (const Cost &cost : *this) {
		// Also keeps zero out of the division in TimesMet.
		if (cost.count < 1) continue;
		// Equal type and id make one entry: 3 and 2 of the same item become 5, so owning 4 is not
		// enough.
		auto same = std::ranges::find_if(joined, [&](auto &c) { return c.type == cost.type && c.id == cost.id; });
		if (same == joined.end())
			joined.push_back(cost);
		else
			same->count = NumFormat::Sum(same->count, cost.count);
	}
	return joined;
}

bool Costs::AreMet() const { return TimesMet(1) == 1; }

int Costs::TimesMet(int most) const {
	// The scarcest item decides: 7 owned at 3 each allow 2 times, 4 owned at 4 each allow 1, so
	// the result is 1. A cost of nothing can be met `most` times, which makes AreMet true for an
	// empty list.
	for (const Cost &cost : Joined()) most = std::min(most, std::max(Owned(cost), 0) / cost.count);
	return most;
}

int Costs::MissingInDiamonds() const {
	int diamonds = 0;
	for (const Cost &cost : Joined()) {
		int missing = cost.count - Owned(cost);
		diamonds = NumFormat::Sum(diamonds, PropModule::GetEquivalenceDiamond(cost.type, cost.id, missing));
	}
	return diamonds;
}

bool Costs::Pay() const {
	if (!AreMet()) return false;
	Take();
	return true;
}

void Costs::Take() const {
	for (const Cost &cost : Joined()) {
		// After Pay this is the full count; when Take is called alone with 3 there of 5, it takes
		// the 3.
		int there = std::min(cost.count, Owned(cost));
		if (there < 1) continue;
		if (place == OperationPlace::NewMap)
			ExpeditionBag().DeleteProp(cost.type, cost.id, there);
		else
			BackpackModule::DeleteProp(cost.type, cost.id, there);
	}
	// Reached even when there was nothing to take.
	TimeSchedule::KeepGains(); // what it was paid for may have failed or succeeded by chance
}
