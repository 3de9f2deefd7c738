#pragma once

namespace IslandAssassin {
class HolidyTaskBook;
}

/// The task books of festivals, and that of the island assassin. Part of TaskbarModule.
class FestivalBooks {
public:
	/// An event reaches their tasks. Locked ones of a festival move only if it says so.
	static void UpdateFestivalTaskState(int type, int para1, int para2, int para3);
	static void UpdateHolidayTaskState(IslandAssassin::HolidyTaskBook &book, int type, int para1, int para2, int para3);
};
