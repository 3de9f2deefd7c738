/*
 * Holds the service's store and clock, and makes every change one transaction. Change takes the
 * lock, carries out what has fallen due and then the change itself. What is due lies in a table,
 * so it outlasts a restart: At adds a row, CatchUp finds the earliest, and CarryOut runs it.
 * SetTime only moves the clock and tells whether there is something to catch up on; the work waits
 * for the next Change.
 */
#include "service/core/State.h"

#include "engine/base/DateTime.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "service/Feature.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, value TEXT NOT NULL);
	CREATE TABLE IF NOT EXISTS due (
		id INTEGER PRIMARY KEY, time INTEGER NOT NULL, made INTEGER NOT NULL,
		what TEXT NOT NULL, user INTEGER NOT NULL, data TEXT NOT NULL);
	CREATE INDEX IF NOT EXISTS due_by_time ON due (time))";

std::string DatabaseIn(const std::string &folder) {
	Files::MakeFolder(folder);
	return folder + "/service.db";
}

void Run(const std::string &what, Call &call) {
	for (const Feature *feature : Feature::All())
		for (const Due &due : feature->due)
			if (due.name == what) return due.run(call);
	// Thrown within the change of CarryOut, which then strikes the row out in a second one.
	throw std::runtime_error("nobody knows what is due: " + what);
}

} // namespace

State::State(const Options &options)
    : folder(options.folder), keys(options.payloadKey, options.payloadIV, Content("settings")["PrivateKey"].AsText()),
      store(DatabaseIn(folder)), isSeeded(options.seed.has_value()) {
	store.Script("BEGIN IMMEDIATE");
	store.Script(Tables);
	for (const Feature *feature : Feature::All()) store.Script(feature->tables);
	// A loop of its own, so that the tables of all features exist before the first of these
	// scripts runs.
	for (const Feature *feature : Feature::All()) store.Script(feature->takesOver);
	// The same seed must not give the secrets of an earlier start again.
	uint64_t starts = uint64_t(Kept("starts").Int64()) + 1;
	// Kept in the same transaction as the tables. With seed 5 the first start draws from {5, 1}
	// and the second from {5, 2}.
	Keep("starts", starts);
	store.Script("COMMIT");
	std::seed_seq seeds{options.seed.value_or(std::random_device()()), starts};
	chance.seed(seeds);
}

bool State::Change(const std::function<void(State &)> &change, const std::function<void(bool)> &answer) {
	std::lock_guard lock(mutex);
	CatchUp();
	return Carry(change, answer);
}

bool State::Carry(const std::function<void(State &)> &change, const std::function<void(bool)> &answer) {
	bool isStored = Guarded("the game service", [&] {
		store.Script("BEGIN IMMEDIATE");
		try {
			change(*this);
			store.Script("COMMIT");
		} catch (...) {
			// Rolls back, then throws on, so that Guarded sees the failure and the change counts
			// as not stored.
			store.RollBack();
			throw;
		}
	});
	// Emptied even after a failure: pushes of a change that was rolled back must not leave with
	// the next one.
	auto leaving = std::exchange(pushes, {});
	// Called with the lock still held, and before the pushes leave, so a caller hears the answer
	// first.
	if (answer) answer(isStored);
	if (isStored && deliver) std::ranges::for_each(leaving, deliver);
	return isStored;
}

bool State::SetTime(int64_t milliseconds) {
	int64_t before = now.exchange(milliseconds);
	// The first time counts as a step back, too: the store may hold rows from an earlier run whose
	// clock was ahead. The mark stays until CatchUp clears it.
	if (before == 0 || milliseconds < before) wasSetBack = true;
	return wasSetBack || nextDue <= milliseconds;
}

void State::At(int64_t time, std::string_view what, int64_t user, const Json &data) {
	// A time that has passed becomes now, so nothing is stored as due before it was made.
	time = std::max(time, Now());
	store.Run("INSERT INTO due (time, made, what, user, data) VALUES (?, ?, ?, ?, ?)",
	          {time, Now(), what, user, data.Write()});
	nextDue = std::min(nextDue.load(), time);
}

