#pragma once

/// The calendar of festivals.
class ActivitiesModule {
public:
	/// The festival that is on, a row of holiday_def; 0 for none.
	static int GetHappenHolidy() { return 0; }
	/// Exchanges the items of festivals that are over.
	static void RecyclingHolidayProp() {}
};
