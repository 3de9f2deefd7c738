#pragma once

#include "engine/base/DateTime.h"

#include <cstdint>
#include <string>
#include <string_view>

/// Units for GetTimeFormat_3, added together.
namespace TimeUnit {
enum { Year = 1, Month = 2, Day = 4, Hour = 8, Minute = 16, Second = 32 };
}

/// The game's calendar, and times as texts. The calendar counts seconds since 1970 on the player's own clock
/// (`TimeSystem::Date`): days change there at midnight, weeks on Monday. A duration's month has 30 days, its year 360.
class TimeFormat {
public:
	static double GetNowSecondsTime();
	static DateTime GetDateTime();
	static double GetNowMinutes(); ///< of the hour
	static int GetNowHour();
	static int GetNowDay();            ///< days since 1970
	static int GetNowWeeks();          ///< day of the week, 0 for Sunday
	static int GetNowTimeStampWeeks(); ///< number of the week; grows on Mondays
	static int GetNowTimeStampMonth(); ///< number of the month, 1 for January 1970

	/// Seconds since a saved moment, for whatever has to wait or lasts a while. A moment that lies in the future,
	/// because the clock was set back, becomes the present one. A text that is no number counts as 1970.
	static double Since(double &start);
	static double Since(int64_t &start);
	static double Since(std::string &start);

	/// The same for saved days: how many have begun since. One that lies in the future becomes today. With the present
	/// week or month as `now` it counts those.
	static int DaysSince(int &day, int now = GetNowDay());
	static int DaysSince(double &day, int now = GetNowDay());

	/// The time that runs on only with the frames.
	static int64_t GetLocalTimeStamp();
	static DateTime GetLocalNowDateTime();

	/// The calendar's time, never waited for. Until a server has confirmed it (`TimeSystem::IsConfirmed`) it is the
	/// device's, and a public web server is asked beside the game.
	static DateTime GetBeijingTime();
	static std::string GetBeijingTimeTotalSeconds(); ///< since 1970
	static int64_t GetBeijingTimeStamp();
	static int GetNowBeijingDayTime(); ///< days since 1970
	/// Reads a date such as "Tue, 31 Dec 2024 16:00:00 GMT".
	static bool GMTStrParse(const std::string &gmtStr, DateTime &gmtTime);

	/// At least two digits.
	static std::string SetDoubleDigit(int64_t time);
	/// Parts of a clock or calendar: "时分" with ":" gives the time of day, whatever the day. `Format` names the units
	/// (年月日时分秒); without a separator each number has its unit's word behind it.
	static std::string GetTimeFormat_1(int64_t time, std::string_view Format, std::string_view Separator);
	/// A duration: the largest unit named takes everything above it.
	static std::string GetTimeFormat_2(int64_t time, std::string_view Format, std::string_view Separator);
	/// A duration in its `paragraph` largest units, small numbers without a leading 0. With `display_0` days, hours and
	/// minutes are shown also when there are none.
	static std::string GetTimeFormat_3(int64_t time, int Format, std::string_view Separator, int paragraph,
	                                   bool display_0);
	/// "HH:MM:SS" until the day ends.
	static std::string RestOfDay(double SecondsTime, std::string_view Separator);
};
