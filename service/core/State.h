#pragma once

#include "service/Service.h"
#include "service/core/Keys.h"
#include "service/core/Store.h"

#include <atomic>
#include <mutex>
#include <random>

namespace Service {

constexpr int64_t Second = 1000, Hour = 3600 * Second, Day = 24 * Hour; ///< the service counts milliseconds
constexpr int64_t Zone = 8 * Hour; ///< by which the game's calendar is ahead of the time in UTC

/// The day on the game's calendar, since 1970.
constexpr int DayOf(int64_t time) { return int((time + Zone) / Day); }

/// All that the service knows. Use it only inside Change.
class State {
public:
	const std::string folder;
	const Keys keys;
	Store store;
	Addresses addresses;

	/// Throws when the service cannot start.
	explicit State(const Options &options);

	/// One change after the other, each stored whole or not at all. False, and a report, when it failed.
	bool Change(const std::function<void(State &)> &change);

	/// Milliseconds since 1970 in UTC.
	int64_t Now() const { return now; }
	void SetTime(int64_t milliseconds) { now = milliseconds; }
	/// The game's calendar, numbered as the game does: days since 1970, weeks from Monday on, 1 for January 1970.
	int Today() const { return DayOf(now); }
	int Week() const { return (Today() - 4) / 7 + 2; }
	int Month() const;

	/// As in tests and plays.
	bool IsSeeded() const { return isSeeded; }
	/// From `low` on and below `high`.
	int Roll(int low, int high);
	/// 32 hex digits that nobody can guess, unless the service was given a seed.
	std::string Secret();

	/// Single values that need no table of their own; null for one that was never kept, and to forget one.
	Json Kept(std::string_view name);
	void Keep(std::string_view name, const Json &value);

	/// What the service came with: a file of content/service/, without its ending. Throws when it cannot be read.
	static Json Content(const std::string &name);

private:
	std::mutex mutex;
	std::atomic<int64_t> now = 0;
	std::mt19937_64 chance;
	const bool isSeeded;
};

} // namespace Service
