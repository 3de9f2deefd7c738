#include "game/save/TimeSystem.h"

#include "engine/base/DateTime.h"
#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/BuildSettings.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

static constexpr int ZoneAhead = 8 * 3600, Day = 86400;

static Global<std::optional<TimeSystem>> me;
static Global<int> shift;         ///< seconds by which the game's date is ahead of UTC
static Global<bool> isDevicesOwn; ///< the date is the device's, also where a service tells it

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
			double date = ReadDouble(time).value_or(0) - ZoneAhead;
			if (date < latest) last = std::max(last, date);
		}
	return last;
}

void TimeSystem::Follow(double zone) {
	if (!BuildSettings::Get("GameServiceAddress").empty()) return;
	isDevicesOwn = true;
	std::string file = GameFilePath::OfThisDevice("date-shift.txt");
	int kept = ReadInt(Files::Read(file).value_or("")).value_or(0), wanted = int(std::round(zone)) - ZoneAhead;
	shift = std::abs(kept) < Day ? kept : 0;
	// No day may come twice, and nothing that was saved may lie in the future. What lies more than a day ahead comes
	// from a clock that went wrong.
	bool fits = wanted >= *shift || Clock::Date() + wanted >= LastSave(Date() + Day);
	if (fits) shift = wanted;
	if (*shift != kept) Files::Write(file, AsText(*shift));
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

bool TimeSystem::KeepUp() {
	constexpr double Noticeable = 2; // seconds
	double slept = DeviceAheadNow() - DeviceAhead;
	if (std::abs(slept) < Noticeable) return false;
	DeviceAhead += slept;
	if (*isDevicesOwn) {
		RealTime += slept;
		flowRealTime += slept;
	}
	return true;
}

void TimeSystem::SetServerTime(double milliseconds) {
	RealTime = flowRealTime = milliseconds / 1000 + ZoneAhead;
	IntoGameTime = Clock::Real();
	DeviceAhead = DeviceAheadNow();
	IsConfirmed = true;
}