void State::CatchUp() {
	constexpr int64_t Pause = Minute;
	// What was to come four seconds after a moment that now lies in the future comes four seconds from now.
	if (wasSetBack.exchange(false)) {
		Carry([](State &state) {
			state.store.Run("UPDATE due SET time = time - made + ?1, made = ?1 WHERE made > ?1", {state.Now()});
			for (const Feature *feature : Feature::All())
				for (const char *mend : feature->setBack) {
					// The second value is passed only to a statement that names it.
					bool namesToday = std::string_view(mend).find("?2") != std::string_view::npos;
					namesToday ? state.store.Run(mend, {state.Now(), state.Today()})
					           : state.store.Run(mend, {state.Now()});
				}
		});
		// The rows have moved, so the known time no longer holds; 0 makes the loop below read the
		// table.
		nextDue = 0;
	}
	// Reads one row at a time, because carrying one out may add or remove others. With an empty
	// table the next time becomes INT64_MAX, which ends the loop.
	while (nextDue <= now) {
		Json next;
		bool isRead =
		    Guarded("the game service", [&] { next = store.Row("SELECT * FROM due ORDER BY time, id LIMIT 1"); });
		nextDue = next["time"].Int64(INT64_MAX);
		// When the row could not be read or struck out, it would come up again at once and the
		// loop would never end; the pause puts it off for a minute.
		if (!isRead || (nextDue <= now && !CarryOut(next))) nextDue = now + Pause;
	}
}

/// It is struck out in the same change, so it happens once, wherever a kill comes; and one that fails is not repeated.
bool State::CarryOut(const Json &due) {
	auto strikeOut = [&](State &) { store.Run("DELETE FROM due WHERE id = ?", {due["id"]}); };
	carriedOut = due["time"].Int64();
	bool isOver = Carry([&](State &state) {
		strikeOut(state);
		// The row's data takes the place of a request's deciphered data; the body stays empty and
		// the account is 0.
		Call call{state, {}, Json::Parse(due["data"].Text()).value_or(Json()), 0, due["user"].Int64()};
		Run(due["what"].AsText(), call);
	});
	// The failed change was rolled back and its row is there again, so it is struck out alone.
	isOver = isOver || Carry(strikeOut);
	carriedOut = 0;
	return isOver;
}

int State::Month() const {
	DateTime date = DateTime::From(double((Now() + Zone) / Second));
	// Counts on across years, with January 1970 as 1: March 2024 is 54 * 12 + 3 = 651.
	return (date.year - 1970) * 12 + date.month;
}

std::string State::InLanguage(std::string_view text) const {
	auto parts = Split(text, "#");
	// A language without a part of its own gets the first: "a#b" gives "a" for language 2. A
	// negative one turns into a huge index and ends there as well.
	return parts[size_t(language) < parts.size() ? size_t(language) : 0];
}

// The upper end is excluded: Roll(3, 6) gives 3, 4 or 5. An empty or reversed range gives low. The
// difference is taken in 64 bits, as it may not fit an int.
int State::Roll(int low, int high) { return high > low ? low + int(chance() % uint64_t(int64_t(high) - low)) : low; }

std::string State::Secret() {
	constexpr size_t Bytes = 16;
	// Without a seed the bytes come from the cipher library; with one they come from chance, so
	// that a run can be repeated. Both make 32 hex digits.
	if (!isSeeded) return Ciphers::ToHex(Ciphers::RandomBytes(Bytes).value());
	std::string bytes(Bytes, 0);
	for (char &byte : bytes) byte = char(chance());
	return Ciphers::ToHex(bytes);
}

Json State::Kept(std::string_view name) {
	// A name that was never kept reads as null, which the constructor counts as 0 starts.
	return Json::Parse(store.Value("SELECT value FROM kept WHERE name = ?", {name}).Text()).value_or(Json());
}

void State::Keep(std::string_view name, const Json &value) {
	store.Run("REPLACE INTO kept VALUES (?, ?)", {name, value.Write()});
}

Json State::Content(const std::string &name) {
	// The error starts out as the text for a file that cannot be read; Parse gets it to fill in
	// for one that is not JSON.
	std::string file = Paths::Packaged() + "/service/" + name + ".json", error = "is missing";
	auto text = Files::Read(file);
	auto content = text ? Json::Parse(*text, &error) : std::nullopt;
	if (!content) throw std::runtime_error(file + ": " + error);
	return *content;
}

} // namespace Service
