#pragma once

#include "service/Service.h"
#include "service/core/Keys.h"
#include "service/core/Store.h"

#include <atomic>
#include <mutex>
#include <random>
#include <vector>

namespace Service {

/// The service counts milliseconds.
constexpr int64_t Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int64_t Zone = 8 * Hour; ///< by which the game's calendar is ahead of the time in UTC

/// The day on the game's calendar, since 1970.
constexpr int DayOf(int64_t time) { return int((time + Zone) / Day); }
/// The week there, from Monday on, numbered as the game does.
constexpr int WeekOf(int64_t time) { return (DayOf(time) - 4) / 7 + 2; }

/// A message that a player gets without having asked.
struct Pushed {
	int64_t user;
	std::string route;
	Json body;
};

/// All that the service knows. Use it only inside Change.
class State {
public:
	const std::string folder;
	const Keys keys;
	Store store;
	Addresses addresses;
	std::function<void(const Pushed &)> deliver; ///< brings a push to its player's game connection
	std::function<bool(int64_t user)> isThere = [](int64_t) { return false; }; ///< whether he has such a connection

	/// Throws when the service cannot start.
	explicit State(const Options &options);

	/// One change after the other, each stored whole or not at all. False, and a report, when it failed. What was due
	/// before comes first, and `answer` is called before the pushes of this change leave.
	bool Change(const std::function<void(State &)> &change, const std::function<void(bool isStored)> &answer = {});

	/// Milliseconds since 1970 in UTC. For what is due, its own time, however long ago that was.
	int64_t Now() const { return carriedOut ? carriedOut : now.load(); }
	/// True when something is due, which the next change does.
	bool SetTime(int64_t milliseconds);
	/// The game's calendar, numbered as the game does: days since 1970, weeks from Monday on, 1 for January 1970.
	int Today() const { return DayOf(Now()); }
	int Week() const { return WeekOf(Now()); }
	int Month() const;

	/// At that time the function of this name is called (Feature::due), for this user and with this object. Until then
	/// it is stored, and nothing can recall it: the function looks itself whether there is still anything to do.
	void At(int64_t time, std::string_view what, int64_t user, const Json &data = {});
	/// Leaves once this change is stored. A player who is away never gets it.
	void Push(int64_t user, std::string route, Json body) {
		pushes.push_back({user, std::move(route), std::move(body)});
	}

	/// Of a text in all languages, separated by '#', the player's part; the first where there is none.
	std::string InLanguage(std::string_view text) const;
	void SetLanguage(int part) { language = part; }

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
	bool Carry(const std::function<void(State &)> &change, const std::function<void(bool isStored)> &answer = {});
	void CatchUp();
	bool CarryOut(const Json &due);

	std::mutex mutex;
	std::atomic<int64_t> now = 0, nextDue = INT64_MAX;
	std::atomic<int> language = 0;
	std::atomic<bool> wasSetBack = false;
	int64_t carriedOut = 0; ///< when that was due which is being done; else 0
	std::vector<Pushed> pushes;
	std::mt19937_64 chance;
	const bool isSeeded;
};

} // namespace Service
