/*
 * Keeps a row for each museum with its protection, the stars of the last raid won there and the
 * time of the next visit, and moves points in the raid lists of the week and of the month. The
 * functions here get the row through Of, which creates it when it is missing. AddPoints notes
 * every change that it makes, and TakePointsBack subtracts those notes when a raid is undone.
 */
#include "service/museum/Sides.h"

#include "service/contests/Matches.h"
#include "service/museum/Museums.h"
#include "service/museum/RaidTries.h"

#include <algorithm>
#include <cstdlib>

namespace Service {

namespace {

/// `output` are the minutes for which borrowed exhibits have not been paid yet, and `visit` is when the next rival
/// comes.
constexpr const char *SideTables = R"(
	CREATE TABLE IF NOT EXISTS museum_sides (
		user INTEGER PRIMARY KEY, protected INTEGER NOT NULL DEFAULT 0, stars INTEGER NOT NULL DEFAULT 0,
		output INTEGER NOT NULL DEFAULT 0, visit INTEGER NOT NULL DEFAULT 0))";

/// Rivals have theirs without having raided anybody.
int PointsOf(State &state, int64_t user, int list) {
	// A rival's points are looked up in the standings as this user sees them, and he has 0 when he
	// is not among them.
	Match match = Matches::Running(state, list);
	if (!Rivals::Find(user)) return Matches::Score(state, user, match);
	auto standings = Matches::Standings(state, user, match);
	auto own = std::ranges::find(standings, user, &Standing::user);
	return own == standings.end() ? 0 : own->score;
}

// Subtracts the change instead of restoring the old score, so points won since then stay: 20
// became 30, then 45, and the undo leaves 35. The period comes from the note, so a raid of last
// week is taken out of last week's list.
void TakePointsBack(Call &call, const Json &done, Json &) {
	for (const Json &change : done["points"].Elements()) {
		Match match{change["list"].Int(), change["period"].Int()};
		int64_t user = change["user"].Int64();
		Matches::SetScore(call.state, user, match, Matches::Score(call.state, user, match) - change["points"].Int());
	}
}

/// "season": what the museum's lists hold now is their last period's.
Problem EndSeason(State &state, Words) {
	for (int list : {Matches::Museum, Matches::MuseumOfMonth, Matches::RaidsOfWeek, Matches::RaidsOfMonth}) {
		int period = Matches::Running(state, list).period;
		// Scores that already stand in the last period give way to those moved there. The note of
		// payment for that period goes too, so the list counts as unpaid.
		state.store.Run("UPDATE OR REPLACE match_scores SET period = period - 1 WHERE list = ? AND period = ?",
		                {list, period});
		state.store.Run("DELETE FROM paid_matches WHERE list = ? AND period = ?", {list, period - 1});
	}
	return {};
}

// Both statements pull back times that lie too far ahead of ?1. The four hours are the longest
// wait between visits, BetweenMost in Visitors, and have to follow it.
const Added sides({
    .tables = SideTables,
    .setBack = {"UPDATE museum_sides SET protected = ?1 WHERE protected > ?1",
                "UPDATE museum_sides SET visit = ?1 + 14400000 WHERE visit > ?1 + 14400000"}, // four hours ahead
    .undo = {{Museums::OfRaid, TakePointsBack}},
    .commands = {{"season", EndSeason}},
});

} // namespace

Json Sides::Of(State &state, int64_t user) {
	state.store.Run("INSERT OR IGNORE INTO museum_sides (user) VALUES (?)", {user});
	return state.store.Row("SELECT * FROM museum_sides WHERE user = ?", {user});
}

bool Sides::IsProtected(State &state, int64_t user, int64_t time) {
	int64_t start = Of(state, user)["protected"].Int64();
	// The first moment is protected and the last is not. A start later than `time` gives no
	// protection, on which WhyNotRaid relies for fights that were already going on.
	return start <= time && time < start + Museums::Rules()["protectedMinutes"].Int64() * Minute;
}

double Sides::RatioOf(State &state, int64_t defender, int64_t combat) {
	// A combat of 0 or less counts as 1, so there is no division by zero. Guards of 1200 beaten by
	// 800 give 1.5.
	return double(Museums::StrengthOf(state, defender)) / double(std::max<int64_t>(combat, 1));
}

double Sides::MultipleFor(const Json &multiples, double ratio) {
	// The first step that fits wins, so the rules must list the highest key first. With keys 2,
	// 1.5 and 1, a ratio of 1.6 takes the value of 1.5; below all of them it is 1.
	for (const Json &step : multiples.Elements())
		if (step["key"].Double() <= ratio) return step["value"].Double();
	return 1;
}

int Sides::AddPoints(State &state, int64_t user, int points, Json &undo) {
	int most = 0;
	for (int list : {Matches::RaidsOfWeek, Matches::RaidsOfMonth}) {
		Match match = Matches::Running(state, list);
		// With 4 points, a loss of 10 ends at 0 and is noted as -4, so that an undo gives back 4
		// and not 10.
		int before = PointsOf(state, user, list), now = std::max(before + points, 0);
		Matches::SetScore(state, user, match, now);
		undo.Add(
		    Json::Object().Set("user", user).Set("list", list).Set("period", match.period).Set("points", now - before));
		// If the week changes by -4 and the month by -10, the answer is -10. When both change
		// equally, the week's stands.
		if (std::abs(now - before) > std::abs(most)) most = now - before;
	}
	return most;
}

Json Sides::BaseInfo(State &state, int64_t user) {
	Json side = Of(state, user), museum = state.store.Row("SELECT * FROM museums WHERE user = ?", {user});
	Json info = Json::Object()
	                .Set("updateDay", state.Today())
	                .Set("protectedTime", Museums::Rules()["protectedMinutes"])
	                .Set("protectedStartTime", side["protected"])
	                .Set("hitStar", side["stars"])
	                .Set("dayTimes", RaidTries::Left(state, user, RaidTry::Attack))
	                .Set("revengeTimes", RaidTries::Left(state, user, RaidTry::Revenge))
	                .Set("stealTimes", RaidTries::Left(state, user, RaidTry::Steal))
	                .Set("teamTimes", RaidTries::Left(state, user, RaidTry::Team))
	                .Set("totalCombat", Museums::StrengthOf(state, user))
	                .Set("dataVersion", 3)
	                .Set("weekScore", PointsOf(state, user, Matches::RaidsOfWeek))
	                .Set("monthScore", PointsOf(state, user, Matches::RaidsOfMonth));
	// A user without a museum row gets all the rest, but no file.
	if (!museum.IsNull()) info.Set("bindFileID", museum["file"]).Set("bindTime", museum["bound"]);
	return info;
}

} // namespace Service
