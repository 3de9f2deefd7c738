/*
 * Keeps the weekly cup of each area and draws its rounds down to the winner. Load gives the stored
 * cup or a fresh one of rivals; Pair and EndRound play one round, and DrawEvening repeats them to
 * the end of an evening. DrawUnseen stores the cup as it was before the draw, so that Load can
 * take the evening back if the clock had run ahead; BelieveDate gives up that way back. Other
 * changes stay in memory until the caller uses Keep.
 */
#include "service/summit/Cup.h"

#include "service/contests/Matches.h"
#include "service/players/Rivals.h"
#include "service/summit/SummitLineUps.h"

#include <set>

namespace Service::Summit {

namespace {

/// `summit_evenings` has the cup as it was before each evening that nobody saw, without its text while all were rivals.
constexpr const char *CupTables = R"(
	CREATE TABLE IF NOT EXISTS summits (
		area INTEGER NOT NULL, week INTEGER NOT NULL, is_over INTEGER NOT NULL, cup TEXT NOT NULL,
		PRIMARY KEY (area, week));
	CREATE TABLE IF NOT EXISTS summit_evenings (
		area INTEGER NOT NULL, week INTEGER NOT NULL, start INTEGER NOT NULL, cup TEXT NOT NULL,
		PRIMARY KEY (area, start)))";

const Added cups({.tables = CupTables});

constexpr int LastOfPoints = 2, WhoGoOn = 64; ///< after that round only so many stay, and then only winners

Json Write(const Cup &cup) {
	Json entrants = Json::Array(), pairs = Json::Array();
	// Read takes these fields by position, so the order must be the same in both.
	for (const Entrant &one : cup.entrants)
		entrants.Add(Json::Array()
		                 .Add(one.user)
		                 .Add(one.strength)
		                 .Add(one.points)
		                 .Add(one.rank)
		                 .Add(one.hadBye)
		                 .Add(one.isReady)
		                 .Add(one.hasQuit)
		                 .Add(one.head)
		                 .Add(one.headRing)
		                 .Add(one.skin));
	for (int64_t user : cup.pairs) pairs.Add(user);
	return Json::Object()
	    .Set("round", cup.round)
	    .Set("entrants", entrants)
	    .Set("player", cup.player)
	    .Set("phase", cup.phase)
	    .Set("result", cup.result)
	    .Set("seconds", cup.seconds)
	    .Set("turn", cup.turn)
	    .Set("pushes", cup.pushes)
	    .Set("pairs", pairs);
}

int64_t MondayOf(int week) {
	constexpr int FirstMonday = 4;
	// Day 4, 5 January 1970, was a Monday and starts week 2; week 3 starts on day 11. Taking off
	// Zone makes it local midnight.
	return ((week - 2) * 7 + FirstMonday) * Day - Zone;
}

/// The scores of the rank list: the points, raised where somebody with more of them was out earlier.
void TellRanks(State &state, Cup &cup) {
	// The worst rank comes first, so that the scores rise strictly: points of 3, 2 and 5 in that
	// order become 3, 4 and 5.
	std::ranges::sort(cup.entrants, std::greater(), &Entrant::rank);
	int score = 0;
	for (const Entrant &one : cup.entrants)
		Matches::SetScore(state, one.user, {Matches::Tournament, cup.week}, score = std::max(score + 1, one.points));
}

bool HasPlayer(const Cup &cup) {
	return std::ranges::any_of(cup.entrants, [](const Entrant &one) { return !Rivals::Find(one.user); });
}

Cup ReadOrBegin(State &state, int area, int week, const Json &text) {
	// Without readable text the cup begins anew with the rivals of the area, and is not stored
	// yet.
	if (auto kept = Json::Parse(text.Text())) return Read(area, week, *kept);
	Cup cup{.area = area, .week = week};
	for (const Rivals::Rival &rival : Rivals::All()) {
		int64_t user = Rivals::IDIn(area, rival);
		cup.entrants.push_back({.user = user, .strength = StrengthOf(state, user), .head = rival.role});
	}
	return cup;
}

bool IsFirstBetter(State &state, const Cup &cup, const Entrant &first, const Entrant &second) {
	// One who is no longer in loses to one who is; if neither is, the second goes on.
	if (!first.IsIn() || !second.IsIn()) return first.IsIn();
	// The player's own battle is not rolled: its result decides, whichever side of the pair he is
	// on.
	if (cup.result != Open && first.user == cup.player) return cup.result == Won;
	if (cup.result != Open && second.user == cup.player) return cup.result != Won;
	// Strengths of 300 and 100 give the first about three chances in four.
	return state.Roll(0, first.strength + second.strength) < first.strength;
}

} // namespace

