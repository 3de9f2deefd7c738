#include "service/contests/Matches.h"

#include "engine/base/DateTime.h"
#include "service/museum/Museums.h"
#include "service/payments/Diamonds.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/wheel_battle_def.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace Service {

namespace Matches {

namespace {

/// `scores` held them before there were periods. `receipt` is an earlier version's, and empty.
constexpr const char *ScoreTables = R"(
	CREATE TABLE IF NOT EXISTS match_scores (
		list INTEGER NOT NULL, period INTEGER NOT NULL, user INTEGER NOT NULL, score INTEGER NOT NULL, receipt TEXT,
		PRIMARY KEY (list, period, user));
	DROP VIEW IF EXISTS ranking;
	CREATE TABLE IF NOT EXISTS scores (
		list INTEGER NOT NULL, user INTEGER NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (list, user)))";

/// The last match against the world boss that an earlier version knew. The rewards of those can still wait.
constexpr const char *LastOfWeakRivals = R"(
	INSERT OR IGNORE INTO kept
		SELECT 'last match of weak rivals', coalesce(max(period), -1) FROM match_scores WHERE list = 101)";

constexpr RankList Lists[] = {
    {WorldBoss, 200, 8200, RankList::Week, 16002}, // of a player's first week
    {Arena, 10, 190, RankList::Week, 16004},
    {WheelBattle, 1, 40}, // stages
    {Islands, 10, 190, RankList::Week, 16006},
    {Days, 5, 55},
    {Hunting, 10, 230},
    {Crafting, 10, 390},
    {LostLand, 2, 40},
    {Defence, 5, 145},
    {Artifacts, 1, 60, RankList::Ever},
    {Crypt, 1, 30, RankList::Ever}, // storeys
    {Digging, 10, 600, RankList::Ever},
    {Museum, 0, 0, RankList::Week, Diamonds::Item},
    {MuseumOfMonth, 0, 0, RankList::Month, Diamonds::Item},
    {RaidsOfWeek, 5, 95, RankList::Week, Diamonds::Item},
    {RaidsOfMonth, 20, 400, RankList::Month, Diamonds::Item},
    {Tournament, 0, 0, RankList::Week, 16014}, // all who take part get theirs from it
};

constexpr int FirstOfBests = 300;
constexpr int64_t Week = 7 * Day;

/// How much of the list's period is over, from 0 to 1. While the boss sleeps no rival wins points, either. Then all
/// have the fights that they have saved, which are as many as come in two thirds of a day.
double PartGone(const State &state, int list) {
	constexpr int64_t DaysOfMonth = 31, Saved = 16 * Hour;
	if (Find(list).span == RankList::Month)
		return double(DateTime::From(double((state.Now() + Zone) / Second)).day) / DaysOfMonth;
	if (list == WorldBoss && SinceMonday(state) < BossWakes) return 0;
	auto [from, to] = list == WorldBoss ? std::pair(BossWakes - Saved, BossSleeps) : std::pair(int64_t(0), Week);
	return double(std::clamp(SinceMonday(state), from, to) - from) / double(to - from);
}

/// What a fight against the world boss is worth grows with the attributes: an ordinary player has some 4000 points in
/// his first week, 8000 in the next, and 14000 after two months. So the rivals whom he meets there grow with him.
double Growth(State &state, int64_t user, Match match) {
	constexpr double Before = 5000.0 / 8200; // the best of them, as long as they did not grow
	if (match.list != WorldBoss) return 1;
	if (match.period <= state.Kept("last match of weak rivals").Int(-1)) return Before;
	Json weeks = state.store.Value("SELECT count(*) FROM match_scores WHERE list = ? AND user = ? AND period < ?",
	                               {match.list, user, match.period});
	return 1 + 1.1 * std::log(1 + weeks.Int());
}

/// From 0 to 1: the same whenever a rival is asked, and something else in each match.
double Luck(int64_t rival, Match match) {
	uint64_t mixed = uint64_t(rival) << 40 ^ uint64_t(match.list) << 20 ^ uint64_t(match.period);
	for (int i = 0; i < 2; i++) mixed = (mixed ^ mixed >> 31) * 0x9E3779B97F4A7C15;
	return double(mixed >> 32) / double(1ull << 32);
}

/// A score of the wheel battle names a stage: 100 for each layer, and the level.
int StageCode(int stages) {
	auto &rows = CSV::wheel_battle_def::ms_table;
	if (rows.empty() || stages < 1) return 0;
	const CSV::wheel_battle_def &last = rows.begin()[std::min(size_t(stages), rows.size()) - 1];
	return last.layer() * 100 + last.level();
}

