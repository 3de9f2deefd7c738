/*
 * Tells the time and puts spans of time into words. The present moment is a known real time plus
 * what the running clock has counted since, and days, weeks and months are derived from it. A web
 * server's date can set the clock as long as it is not confirmed. The three formats walk the same
 * table of units from the largest down, each taking its share and passing on the rest.
 */
#include "game/app/text/TimeFormat.h"

#include "engine/base/Texts.h"
#include "engine/net/Http.h"
#include "engine/scene/Clock.h"
#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/save/TimeSystem.h"

#include <algorithm>
#include <climits>
#include <ctime>

namespace {

constexpr int64_t DaySeconds = 86400;

struct Unit {
	std::string_view sign; ///< names the unit in a format
	int flag;
	int64_t seconds;
	int word;
};
// Must run from the largest to the smallest, since each unit divides what the one before left
// over. A year is 360 days and a month 30, so these suit spans, not calendar dates.
constexpr Unit Units[] = {
    {"年", TimeUnit::Year, 360 * DaySeconds, 683},
    {"月", TimeUnit::Month, 30 * DaySeconds, 684},
    {"日", TimeUnit::Day, DaySeconds, 686},
    {"时", TimeUnit::Hour, 3600, 687},
    {"分", TimeUnit::Minute, 60, 688},
    {"秒", TimeUnit::Second, 1, 2550},
};

bool Has(std::string_view format, const Unit &unit) { return format.find(unit.sign) != std::string_view::npos; }

std::string Number(const Unit &unit, int64_t count) {
	return unit.flag == TimeUnit::Year ? AsText(count) : TimeFormat::SetDoubleDigit(count);
}

/// What stands behind the number. A colon between days and hours would read as hours and minutes.
std::string Suffix(const Unit &unit, std::string_view separator) {
	if (separator.empty() || (separator == ":" && unit.flag == TimeUnit::Day))
		return DescFormat::GetWorldStockDesc(unit.word);
	return std::string(separator);
}

/// The separator behind the last number goes, a unit's word stays without the blank that parts it from the next.
std::string WithoutLast(std::string text, std::string_view separator) {
	// Takes off one character, so a separator is expected to be one character long.
	if (!separator.empty() && text.ends_with(separator)) text = Substring(text, 0, Length(text) - 1);
	if (text.ends_with(' ')) text.pop_back();
	return text;
}

} // namespace

double TimeFormat::GetNowSecondsTime() {
	const TimeSystem &time = TimeSystem::Me();
	// IntoGameTime is the clock's reading that belongs to RealTime; the difference is what has
	// passed since.
	return time.RealTime + (Clock::Real() - time.IntoGameTime);
}

DateTime TimeFormat::GetDateTime() { return DateTime::From(GetNowSecondsTime()); }
double TimeFormat::GetNowMinutes() { return double(int64_t(GetNowSecondsTime() / 60) % 60); }
int TimeFormat::GetNowHour() { return int(int64_t(GetNowSecondsTime() / 3600) % 24); }
int TimeFormat::GetNowDay() { return Truncate(GetNowSecondsTime() / DaySeconds); }
// Day 0, 1 January 1970, was a Thursday and gives 4, so Sunday is 0.
int TimeFormat::GetNowWeeks() { return (GetNowDay() + 4) % 7; }
// Day 4 was a Monday and gives 2, day 11 gives 3: the number rises on Mondays.
int TimeFormat::GetNowTimeStampWeeks() { return (GetNowDay() - 4) / 7 + 2; }

int TimeFormat::GetNowTimeStampMonth() {
	DateTime now = GetDateTime();
	// January 1970 is 1, March 2026 is 56 * 12 + 3 = 675.
	return (now.year - 1970) * 12 + now.month;
}

double TimeFormat::Since(double &start) {
	double now = GetNowSecondsTime();
	// A start in the future is moved to now, and so is one that is not a number, which fails every
	// comparison.
	if (!(start <= now)) start = now;
	return now - start;
}

double TimeFormat::Since(int64_t &start) {
	double moment = double(start), since = Since(moment);
	start = int64_t(moment);
	return since;
}

double TimeFormat::Since(std::string &start) {
	double moment = ReadDouble(start).value_or(0), since = Since(moment);
	// The text is rewritten only when nothing has passed, as after a start in the future. One that
	// cannot be read counts from 1970.
	if (since == 0) start = AsText(moment);
	return since;
}

int TimeFormat::DaysSince(int &day, int now) {
	day = std::min(day, now);
	// Subtracted in 64 bits, because a very negative day would overflow an int.
	return int(std::min<int64_t>(int64_t(now) - day, INT_MAX));
}

int TimeFormat::DaysSince(double &day, int now) {
	if (!(day <= now)) day = now;
	return int(std::min(now - day, double(INT_MAX)));
}

