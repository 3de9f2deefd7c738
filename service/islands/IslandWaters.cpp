/*
 * Keeps the islands of an area going although nothing runs between requests. The constructor reads
 * the stored state and Live replays the time since, at most a day of it, step by step: stays and
 * fights run out, queues move up and rivals attack. Requests then change islands through End,
 * Take, Join and EndFight, which share Settle, MoveIn and Dismiss. Dues and scores go into the
 * store at once, but the islands themselves only with Keep; without it the next reading would
 * replay the same time and pay it again.
 */
#include "service/islands/IslandWaters.h"

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/island_def.h"
#include "tables/island_triple_pet_def.h"

#include <algorithm>

namespace Service {

using Waiting = IslandWaters::Waiting;

namespace {

/// `island_waters` holds the islands of an area, `island_crews` the line-ups of players on them, and `island_dues` what
/// these have still to be paid and told.
constexpr const char *WaterTables = R"(
	CREATE TABLE IF NOT EXISTS island_waters (area INTEGER PRIMARY KEY, waters TEXT NOT NULL);
	CREATE TABLE IF NOT EXISTS island_crews (
		user INTEGER NOT NULL, island INTEGER NOT NULL, crew TEXT NOT NULL, PRIMARY KEY (user, island));
	CREATE TABLE IF NOT EXISTS island_dues (user INTEGER NOT NULL, kind TEXT NOT NULL, entry TEXT NOT NULL);
	CREATE INDEX IF NOT EXISTS island_dues_by_user ON island_dues (user))";

const Added waters({.tables = WaterTables});

// Rivals move at whole multiples of this, so reading the islands more often does not make them
// move more often.
constexpr int64_t Step = 10 * Minute;
constexpr int PointsForIsland = 5;

/// What became of a place in the queue, as the game names it.
enum Role { WentHome = 1, MovedIn, LostHisPlace, WaitsOn };

// Whatever holds an island with a smaller ID counts as a rival.
bool IsPlayer(int64_t user) { return user >= Players::FirstUser; }

/// What a stay of so many minutes brings, and who ended it, or what.
Json Income(const Island &island, int minutes, int64_t why, int64_t time) {
	return Json::Object().Set("islandID", island.id).Set("occupyTime", minutes).Set("userID", why).Set("date", time);
}

/// Tells who has taken an island from its holder, or from whoever waited for it. His name comes when it is read.
Json Defeat(const Island &island, int64_t winner, int64_t time) {
	// Only these entries have "result", by which Named in Islands.cpp knows that a name has to be
	// added.
	return Json::Object().Set("islandID", island.id).Set("userID", winner).Set("result", 2).Set("date", time);
}

// The position is all that tells the values apart: Read takes them by index, so both have to
// change together, and rows already stored keep the old order.
Json Write(const Island &island) {
	Json queue = Json::Array();
	for (const Waiting &one : island.queue)
		queue.Add(Json::Array().Add(one.user).Add(one.hasWon).Add(one.rounds).Add(one.power));
	return Json::Array()
	    .Add(island.id)
	    .Add(island.holder)
	    .Add(island.since)
	    .Add(island.power)
	    .Add(island.fighter)
	    .Add(island.fightSince)
	    .Add(queue);
}

Island Read(const Json &from) {
	// The braces fill the fields of Island in the order of their declaration, so that order in the
	// header matters here.
	Island island{from[0].Int(), from[1].Int64(), from[2].Int64(), from[3].Int(), from[4].Int64(), from[5].Int64(), {}};
	for (const Json &one : from[6].Elements())
		island.queue.push_back({one[0].Int64(), one[1].Bool(), one[2].Int(), one[3].Int()});
	return island;
}

} // namespace

// What the tables say

const CSV::island_def &Island::Row() const { return *CSV::island_def::ms_table.Find(id % 1000); }
// On the special channel a yield takes half as long again, rounded up: 5 minutes become (15 + 1) /
// 2 = 8. At least 1, since End and Take divide by it.
int Island::Rate() const { return std::max(IsSpecial() ? (Row().mine_rate() * 3 + 1) / 2 : Row().mine_rate(), 1); }
int64_t Island::End() const { return since + Row().occupy_time() * Minute; }
int64_t Island::ProtectedUntil() const { return since + Row().protect_time() * Minute; }

