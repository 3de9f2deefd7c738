/*
 * Keeps up to ten marks per museum, each at a numbered place and for a limited time. Nothing runs
 * when a mark fades: FreeMark deletes those that are over whenever marks are read or left. What a
 * wipe or a raid did is undone by PutMarksBack from the receipt they share.
 */
#include "service/museum/RaidMarks.h"

#include "engine/base/Texts.h"
#include "service/museum/Museums.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"

namespace Service {

namespace {

constexpr const char *MarkTables = R"(
	CREATE TABLE IF NOT EXISTS museum_marks (
		user INTEGER NOT NULL, place INTEGER NOT NULL, raider INTEGER NOT NULL, start INTEGER NOT NULL,
		minutes INTEGER NOT NULL, PRIMARY KEY (user, place)))";

// Deletes first and searches afterwards, so the place of a faded mark can be used again at once.
// The lowest free place wins: with 1, 2 and 4 taken it is 3. Empty when all ten are taken.
std::optional<int> FreeMark(State &state, int64_t owner) {
	constexpr int Marks = 10;
	state.store.Run("DELETE FROM museum_marks WHERE user = ? AND start + minutes * ? <= ?",
	                {owner, Minute, state.Now()});
	for (int place = 1; place <= Marks; place++)
		if (state.store.Row("SELECT 1 FROM museum_marks WHERE user = ? AND place = ?", {owner, place}).IsNull())
			return place;
	return {};
}

// Raider 42, called Fox, who came at 1000 and left a mark for 30 minutes gives "42_Fox_1000_30".
// The name is looked up on each call, so a new name shows on old marks too.
std::string TextOf(State &state, int64_t raider, int64_t start, int minutes) {
	return Format("{0}_{1}_{2}_{3}", raider, Players::NameOf(state, raider), start, minutes);
}

// A repeated request gets its earlier answer and wipes nothing more. The deleted row goes into the
// receipt whole, as PutMarksBack needs its columns. Wiping an empty place is answered as done,
// with nothing to undo.
Json WipeMark(Call &call) {
	if (auto before = Receipts::Earlier(call, Museums::OfRaid)) return *before;
	Json mark = call.state.store.Row("DELETE FROM museum_marks WHERE user = ? AND place = ? RETURNING *",
	                                 {call.user, call.data["index"].Int()});
	return Receipts::Keep(call, Museums::OfRaid, Museums::Done(),
	                      mark.IsNull() ? Json::Object() : Json::Object().Set("mark", mark));
}

/// That of a raid which never was, and one that was wiped off.
void PutMarksBack(Call &call, const Json &done, Json &) {
	// The key of receipts is shared, so the fields present tell what to undo. A raid's mark is
	// found by its time, which Leave stored as the start. A wiped mark returns to its old place
	// unless another has taken it.
	Store &store = call.state.store;
	if (done.Has("time"))
		store.Run("DELETE FROM museum_marks WHERE user = ? AND start = ?", {done["defender"], done["time"]});
	if (const Json &mark = done["mark"]; mark.IsObject())
		store.Run("INSERT OR IGNORE INTO museum_marks VALUES (?, ?, ?, ?, ?)",
		          {mark["user"], mark["place"], mark["raider"], mark["start"], mark["minutes"]});
}

// A start later than ?1 is moved back to it, or the mark would stay longer than its minutes.
const Added raidMarks({
    .tables = MarkTables,
    .setBack = {"UPDATE museum_marks SET start = ?1 WHERE start > ?1"},
    .routes = {{"/match/deleteIntrusionMarkInfo", WipeMark, Packed}},
    .undo = {{Museums::OfRaid, PutMarksBack}},
});

} // namespace

Json RaidMarks::Of(State &state, int64_t owner) {
	Json marks = Json::Object();
	FreeMark(state, owner); // those whose time is over are gone then
	for (const Json &mark : state.store.Rows("SELECT * FROM museum_marks WHERE user = ? ORDER BY place", {owner}))
		marks.Set(AsText(mark["place"].Int()),
		          TextOf(state, mark["raider"].Int64(), mark["start"].Int64(), mark["minutes"].Int()));
	return marks;
}

Json RaidMarks::Leave(State &state, int64_t owner, int64_t raider, int stars, int64_t time) {
	// A number of stars that the rules do not list reads as 0 minutes and leaves no mark.
	int minutes = Museums::Rules()["addIntrusionMark"][AsText(stars)].Int();
	auto place = FreeMark(state, owner);
	if (!place || minutes < 1) return {};
	state.store.Run("INSERT INTO museum_marks VALUES (?, ?, ?, ?, ?)", {owner, *place, raider, time, minutes});
	return Json::Object().Set("index", *place).Set("info", TextOf(state, raider, time, minutes));
}

} // namespace Service
