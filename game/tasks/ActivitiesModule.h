#pragma once

#include "game/config/CSVRecord.h"

/// The calendar of festivals.
class ActivitiesModule {
public:
	/// The festival that is on, a row of holiday_def; 0 for none.
	static int GetHappenHolidy() { return 0; }
	/// Days until a festival ends, 0 on its last one.
	static int GetEndTime(CSV::Ints end_time) { return 0; }
	/// Exchanges the items of festivals that are over.
	static void RecyclingHolidayProp() {}
};
