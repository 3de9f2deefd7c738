/*
 * Keeps the tutorial's parts in a map sorted by first step and finds the part of a step by its
 * nearest start at or below. A part enters through the constructor of Of.
 */
#include "game/world/guide/GuideRange.h"

#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"

#include <climits>
#include <iterator>
#include <map>
#include <stdexcept>

using WorldRecords::Progress;

/// By their first steps. Filled while the program starts, and never changed.
static std::map<int, GuideRange> &Ranges() {
	constexpr int AfterAll = 5000; // steps of which nobody knows
	static std::map<int, GuideRange> all{{AfterAll, {.first = AfterAll, .last = INT_MAX}}};
	return all;
}

GuideRange::Of::Of(const GuideRange &range) : GuideRange(range) {
	if (!Ranges().emplace(range.first, range).second)
		throw std::logic_error("two parts of the tutorial begin with step " + std::to_string(range.first));
}

const GuideRange &GuideRange::For(int GuideID) {
	auto next = Ranges().upper_bound(GuideID);
	// With starts at 3200 and 5000, step 3203 gives the part of 3200, and a step below all starts
	// gets the lowest. The entry at 5000 keeps the map from being empty.
	return next == Ranges().begin() ? next->second : std::prev(next)->second;
}

void GuideRange::Finish(bool isPass) const {
	if (Returns(first)) Progress().GuideID = Progress().OldGuideID;
	if (finish) finish(isPass);
	TimeSchedule::KeepGains();
}

int GuideRange::Resumed() const {
	int step = Progress().GuideID;
	return step >= first && step <= last ? step : first;
}
