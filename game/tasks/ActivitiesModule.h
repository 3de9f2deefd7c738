#pragma once

#include "game/config/CSVRecord.h"

#include <string>

/// The calendar of what happens on real days: festivals, game passes, and weeks. Days are numbered as by
/// TimeFormat::GetNowDay.
class ActivitiesModule {
public:
	/// Whether a later week has begun since that saved day. Weeks begin on Sundays.
	static bool IsNewWeek(int &LastDay);
	static int GetNowMonth(); ///< 1 for January
	static int GetNowMonthDayRemaining(); ///< 0 on the month's last day

	/// The day of a date that a table gives as year, month and day; 0 for one that is not complete. A year of 0 is the
	/// present one, for what comes round every year.
	static int GetNowYearMonthDay(CSV::Ints date);
	static int GetEndTime(CSV::Ints end_time); ///< days until then, negative once it is past
	/// The same for a date such as 20260302.
	static int DValueNowDay(int date);

	/// Whether today lies between two dates, both included.
	static bool HolidayIsHappen(CSV::Ints start_time, CSV::Ints end_time);
	/// The festival that is on, a row of holiday_def; 0 for none.
	static int GetHappenHolidy();
	static int HolidayOn(int day); ///< the one of another day
	/// How long a festival goes on: type 1 and 2 as its table tells it, 3 counted down to the second.
	static std::string GetHolidayRemainingTimestring(int holidy, int type);
	/// On a new day exchanges the items of festivals that are over. The last one's stay for another day, in case the
	/// date is wrong.
	static void RecyclingHolidayProp();
	/// Whether the player can make one of the exchanges that he marked.
	static bool IsShowExchangeRedPoint();

	/// The game pass that is on, a row of gamepass_def; 0 for none.
	static int GetGamePassID();
	static int GetGamePassResidualsDay(int GamePassID); ///< 0 on its last day
	/// Begins a new book when another pass has begun, or the last one is over.
	static void InitCodexMessage();
};
