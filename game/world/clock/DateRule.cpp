#include "game/world/clock/DateRule.h"

#include "engine/base/Report.h"

#include <vector>

/// Filled while the program starts, and never changed.
static std::vector<void (*)()> &Rules() {
	static std::vector<void (*)()> all;
	return all;
}

DateRule::DateRule(void (*rule)()) { Rules().push_back(rule); }

void DateRule::RunAll() {
	for (auto rule : Rules()) Guarded("a mode's new date", rule);
}