// Points into the queue, so it is good only until the queue changes.
const Waiting *Island::Find(int64_t user) const {
	auto found = std::ranges::find(queue, user, &Waiting::user);
	return found == queue.end() ? nullptr : &*found;
}

const Json &IslandWaters::Rules() {
	static const Json rules = State::Content("islands");
	return rules;
}

// A channel exists by having an entry under "rivals" in the rules.
std::vector<int> IslandWaters::Channels() {
	std::vector<int> channels;
	for (const auto &[channel, rivals] : Rules()["rivals"].Members()) channels.push_back(ToInt(channel));
	return channels;
}

// The first six hours of the local day: at 05:59 it still holds, at 06:00 it is over.
bool IslandWaters::IsTruce(int64_t time) { return (time + Zone) % Day < 6 * Hour; }

// Reading and keeping

IslandWaters::IslandWaters(State &state, int area) : state(state), area(area) {
	// Live starts from the `until` that Read sets, so the order matters.
	Read();
	Live(state.Now());
}

void IslandWaters::Read() {
	Json kept = state.store.Value("SELECT waters FROM island_waters WHERE area = ?", {area});
	Json waters = Json::Parse(kept.AsText()).value_or(Json());
	int64_t now = state.Now();
	// Times ahead of the clock, as after it was set back, are pulled to now, here and below.
	// Otherwise Live would find no steps to do until the clock had caught up.
	until = std::min(waters["until"].Int64(), now);
	for (const Json &raid : waters["raids"].Elements()) raids[raid[0].Int64()] = std::min(raid[1].Int64(), now);
	for (const Json &one : waters["islands"].Elements()) islands.push_back(Service::Read(one));
	// The tables may have changed since.
	std::erase_if(islands, [](const Island &island) { return !CSV::island_def::ms_table.Find(island.id % 1000); });
	// Adds what is not stored yet, without a holder: row 5 in channel 2 becomes 2005. Row IDs have
	// to stay below 1000, or they would run into the next channel. Stored islands of a channel
	// that the rules no longer name stay in the list.
	for (int channel : Channels())
		for (auto &row : CSV::island_def::ms_table)
			if (int id = channel * 1000 + row.id(); !Find(id)) islands.push_back({.id = id});
	for (Island &island : islands) {
		island.since = std::min(island.since, now);
		island.fightSince = std::min(island.fightSince, now);
	}
}

void IslandWaters::Keep() {
	Json all = Json::Array(), attacks = Json::Array();
	for (const Island &island : islands) all.Add(Write(island));
	// Attacks an hour old no longer hold MoveRivals back, so they need not be stored.
	for (auto [user, time] : raids)
		if (time > until - Hour) attacks.Add(Json::Array().Add(user).Add(time));
	Json waters = Json::Object().Set("until", until).Set("raids", attacks).Set("islands", all);
	state.store.Run("INSERT OR REPLACE INTO island_waters VALUES (?, ?)", {area, waters.Write()});
}

// The pointer stays good while nobody adds or removes islands; here only Read does, before the
// constructor returns.
Island *IslandWaters::Find(int id) {
	auto found = std::ranges::find(islands, id, &Island::id);
	return found == islands.end() ? nullptr : &*found;
}

std::vector<int> IslandWaters::HeldBy(int64_t user) const {
	std::vector<int> held;
	for (const Island &island : islands)
		if (island.holder == user) held.push_back(island.id);
	return held;
}

std::vector<int> IslandWaters::AwaitedBy(int64_t user) const {
	std::vector<int> awaited;
	for (const Island &island : islands)
		if (island.Find(user)) awaited.push_back(island.id);
	return awaited;
}

// Stays

void IslandWaters::Tell(State &state, int64_t user, std::string_view kind, const Json &entry) {
	// For a rival nothing is stored, so callers need not ask whom they tell.
	if (IsPlayer(user)) state.store.Run("INSERT INTO island_dues VALUES (?, ?, ?)", {user, kind, entry.Write()});
}

std::vector<Json> IslandWaters::TakeNews(State &state, int64_t user) {
	// Entries of the same moment stay in the order in which they were told, by rowid. They are
	// deleted right after, so the caller has the only copy.
	std::vector<Json> news =
	    state.store.Rows("SELECT kind, entry FROM island_dues WHERE user = ? ORDER BY entry ->> 'date', rowid", {user});
	state.store.Run("DELETE FROM island_dues WHERE user = ?", {user});
	return news;
}