/// Strong ones are mostly ahead. What adds up grows with the week.
int ScoreOf(const Rivals::Rival &rival, Match match, double gone) {
	constexpr double ShareOfLuck = 0.3;
	if (match.list == Museum || match.list == MuseumOfMonth) return Museums::ScoreOf(rival);
	RankList list = Find(match.list);
	double strength = double(rival.number) / double(Rivals::All().size());
	double part = strength + (Luck(rival.number, match) - strength) * ShareOfLuck;
	int score = int((list.worst + (list.best - list.worst) * part) * (AddsUp(match.list) ? gone : 1));
	return match.list == WheelBattle ? StageCode(score) : score;
}

/// They count for the first match that there is.
void TakeOverOldScores(Call &call, Json &) {
	for (const Json &old : call.state.store.Rows("DELETE FROM scores RETURNING *"))
		SetScore(call.state, old["user"].Int64(), Running(call.state, old["list"].Int()), old["score"].Int());
}

const Added matches({.tables = ScoreTables, .takesOver = LastOfWeakRivals, .login = TakeOverOldScores});

} // namespace

} // namespace Matches

int64_t Matches::SinceMonday(const State &state) {
	constexpr int64_t FirstMonday = 4 * Day;
	return (state.Now() + Zone - FirstMonday) % Week;
}

bool Matches::AddsUp(int list) { return (list < FirstOfBests && list != WheelBattle) || !IsReported(list); }

RankList Matches::Find(int id) {
	auto found = std::ranges::find(Lists, id, &RankList::id);
	return found == std::end(Lists) ? RankList{id} : *found;
}

Match Matches::Running(const State &state, int list) {
	switch (Find(list).span) {
	case RankList::Week: return {list, state.Week()};
	case RankList::Month: return {list, state.Month()};
	default: return {list, 0};
	}
}

int Matches::Score(State &state, int64_t user, Match match) {
	return state.store
	    .Value("SELECT score FROM match_scores WHERE list = ? AND period = ? AND user = ?",
	           {match.list, match.period, user})
	    .Int();
}

void Matches::SetScore(State &state, int64_t user, Match match, int64_t score) {
	state.store.Run("INSERT INTO match_scores (list, period, user, score) VALUES (?, ?, ?, ?) "
	                "ON CONFLICT DO UPDATE SET score = excluded.score",
	                {match.list, match.period, user, std::clamp<int64_t>(score, 0, INT32_MAX)});
}

void Matches::Note(State &state, int64_t user, int list, int64_t score) {
	Match match = Running(state, list);
	int64_t before = Score(state, user, match);
	SetScore(state, user, match, AddsUp(list) ? before + score : std::max(before, score));
}

std::vector<Standing> Matches::Standings(State &state, int64_t user, Match match) {
	int running = Running(state, match.list).period;
	if (match.period < 0 || match.period > running) return {};
	int area = Players::AreaOf(state, user);
	std::map<int64_t, int> scores;
	double gone = (match.period < running ? 1 : PartGone(state, match.list)) * Growth(state, user, match);
	for (const Rivals::Rival &rival : Rivals::All())
		if (!IsOfMuseum(match.list) || Museums::ScoreOf(rival))
			scores[Rivals::IDIn(area, rival)] = ScoreOf(rival, match, gone);
	for (const Json &row : state.store.Rows("SELECT user, score FROM match_scores JOIN players ON id = user "
	                                        "WHERE list = ? AND period = ? AND area = ?",
	                                        {match.list, match.period, area}))
		scores[row["user"].Int64()] = row["score"].Int();

	std::vector<Standing> standings;
	for (auto [id, score] : scores)
		if (score > 0) standings.push_back({id, score});
	std::ranges::sort(standings, {}, [](const Standing &one) { return std::pair(-one.score, one.user); });
	return standings;
}

int Matches::PlaceOf(int64_t user, const std::vector<Standing> &standings) {
	auto found = std::ranges::find(standings, user, &Standing::user);
	return found == standings.end() ? 0 : int(found - standings.begin()) + 1;
}

int Matches::BestPlace(State &state, int64_t user, Match last) {
	int best = 0;
	for (const Json &score :
	     state.store.Rows("SELECT period FROM match_scores WHERE list = ? AND user = ? AND period <= ?",
	                      {last.list, user, last.period})) {
		int place = PlaceOf(user, Standings(state, user, {last.list, score["period"].Int()}));
		if (place && (!best || place < best)) best = place;
	}
	return best;
}

} // namespace Service