// Keeping it

void Keep(State &state, const Cup &cup) {
	state.store.Run("REPLACE INTO summits VALUES (?, ?, ?, ?)", {cup.area, cup.week, cup.IsOver(), Write(cup).Write()});
}

Cup Read(int area, int week, const Json &from) {
	Cup cup{.area = area,
	        .week = week,
	        .round = from["round"].Int(),
	        .player = from["player"].Int64(),
	        .phase = from["phase"].Int(),
	        .result = from["result"].Int(),
	        .seconds = from["seconds"].Int(),
	        .turn = from["turn"].Int(),
	        .pushes = from["pushes"].Int64()};
	for (const Json &one : from["entrants"].Elements())
		cup.entrants.push_back({one[0].Int64(), one[1].Int(), one[2].Int(), one[3].Int(), one[4].Bool(), one[5].Bool(),
		                        one[6].Bool(), one[7].Int(), one[8].Int(), one[9].Int()});
	for (const Json &user : from["pairs"].Elements()) cup.pairs.push_back(user.Int64());
	return cup;
}

Cup Load(State &state, int area, int week) {
	Store &store = state.store;
	// An evening that starts in the future was drawn while the clock ran ahead. The earliest of
	// these holds the oldest state, so going back to it undoes the later ones as well.
	Json before = store.Row("SELECT cup FROM summit_evenings WHERE area = ? AND week = ? AND start > ? ORDER BY start",
	                        {area, week, state.Now()});
	if (before.IsNull())
		return ReadOrBegin(state, area, week,
		                   store.Value("SELECT cup FROM summits WHERE area = ? AND week = ?", {area, week}));
	// On a wrong date that evening seemed to be over. It is still to come, and nobody has a rank yet.
	Cup cup = ReadOrBegin(state, area, week, before["cup"]);
	for (Entrant &one : cup.entrants) {
		one.isReady = false;
		Matches::SetScore(state, one.user, {Matches::Tournament, week}, 0);
	}
	// The evenings taken back will be drawn again, so their copies go.
	store.Run("DELETE FROM summit_evenings WHERE area = ? AND week = ? AND start > ?", {area, week, state.Now()});
	Keep(state, cup);
	return cup;
}

// The calendar

int64_t StartOf(int week, int evening) { return MondayOf(week) + (2 + evening) * Day + 20 * Hour; }

int StageOf(const Cup &cup, int64_t now) {
	constexpr int64_t BattlesLast = 10 * Minute, PreparationLasts = 10 * Minute;
	if (cup.phase != Rests) return Battles;
	int next = cup.Evening();
	if (next == Evenings) return Over;
	bool wasPlayed = cup.player != 0; // then it lasted for as long as he saw it
	// An evening drawn unseen still shows as battles for its first ten minutes.
	if (next > 0 && !wasPlayed && now >= StartOf(cup.week, next - 1) && now < StartOf(cup.week, next - 1) + BattlesLast)
		return Battles;
	// Entry runs from Monday at 8:00 to the end of Tuesday. The first evening starts on Wednesday
	// at 20:00, with preparation from 19:50.
	if (next == 0 && now < MondayOf(cup.week) + 8 * Hour) return BeforeEntry;
	if (next == 0 && now < MondayOf(cup.week) + 2 * Day) return Entry;
	if (now >= StartOf(cup.week, next) - PreparationLasts) return Preparation;
	return next == 0 ? Closed : Between;
}