/// What happened before Monday still belongs to the week that is over.
void IslandWaters::Score(int64_t user, int points, int64_t time) {
	Match match{Matches::Islands, WeekOf(time)};
	Matches::SetScore(state, user, match, Matches::Score(state, user, match) + points);
}

// Whoever held it before has to be paid already, by End or Take, for his stay is overwritten here.
// The queue and a running fight are left alone.
void IslandWaters::Settle(Island &island, int64_t user, int power, int64_t time) {
	island.holder = user;
	island.since = time;
	island.power = power;
	Score(user, PointsForIsland, time);
}

void IslandWaters::End(Island &island, int64_t time, int64_t why) {
	// Needs a holder. Time beyond the full stay is not paid, and a negative one counts as 0.
	int minutes = int(std::clamp<int64_t>((time - island.since) / Minute, 0, island.Row().occupy_time()));
	Tell(state, island.holder, "income", Income(island, minutes, why, time));
	// A point for each full yield: 125 minutes at a rate of 10 give 12.
	Score(island.holder, minutes / island.Rate(), time);
	island.holder = 0;
	// While somebody fights for it, the queue has to wait; EndFight then lets the first one in.
	if (!island.fighter) MoveIn(island, time);
}

void IslandWaters::MoveIn(Island &island, int64_t time) {
	if (island.queue.empty()) return;
	// A copy, for the erase below moves the next one into his place.
	Waiting first = island.queue.front();
	island.queue.erase(island.queue.begin());
	Settle(island, first.user, first.power, time);
	auto tell = [&](int64_t user, Role role) {
		Tell(state, user, "income", Income(island, 0, Nobody, time).Set("candidate", role));
	};
	tell(first.user, MovedIn);
	for (const Waiting &other : island.queue) tell(other.user, WaitsOn);
}

int IslandWaters::Take(Island &island, int64_t winner, int power, int64_t time) {
	// Otherwise Dismiss would send the winner home with a defeat by himself.
	std::erase_if(island.queue, [=](const Waiting &one) { return one.user == winner; });
	int harvest = 0;
	if (int64_t loser = island.holder) {
		int minutes = int(std::clamp<int64_t>((time - island.since) / Minute, 0, island.Row().occupy_time()));
		int yields = minutes / island.Rate();
		// Half of the full yields, rounded down, as minutes. After 130 minutes at a rate of 10
		// there are 13 yields: the winner gets 6 of them, or 60 minutes, and the loser is paid 70.
		// The points are split the same way, 6 and 7. Without a holder the harvest is 0.
		harvest = yields / 2 * island.Rate();
		Json record = Defeat(island, winner, time);
		if (yields > 0) {
			Tell(state, loser, "income", Income(island, minutes - harvest, winner, time).Set("loss", harvest));
			record.Set("f", 1);
		}
		Tell(state, loser, "record", record);
		Score(loser, yields - yields / 2, time);
		Score(winner, yields / 2, time);
	}
	Dismiss(island, time, WentHome, winner);
	Settle(island, winner, power, time);
	return harvest;
}

/// Sends all who wait home, or the last of them.
void IslandWaters::Dismiss(Island &island, int64_t time, int role, int64_t other) {
	while (!island.queue.empty()) {
		int64_t user = island.queue.back().user;
		island.queue.pop_back();
		Tell(state, user, "income", Income(island, 0, other, time).Set("candidate", role));
		// With any other role only the last one goes, as Join needs it when the queue has grown
		// too long.
		if (role != WentHome) return;
		Tell(state, user, "record", Defeat(island, other, time).Set("f", 1));
	}
}

/// Winners first, then by how long they lasted; among the tiles the quickest.
bool IslandWaters::Join(Island &island, const Waiting &candidate, int64_t time) {
	// The smaller pair comes first. A winner has (-1, 0), a loser after five rounds (0, -5), one
	// after three (0, -3). On the special channel power is a time, so less is better.
	auto merit = [&](const Waiting &one) {
		return island.IsSpecial() ? std::pair(0, one.power) : std::pair(-int(one.hasWon), -one.rounds);
	};
	auto room = size_t(Rules()["islandConfig"]["candidateMaxCount"].Int());
	// Needs a queue that is already sorted by merit. Among equals the newcomer comes last, so he
	// pushes out only somebody who did worse. Whether he waits here already is for the caller to
	// check.
	auto place = std::ranges::upper_bound(island.queue, merit(candidate), {}, merit);
	if (size_t(place - island.queue.begin()) >= room) return false;
	island.queue.insert(place, candidate);
	// One insertion makes it too long by one at most, so sending one away is enough.
	if (island.queue.size() > room) Dismiss(island, time, LostHisPlace, Nobody);
	if (!island.holder && !island.fighter) MoveIn(island, time);
	return true;
}

