#include "game/save/TimeSystem.h"

#include "engine/base/DateTime.h"
#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

static constexpr int Day = 86400;

static Global<std::optional<TimeSystem>> me;
static Global<int> shift;         ///< seconds by which the game's date is ahead of UTC
static Global<bool> isDevicesOwn; ///< the date is the device's, also where a service tells it

static Global<std::optional<int>> zoneSeen; ///< by how much the device's clock is ahead of UTC

static double DeviceAheadNow() { return Clock::Date() - Clock::Real(); }

TimeSystem::TimeSystem()
    : RealTime(Date() + ZoneAhead), IntoGameTime(Clock::Real()), PlayGameTime(0),
      flowRealTime(std::round(Clock::LocalDate())), DeviceAhead(DeviceAheadNow()) {}

TimeSystem &TimeSystem::Me() {
	if (!*me) (*me).emplace();
	return **me;
}

double TimeSystem::Date(double utc) { return utc + *shift; }

/// The game's date of the newest save before that one.
static double LastSave(double latest) {
	constexpr int Slots = 5;
	double last = 0;
	for (int slot = 0; slot < Slots; slot++)
		for (int folder : {slot, FileSaveData::TwinOf(slot)}) {
			std::string time;
			if (!FileSaveData::IsComplete(folder, &time)) continue;
			double date = ReadDouble(time).value_or(0) - TimeSystem::ZoneAhead;
			if (date < latest) last = std::max(last, date);
		}
	return last;
}

static std::string ShiftFile() { return GameFilePath::OfThisDevice("date-shift.txt"); }

void TimeSystem::Follow(double zone) {
	if (!BuildSettings::Get("GameServiceAddress").empty()) return;
	isDevicesOwn = true;
	int kept = ReadInt(Files::Read(ShiftFile()).value_or("")).value_or(0), wanted = int(std::round(zone)) - ZoneAhead;
	shift = std::abs(kept) < Day ? kept : 0;
	// No day may come twice, and nothing that was saved may lie in the future. What lies more than a day ahead comes
	// from a clock that went wrong.
	bool fits = wanted >= *shift || Clock::Date() + wanted >= LastSave(Date() + Day);
	if (fits) shift = wanted;
	if (*shift != kept) Files::Write(ShiftFile(), AsText(*shift));
	(*me).reset();
}

bool TimeSystem::GoOnFromLastSave() {
	static const double Earliest = double(DateTime{2025, 1, 1}.Seconds());
	double last = Clock::Date() < Earliest ? LastSave(std::numeric_limits<double>::max()) : 0;
	if (last < Earliest) return false;
	Clock::SetDate(last);
	(*me).reset();
	return true;
}

/// By how much summer time moves the date now. An hour that goes back over midnight is let pass first, for no day may
/// come twice.
static int FollowSummerTime(double zone) {
	int ahead = int(std::round(zone)), moved = ahead - (*zoneSeen).value_or(ahead);
	double now = TimeSystem::Date() + TimeSystem::ZoneAhead;
	if (std::floor((now + moved) / Day) < std::floor(now / Day)) return 0;
	*zoneSeen = ahead;
	if (moved == 0) return 0;
	shift = *shift + moved;
	Files::Write(ShiftFile(), AsText(*shift));
	return moved;
}

bool TimeSystem::KeepUp(double zone) {
	constexpr double Noticeable = 2; // seconds
	double slept = DeviceAheadNow() - DeviceAhead;
	if (std::abs(slept) < Noticeable) slept = 0;
	DeviceAhead += slept;
	double moved = *isDevicesOwn ? slept + FollowSummerTime(zone) : 0;
	RealTime += moved;
	flowRealTime += moved;
	return slept != 0 || moved != 0;
}

double TimeSystem::Left(double &start, double &before, double length) {
	double now = TimeFormat::GetNowSecondsTime();
	if (start < 0) {
		if (now < -start || now >= length - start) return 0;
		start = -start;
	}
	if (start > now)
		before = std::max(before, start);
	else if (before != 0 && before <= now)
		start = std::exchange(before, 0);
	double left = length - TimeFormat::Since(start);
	if (left > 0) return left;
	start = -start;
	before = 0;
	return 0;
}

double TimeSystem::Left(int64_t &start, int64_t &before, double length) {
	double moment = double(start), earlier = double(before), left = Left(moment, earlier, length);
	start = int64_t(moment);
	before = int64_t(earlier);
	return left;
}

double TimeSystem::Left(std::string &start, double &before, double length) {
	double known = ReadDouble(start).value_or(0), moment = known, left = Left(moment, before, length);
	if (moment != known) start = AsText(moment);
	return left;
}

void TimeSystem::SetServerTime(double milliseconds) {
	RealTime = flowRealTime = milliseconds / 1000 + ZoneAhead;
	IntoGameTime = Clock::Real();
	DeviceAhead = DeviceAheadNow();
	IsConfirmed = true;
}