// Rounds

void Pair(State &state, Cup &cup) {
	auto in = cup.In();
	cup.pairs.clear();
	int64_t bye = 0;
	if (in.size() % 2) {
		std::vector<Entrant *> lucky;
		std::ranges::copy_if(in, std::back_inserter(lucky), [](Entrant *one) { return !one->hadBye; });
		// Once everyone still in has had a bye, all may get one again.
		if (lucky.empty()) lucky = in;
		bye = lucky[size_t(state.Roll(0, int(lucky.size())))]->user;
	}
	for (Entrant *one : in)
		if (one->user != bye) cup.pairs.push_back(one->user);
	// The bye goes last, where EndRound finds it as the one left over: five entrants with C as the
	// bye give A B, D E and C.
	if (bye) cup.pairs.push_back(bye);
}

// The rank is the number still in, himself included, so entrants must be put out one at a time,
// the worst first.
void PutOut(Cup &cup, Entrant &entrant) { entrant.rank = int(cup.In().size()); }

void EndRound(State &state, Cup &cup) {
	std::set<int64_t> losers;
	for (size_t i = 0; i + 1 < cup.pairs.size(); i += 2) {
		Entrant *winner = cup.Find(cup.pairs[i]), *loser = cup.Find(cup.pairs[i + 1]);
		if (!IsFirstBetter(state, cup, *winner, *loser)) std::swap(winner, loser);
		winner->points += PointsForWin;
		loser->points += PointsForLoss;
		losers.insert(loser->user);
	}
	if (cup.pairs.size() % 2) {
		Entrant *lucky = cup.Find(cup.pairs.back());
		lucky->points += PointsForWin;
		lucky->hadBye = true;
	}
	auto in = cup.In();
	// Goes from the back, so that the last place gets the worst rank: with 100 in after round 2,
	// places 99 down to 64 get ranks 100 to 65, and 64 stay. In later rounds the losers go,
	// whatever their points.
	for (size_t place = in.size(); place-- > 0;)
		if (cup.round == LastOfPoints ? place >= WhoGoOn : cup.round > LastOfPoints && losers.contains(in[place]->user))
			PutOut(cup, *in[place]);
	cup.round++;
	cup.pairs.clear();
	cup.result = Open;
	if (!cup.IsOver()) return;
	for (Entrant *winner : cup.In()) winner->rank = 1;
	// This sorts the entrants, so pointers from In or Find no longer point to the same ones
	// afterwards.
	TellRanks(state, cup);
}

void DrawUnseen(State &state, Cup &cup) {
	bool hasPlayer = HasPlayer(cup);
	if (hasPlayer) state.store.Run("DELETE FROM summit_evenings WHERE area = ? AND week < ?", {cup.area, cup.week - 1});
	// Has to come before the draw, as this is the state to which Load returns.
	state.store.Run("REPLACE INTO summit_evenings VALUES (?, ?, ?, ?)",
	                {cup.area, cup.week, StartOf(cup.week, cup.Evening()), hasPlayer ? Write(cup).Write() : ""});
	DrawEvening(state, cup, cup.Evening());
}

void BelieveDate(State &state, const Cup &cup) {
	state.store.Run("DELETE FROM summit_evenings WHERE area = ? AND week <= ?", {cup.area, cup.week});
}

void DrawEvening(State &state, Cup &cup, int evening) {
	while (cup.round < EndOf[evening]) {
		// A round that was already paired is played out as it stands.
		if (cup.pairs.empty()) Pair(state, cup);
		EndRound(state, cup);
	}
	for (Entrant &entrant : cup.entrants) entrant.isReady = false;
	// StageOf takes 0 as an evening that nobody saw; EndBattle puts the player back after the
	// draw.
	cup.player = 0;
	cup.phase = Rests;
}

} // namespace Service::Summit