void IslandWaters::EndFight(Island &island, int64_t time) {
	island.fighter = 0;
	// The stay may have run out during the fight, and End let nobody in then.
	if (!island.holder) MoveIn(island, time);
}

// What happens meanwhile

void IslandWaters::Live(int64_t now) {
	EndStays(std::max(until, now - Day));
	// Starts with the first multiple of Step after the time already lived: from 12:03 that is
	// 12:10, but from 12:10 it is 12:20, as 12:10 was done before. Stays end before the rivals
	// move, so that these find the islands as they are at that moment.
	for (int64_t time = (std::max(until, now - Day) / Step + 1) * Step; time <= now; time += Step) {
		EndStays(time);
		if (!IsTruce(time))
			for (int channel : Channels()) MoveRivals(channel, time);
	}
	EndStays(now);
	// Those who play here have the points that they make, and none of the usual ones.
	if (WeekOf(until) != WeekOf(now))
		for (int channel : Channels())
			for (const Json &number : Rules()["rivals"][AsText(channel)].Elements()) Score(IDOf(number), 0, now);
	// Comes last, since both the steps and the comparison of weeks need the old value.
	until = now;
}

/// In their order, for who moves in may have to leave again before that time.
void IslandWaters::EndStays(int64_t time) {
	// A fight whose end is never reported would block the island and its queue, so it is over
	// after this time.
	constexpr int64_t LongestFight = 10 * Minute, LongestTiles = 40 * Minute;
	auto due = [&](const Island &island) {
		int64_t fightEnds =
		    island.fighter ? island.fightSince + (island.IsSpecial() ? LongestTiles : LongestFight) : INT64_MAX;
		return std::min(island.holder ? island.End() : INT64_MAX, fightEnds);
	};
	// Each pass ends a stay or a fight, and only the queue can start a new stay, so this comes to
	// an end. Islands without either are due at INT64_MAX.
	while (!islands.empty()) {
		Island &next = *std::ranges::min_element(islands, {}, due);
		int64_t when = due(next);
		if (when > time) return;
		// If both are due at once, the stay ends first and the next pass ends the fight, which
		// lets the queue in.
		next.holder &&next.End() == when ? End(next, when, Nobody) : EndFight(next, when);
	}
}

bool IslandWaters::SparesOne(int channel, int64_t time) const {
	int all = 0, open = 0;
	for (const Island &island : islands) {
		if (island.id / 1000 != channel) continue;
		all++;
		open += !island.holder || (!IsPlayer(island.holder) && time >= island.ProtectedUntil());
	}
	// After one more is taken, a third of the channel, rounded up, has to be left open to players.
	// Of 10 islands that is 4, so 5 must be open now.
	return open - 1 >= (all + 2) / 3;
}

int64_t IslandWaters::IDOf(const Json &rival) const {
	// The numbers in the rules count from 1, the list from 0.
	return Rivals::IDIn(area, Rivals::All().at(size_t(rival.Int()) - 1));
}

int64_t IslandWaters::ChooseRival(int channel) {
	std::vector<int64_t> idle;
	for (const Json &number : Rules()["rivals"][AsText(channel)].Elements()) {
		int64_t user = IDOf(number);
		// Islands for which he waits count like those he holds, since he may move into them at any
		// time.
		if (int(HeldBy(user).size() + AwaitedBy(user).size()) < Rules()["places"].Int()) idle.push_back(user);
	}
	return idle.empty() ? 0 : idle[size_t(state.Roll(0, int(idle.size())))];
}

int IslandWaters::PowerOf(int64_t user, int channel) const {
	const Rivals::Rival *rival = Rivals::Find(user);
	if (!rival) return 0;
	if (channel != Special) return rival->strength;
	double slowest = Rules()["slowestTiles"].Double(), quickest = Rules()["quickestTiles"].Double();
	double part = double(rival->number) / double(Rivals::All().size());
	// Milliseconds: the higher his number, the closer to the quickest time. With 300 and 100
	// seconds as limits, number 50 of 100 gets 200000 + 850. It has to come out the same each
	// time, because CrewOf works it out anew for the line-up.
	return int((slowest + (quickest - slowest) * part) * 1000) + rival->number * 37 % 1000;
}