int64_t TimeFormat::GetLocalTimeStamp() { return int64_t(TimeSystem::Me().flowRealTime); }
DateTime TimeFormat::GetLocalNowDateTime() { return DateTime::From(TimeSystem::Me().flowRealTime); }

// The address is taken by value, since the task outlives the call that started it.
static Task TakeWebTime(std::string address, double patience) {
	HttpReply reply = co_await Http::Head(address, patience);
	DateTime time;
	// Asked again after the wait: the clock may have been confirmed in the meantime.
	if (TimeFormat::GMTStrParse(reply.Header("date"), time) && !TimeSystem::Me().IsConfirmed)
		TimeSystem::Me().SetServerTime(TimeSystem::Date(double(time.Seconds())) * 1000);
}

/// Asks once in a run. The game service's time, when it comes, is the better one.
static void AskWebServer() {
	constexpr double Patience = 3; // seconds
	static Global<bool> hasAsked;
	if (TimeSystem::Me().IsConfirmed || !MainApp::Me) return;
	std::string address = BuildSettings::Get("NetworkTimeAddress");
	// The flag is set only when an address is there and the request starts, so an earlier call
	// without one does not use up the single attempt.
	if (!address.empty() && !std::exchange(*hasAsked, true)) MainApp::Me->Run(TakeWebTime(address, Patience));
}

DateTime TimeFormat::GetBeijingTime() {
	AskWebServer();
	return GetDateTime();
}

std::string TimeFormat::GetBeijingTimeTotalSeconds() { return AsText(GetBeijingTimeStamp()); }
int64_t TimeFormat::GetBeijingTimeStamp() { return GetBeijingTime().Seconds(); }
int TimeFormat::GetNowBeijingDayTime() { return int(GetBeijingTimeStamp() / DaySeconds); }

bool TimeFormat::GMTStrParse(const std::string &gmtStr, DateTime &gmtTime) {
	std::tm read{};
	const char *end = strptime(gmtStr.c_str(), "%a, %d %b %Y %H:%M:%S GMT", &read);
	// Text behind the date fails too, and gmtTime is then left as it was.
	if (!end || *end) return false;
	// A tm counts years from 1900 and months from 0.
	gmtTime = {read.tm_year + 1900, read.tm_mon + 1, read.tm_mday, read.tm_hour, read.tm_min, read.tm_sec};
	return true;
}

std::string TimeFormat::SetDoubleDigit(int64_t time) { return time <= 9 ? "0" + AsText(time) : AsText(time); }

std::string TimeFormat::GetTimeFormat_1(int64_t time, std::string_view Format, std::string_view Separator) {
	std::string text;
	for (const Unit &unit : Units) {
		if (Has(Format, unit)) {
			text += Number(unit, time / unit.seconds);
			// A date's day has a word of its own.
			text += !Separator.empty()           ? std::string(Separator)
			        : unit.flag == TimeUnit::Day ? DescFormat::GetWorldStockDesc(Words::DayOfDate)
			                                     : Suffix(unit, {});
		}
		// Also done for units that the format leaves out, so their share is dropped: 90061 seconds
		// as "时分" with ":" give 01:01. GetTimeFormat_2 keeps it and gives 25:01.
		time %= unit.seconds;
	}
	return WithoutLast(text, Separator);
}

std::string TimeFormat::GetTimeFormat_2(int64_t time, std::string_view Format, std::string_view Separator) {
	std::string text;
	int64_t left = std::max<int64_t>(time, 0);
	for (const Unit &unit : Units) {
		if (!Has(Format, unit)) continue;
		text += Number(unit, left / unit.seconds) + Suffix(unit, Separator);
		left %= unit.seconds;
	}
	return WithoutLast(text, Separator);
}

std::string TimeFormat::GetTimeFormat_3(int64_t time, int Format, std::string_view Separator, int paragraph,
                                        bool display_0) {
	std::string text;
	int64_t left = std::max<int64_t>(time, 0);
	int shown = 0;
	for (const Unit &unit : Units) {
		if (!(Format & unit.flag)) continue;
		// With seconds asked for, the text is never empty: 0 shows as 1.
		if (unit.flag == TimeUnit::Second) left = std::max<int64_t>(left, 1);
		// Relies on the numeric order of the TimeUnit flags.
		bool showNone = display_0 && unit.flag >= TimeUnit::Day;
		if (left < unit.seconds && !showNone) continue;
		text += AsText(left / unit.seconds) + Suffix(unit, Separator);
		left %= unit.seconds;
		// 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds; with paragraph 2 the text
		// ends after the hours.
		if (++shown >= paragraph) break;
	}
	return WithoutLast(text, Separator);
}

std::string TimeFormat::RestOfDay(double SecondsTime, std::string_view Separator) {
	// Exactly at midnight a whole day is left, shown as 24 hours because the format has no days.
	return GetTimeFormat_2(DaySeconds - int64_t(SecondsTime) % DaySeconds, "时分秒", Separator);
}