bool IslandWaters::Wins(int power, const Island &island) {
	double own = std::max(power, 1), other = std::max(island.power, 1);
	// 3000 against 1000 wins three times in four. On the special channel the shares are swapped,
	// as the shorter time is the better one.
	double chance = (island.IsSpecial() ? other : own) / (own + other);
	return state.Roll(0, 10000) < chance * 10000;
}

void IslandWaters::MoveRivals(int channel, int64_t time) {
	constexpr int64_t QueueClosesBefore = 5 * Minute;
	std::vector<Island *> here;
	// Islands with a fight on are left out, so no rival changes them under the player who is
	// fighting.
	for (Island &island : islands)
		if (island.id / 1000 == channel && !island.fighter) here.push_back(&island);
	for (Island *island : here) {
		// SparesOne is asked anew for each island, since every rival who settles leaves one fewer
		// open.
		if (island->holder || state.Roll(0, 3) > 0 || !SparesOne(channel, time)) continue;
		if (int64_t rival = ChooseRival(channel)) Settle(*island, rival, PowerOf(rival, channel), time);
	}
	int64_t rival = here.empty() ? 0 : ChooseRival(channel);
	if (!rival) return;
	Island &island = *here[size_t(state.Roll(0, int(here.size())))];
	int power = PowerOf(rival, channel);
	if (!island.holder || island.holder == rival || island.Find(rival)) return;
	// While the holder is protected, a rival can only win a place in the queue, and not in the
	// last five minutes: with protection until 12:00, from 11:55 on he does nothing.
	if (time < island.ProtectedUntil()) {
		if (time < island.ProtectedUntil() - QueueClosesBefore && Wins(power, island))
			Join(island, {rival, true, 0, power}, time);
		return;
	}
	if (IsPlayer(island.holder)) {
		// Once an hour for each player, however many islands he holds. The attack is noted before
		// it is decided, so a failed one counts too.
		if (raids.contains(island.holder) && time < raids[island.holder] + Hour) return;
		raids[island.holder] = time;
	} else if (!SparesOne(channel, time)) {
		return;
	}
	if (Wins(power, island)) Take(island, rival, power, time);
}

// Asks neither for protection nor truce nor strength. A running fight is left for the caller to
// clear.
bool IslandWaters::Raid(Island &island) {
	int64_t rival = ChooseRival(island.id / 1000);
	if (!rival) return false;
	Take(island, rival, PowerOf(rival, island.id / 1000), state.Now());
	return true;
}

// Line-ups

/// How a rival fared with the tiles: his cards, and what was left of the monsters after each round.
static Json TileRunOf(int64_t user, int power) {
	Json pets = Json::Array(), left = Json::Array();
	auto &cards = CSV::island_triple_pet_def::ms_table;
	constexpr int Cards = 5, Rounds = 7;
	for (int i = 0; i < Cards && !cards.empty(); i++)
		pets.Add(cards.begin()[(size_t(user) + size_t(i) * 3) % cards.size()].id());
	// What is left falls evenly, from 6/7 after the first round to 1/7 after the sixth; the last
	// round is not listed.
	for (int i = 1; i < Rounds; i++) left.Add(float(Rounds - i) / Rounds);
	return Json::Object().Set("PassUseTime", power / 1000.0).Set("petIDs", pets).Set("RoundMonsterHp", left);
}

// A player's line-up is what KeepCrew stored for this island, while a rival's is made up on each
// call.
Json IslandWaters::CrewOf(const Island &island, int64_t user) {
	if (!Rivals::Find(user)) {
		Json kept = state.store.Value("SELECT crew FROM island_crews WHERE user = ? AND island = ?", {user, island.id});
		return Json::Parse(kept.AsText()).value_or(Json());
	}
	if (!island.IsSpecial()) return Rivals::Snapshot(state, user);
	Json run = Json::Object().Set("stageData", TileRunOf(user, PowerOf(user, Special)));
	return Json::Object().Set("userChallengeInfo", run);
}

void IslandWaters::KeepCrew(const Island &island, int64_t user, const Json &crew) {
	state.store.Run("INSERT OR REPLACE INTO island_crews VALUES (?, ?, ?)", {user, island.id, crew.Write()});
}

} // namespace Service
