// The Summit: each week a cup for every area, its four evenings, and the battles of the player who is at the screen.

#include "engine/base/Texts.h"
#include "service/features/Ledger.h"
#include "service/features/LineUps.h"
#include "service/features/Matches.h"
#include "service/features/Players.h"
#include "service/features/RankRewards.h"
#include "service/features/Rivals.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <set>

namespace Service {

namespace {

/// `summit_line_ups` holds what players have sent for their battles.
constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS summits (
		area INTEGER NOT NULL, week INTEGER NOT NULL, is_over INTEGER NOT NULL, cup TEXT NOT NULL,
		PRIMARY KEY (area, week));
	CREATE TABLE IF NOT EXISTS summit_line_ups (user INTEGER PRIMARY KEY, line_up TEXT NOT NULL))";

namespace Push {
// The values go to the game, and those without a number follow the one before: Start is 2001,
// Battle 2004, Result 2007, Out 2009. A name put in between would shift its followers.
enum { Countdown = 2000, Start, Confirm, LineUp, Battle, Bye = 2006, Result, EveningOver, Out, CupOver = 2012 };
}
constexpr int NotInPreparation = 17503, EntryIsOver = 17507, LeavingIsOver = 17510, WithoutPlace = 17521,
              WithoutBattle = 17525, NobodyLeft = 17529;

constexpr int64_t Minute = 60 * Second;
constexpr int FirstWeek = 2872; ///< of the first cup, from Monday, 6 January 2025 on
constexpr int FirstPoints = 100, PointsForWin = 20, PointsForLoss = -10;
constexpr int LastOfPoints = 2, WhoGoOn = 64; ///< after that round only so many stay, and then only winners
constexpr int Rounds = 9, Evenings = 4;
// Rounds count from 0, so the evenings play 0 to 2, 3 and 4, 5 and 6, 7 and 8.
constexpr int EndOf[Evenings] = {3, 5, 7, Rounds}; ///< the first round after each evening

// The order matters: phases are compared with < and >, as in "phase > Starts" for a battle under
// way. The numbers are also kept with the cup, so a new phase in the middle would change the
// meaning of stored ones.
enum Phase { Rests, Starts, IsCalled, Arranges, IsReady, Fights, HasFought };
enum Result { Open, Won, Lost, HadNoFoe };

struct Entrant {
	int64_t user = 0;
	int strength = 0, points = FirstPoints;
	int rank = 0; ///< 0 while he is in
	bool hadBye = false, isReady = false, hasQuit = false;
	int head = 0, headRing = 0, skin = 0;

	bool IsIn() const { return rank == 0; }
};

/// As it is kept.
struct Cup {
	int area = 0, week = 0;
	int round = 0; ///< the next one, which the game calls "ms"
	std::vector<Entrant> entrants;

	// The battles of one player; all others are drawn. He alone can be at this desk.
	int64_t player = 0;
	int phase = Rests, result = Open;
	int seconds = 0;            ///< of the countdown that runs
	int turn = 0;               ///< only the step that was announced last counts
	int64_t pushes = 0;         ///< so many have been sent
	std::vector<int64_t> pairs; ///< of this round; the last of an odd number has a bye

	bool IsOver() const { return round >= Rounds; }
	// Rounds 0 to 2 give 0, round 3 gives 1, and a cup that is over gives 4, which is no index
	// into EndOf.
	int Evening() const { return int(std::ranges::upper_bound(EndOf, round) - EndOf); }
	// The pointer leads into the vector: adding or erasing an entrant may invalidate it, and the
	// sort in TellRanks leaves it at somebody else.
	Entrant *Find(int64_t user) {
		auto found = std::ranges::find(entrants, user, &Entrant::user);
		return found == entrants.end() ? nullptr : &*found;
	}
	/// Who is still in, the best first.
	std::vector<Entrant *> In() {
		std::vector<Entrant *> in;
		for (Entrant &entrant : entrants)
			if (entrant.IsIn()) in.push_back(&entrant);
		// The user id as last key makes the order definite, so equal points and strength still
		// give the same pairs and ranks.
		std::ranges::sort(in, {}, [](Entrant *one) { return std::tuple(-one->points, -one->strength, one->user); });
		return in;
	}
	/// Null without a battle under way.
	Entrant *Foe() {
		auto found = std::ranges::find(pairs, player);
		if (phase <= Starts || found == pairs.end()) return nullptr;
		// Flipping the lowest bit finds the neighbour: 4 meets 5 and 5 meets 4. Among five users
		// the last has index 4, and its neighbour 5 lies beyond the end, which means a bye.
		size_t foe = size_t(found - pairs.begin()) ^ 1;
		return foe < pairs.size() ? Find(pairs[foe]) : nullptr;
	}
};

// Keeping it

Json Write(const Cup &cup) {
	// Entrants are written as plain arrays, so the order of their values has to match the indices
	// in Read. Area and week are left out here; they are columns of the table and Read gets them
	// from its caller.
	Json entrants = Json::Array(), pairs = Json::Array();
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

// Line-ups

bool MayFight(int species) {
	auto *row = CSV::pet_def::ms_table.Find(species);
	return row && (row->type() == 1 || row->type() == 3);
}

/// What the player sent last; before that, and for rivals, the usual one without its hero, and the strongest of each
/// species.
Json LineUpOf(State &state, int64_t user) {
	if (auto sent = Json::Parse(state.store.Value("SELECT line_up FROM summit_line_ups WHERE user = ?", {user}).Text()))
		return *sent;
	const Json usual = LineUps::Of(state, user);
	std::vector<Json> pets;
	for (const Json &pet : usual["petList"].Elements()) pets.push_back(pet);
	auto power = [](const Json &pet) { return ToInt(pet["combat"].AsText()); };
	// The strongest come first, so the set of species below lets the best pet of each through and
	// drops its weaker namesakes.
	std::ranges::stable_sort(pets, std::greater(), power);
	std::set<int> species;
	Json list = Json::Array();
	for (const Json &pet : pets)
		if (int id = ToInt(pet["ID"].AsText()); MayFight(id) && species.insert(id).second) list.Add(pet);
	const Json &hero = usual["hero"];
	auto *rival = Rivals::Find(user);
	Json lineUp = Json::Object().Set("petList", list);
	// Computed from the line-up built so far, so the list of pets must already be in it.
	lineUp.Set("combat", LineUps::StrengthOf(lineUp)).Set("monthCardSkillIDList", Json::Array());
	lineUp.Set("dailyBuffUpDays", state.Today());
	return lineUp.Set("head", Json::Object()
	                              .Set("heroID", rival ? AsText(rival->role) : hero["heroID"].AsText())
	                              .Set("headRing", hero["headRing"].AsText())
	                              .Set("skinID", hero["heroSkinID"].AsText()));
}

// At least 1, so that the sum of two strengths that IsFirstBetter rolls over is not zero.
int StrengthOf(State &state, int64_t user) { return std::max(1, LineUps::StrengthOf(LineUpOf(state, user))); }

// The calendar

int64_t MondayOf(int week) {
	constexpr int FirstMonday = 4;
	// Day 4 after 1 January 1970, a Thursday, was a Monday, and it begins week 2. Week 2872 gives
	// 2870 * 7 + 4 = 20094 days, which is 6 January 2025. Taking off Zone turns local midnight
	// into the moment on the clock of the server's time.
	return ((week - 2) * 7 + FirstMonday) * Day - Zone;
}
// Evening 0 is Wednesday at 20:00 and evening 3 Saturday at 20:00, local time.
int64_t StartOf(int week, int evening) { return MondayOf(week) + (2 + evening) * Day + 20 * Hour; }

enum Stage { BeforeEntry, Entry, Closed, Preparation, Battles, Between, Over };

/// The game calls it "state".
int StageOf(const Cup &cup, int64_t now) {
	// Expects a cup that PlayUntilNow has brought up to date; an evening that is past but not
	// played would be told as Preparation.
	constexpr int64_t BattlesLast = 10 * Minute, PreparationLasts = 10 * Minute;
	if (cup.phase != Rests) return Battles;
	int next = cup.Evening();
	// An evening that was drawn at once still shows as Battles for its first ten minutes. This
	// stands before the test for Over so that it holds for the last evening too.
	if (next > 0 && now >= StartOf(cup.week, next - 1) && now < StartOf(cup.week, next - 1) + BattlesLast)
		return Battles;
	if (next == Evenings) return Over;
	// Entry runs from Monday 8:00 to the end of Tuesday. Then the cup is Closed until Wednesday
	// 19:50, when preparation begins.
	if (next == 0 && now < MondayOf(cup.week) + 8 * Hour) return BeforeEntry;
	if (next == 0 && now < MondayOf(cup.week) + 2 * Day) return Entry;
	if (now >= StartOf(cup.week, next) - PreparationLasts) return Preparation;
	return next == 0 ? Closed : Between;
}

// Rounds

/// Neighbours meet. Of an odd number one by chance has no foe, and nobody twice while others never had that luck.
void Pair(State &state, Cup &cup) {
	auto in = cup.In();
	cup.pairs.clear();
	int64_t bye = 0;
	if (in.size() % 2) {
		std::vector<Entrant *> lucky;
		std::ranges::copy_if(in, std::back_inserter(lucky), [](Entrant *one) { return !one->hadBye; });
		// Once everybody who is in has had a bye, all of them may get one again.
		if (lucky.empty()) lucky = in;
		bye = lucky[size_t(state.Roll(0, int(lucky.size())))]->user;
	}
	for (Entrant *one : in)
		if (one->user != bye) cup.pairs.push_back(one->user);
	// The one without a foe has to stand last, since Foe and EndRound both take the last of an odd
	// number for him.
	if (bye) cup.pairs.push_back(bye);
}

/// On the lowest rank that is free.
void PutOut(Cup &cup, Entrant &entrant) { entrant.rank = int(cup.In().size()); }

/// The scores of the rank list: the points, raised where somebody with more of them was out earlier.
void TellRanks(State &state, Cup &cup) {
	// Begins with the worst rank, so that each score can be lifted above the one before: points of
	// 100, 90 and 140 for the ranks 3, 2 and 1 become 100, 101 and 140. Everybody needs a rank by
	// now, because a 0 would be sorted behind the winner.
	std::ranges::sort(cup.entrants, std::greater(), &Entrant::rank);
	int score = 0;
	for (const Entrant &one : cup.entrants)
		Matches::SetScore(state, one.user, {Matches::Tournament, cup.week}, score = std::max(score + 1, one.points));
}

bool IsFirstBetter(State &state, const Cup &cup, const Entrant &first, const Entrant &second) {
	// Who has quit since the pairing loses, whatever else is known of the battle.
	if (!first.IsIn() || !second.IsIn()) return first.IsIn();
	// The player's own battle goes by the result that was noted. A bye does not get here, since it
	// is in no pair.
	if (cup.result != Open && first.user == cup.player) return cup.result == Won;
	if (cup.result != Open && second.user == cup.player) return cup.result != Won;
	// The chance follows strength: 30 against 10 wins on 30 of 40 rolls.
	return state.Roll(0, first.strength + second.strength) < first.strength;
}

void EndRound(State &state, Cup &cup) {
	std::set<int64_t> losers;
	// The bound leaves out the last of an odd number, who is dealt with after the loop.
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
	// Fetched after the points have changed, so the order is already that of this round's outcome.
	auto in = cup.In();
	// Goes from the worst to the best because PutOut hands out the lowest free rank. With 70 in
	// after round 2, places 69 to 64 get the ranks 70 to 65. Rounds 0 and 1 put nobody out, and
	// from round 3 on the losers go: 64, 32, 16, 8, 4, 2, 1.
	for (size_t place = in.size(); place-- > 0;)
		if (cup.round == LastOfPoints ? place >= WhoGoOn : cup.round > LastOfPoints && losers.contains(in[place]->user))
			PutOut(cup, *in[place]);
	cup.round++;
	cup.pairs.clear();
	cup.result = Open;
	if (!cup.IsOver()) return;
	// Ranks must be complete before TellRanks, which sorts by them.
	for (Entrant *winner : cup.In()) winner->rank = 1;
	TellRanks(state, cup);
}

/// Without anybody who looks on.
void DrawEvening(State &state, Cup &cup, int evening) {
	while (cup.round < EndOf[evening]) {
		// An evening may be broken off in the middle of a round, as by Quit. Its pairs are then
		// kept and only the rounds after it are paired anew.
		if (cup.pairs.empty()) Pair(state, cup);
		EndRound(state, cup);
	}
	// Readiness holds for one evening and has to be declared again for the next.
	for (Entrant &entrant : cup.entrants) entrant.isReady = false;
	cup.player = 0;
	cup.phase = Rests;
}

// The player's battles

void Tell(State &state, Cup &cup, int64_t user, int type, Json content) {
	// Counts the push in the cup, so the caller has to keep the cup afterwards or the next push
	// would carry the same "ot".
	state.Push(user, "onEvent",
	           Json::Object().Set("eventType", type).Set("content", std::move(content)).Set("ot", ++cup.pushes));
}

/// With the round, as most of them have it.
Json AddRound(const Cup &cup, Json content) {
	// The last round of the current evening: in round 3 that is 4. After the final round Evening()
	// gives 4, so it is held to the last index.
	int last = EndOf[std::min(cup.Evening(), Evenings - 1)] - 1;
	return content.Set("ms", cup.round).Set("tms", last).Set("sbc", 1).Set("snbc", 1);
}

void GoOnIn(State &state, Cup &cup, int64_t time) {
	// Each new step raises the turn, and GoOn drops steps with an older one. So whatever schedules
	// a step also calls off the one that was waiting, provided the cup is kept.
	state.At(state.Now() + time, "summit goes on", cup.player,
	         Json::Object().Set("area", cup.area).Set("week", cup.week).Set("turn", ++cup.turn));
}

// The time is how long to wait until GoOn acts on the new phase; with 0 the step still goes
// through the queue. The seconds matter only to phases that count down.
void Enter(State &state, Cup &cup, Phase phase, int64_t time, int seconds = 0) {
	cup.phase = phase;
	cup.seconds = seconds;
	GoOnIn(state, cup, time);
}

constexpr int64_t LongestFight = 5 * Minute;

void TellResult(State &state, Cup &cup, Result result) {
	cup.result = result;
	// The points are announced with the change already added, but only EndRound really adds it, so
	// this has to run before that. It also has to run before Enter, as the phase decides on
	// "roundResult".
	int change = result == Lost ? PointsForLoss : PointsForWin;
	Json content = Json::Object()
	                   .Set("score", cup.Find(cup.player)->points + change)
	                   .Set("scoreModify", change)
	                   .Set("battleResult", int(result))
	                   .Set("roundResult", 1)
	                   .Set("isWheelbase", result == HadNoFoe);
	// He never sent a line-up, so there is no fight to be seen first.
	if (cup.phase == Arranges) content.Set("roundResult", 2);
	Tell(state, cup, cup.player, result == HadNoFoe ? Push::Bye : Push::Result, AddRound(cup, content));
}

void BeginBattle(State &state, Cup &cup) {
	constexpr int64_t ForAnswer = 5 * Second;
	// The pairs are made before the call, so Foe has an answer as soon as the phase is IsCalled.
	// Without a confirmation GoOn arranges the battle after five seconds all the same.
	Pair(state, cup);
	Tell(state, cup, cup.player, Push::Confirm, Json::Object().Set("type", "battleTeam"));
	Enter(state, cup, IsCalled, ForAnswer);
}

void Arrange(State &state, Cup &cup) {
	constexpr int ForLineUp = 45;
	// Reached from Confirm or from the timer, whichever is first. Without a foe the bye is told at
	// once, and the phase becomes Fights so that the game can end it like any battle.
	if (cup.Foe()) return Enter(state, cup, Arranges, 0, ForLineUp);
	TellResult(state, cup, HadNoFoe);
	Enter(state, cup, Fights, LongestFight);
}

void CountLineUp(State &state, Cup &cup) {
	constexpr int64_t Grace = 5 * Second;
	// Below zero the grace is over too, and the battle is lost without a fight.
	if (cup.seconds < 0) {
		TellResult(state, cup, Lost);
		return Enter(state, cup, Fights, LongestFight);
	}
	Tell(state, cup, cup.player, Push::LineUp, AddRound(cup, Json::Object().Set("time", cup.seconds)));
	// Tests the seconds before lowering them: 45 down to 1 are followed by one second each, 0 by
	// the grace of five. The step after that finds -1, so a player has 50 seconds in all.
	GoOnIn(state, cup, cup.seconds-- ? Second : Grace);
}

Json Describe(State &state, const Entrant &entrant) {
	return Json::Object()
	    .Set("userID", entrant.user)
	    .Set("nickname", Players::NameOf(state, entrant.user))
	    .Set("head", entrant.head)
	    .Set("headRing", entrant.headRing)
	    .Set("skinID", entrant.skin)
	    .Set("score", entrant.points);
}

void BeginFight(State &state, Cup &cup) {
	Json users = Json::Array();
	// Foe is not null here: only TakeLineUp leads to IsReady, and it refuses a player without a
	// foe.
	for (const Entrant *side : {cup.Find(cup.player), cup.Foe()})
		users.Add(Describe(state, *side).Set("battleArrayData", LineUpOf(state, side->user)));
	Json content = Json::Object().Set("battle", true).Set("battleUserList", users);
	Tell(state, cup, cup.player, Push::Battle, AddRound(cup, content.Set("round", 1).Set("needRound", 1)));
	Enter(state, cup, Fights, LongestFight);
}

/// A fight of which nothing was heard is lost: whoever ends the game to escape one gains nothing.
void EndBattle(State &state, Cup &cup) {
	if (cup.result == Open) cup.result = Lost;
	// Both are taken now, because EndRound may move the cup into the next evening and DrawEvening
	// clears the player.
	int64_t player = cup.player;
	int evening = cup.Evening();
	EndRound(state, cup);
	// Looked up again by id, since the end of the cup sorts the entrants.
	int rank = cup.Find(player)->rank;
	if (!rank && cup.round < EndOf[evening]) return BeginBattle(state, cup);
	// Asked before DrawEvening plays the evening to its end. Who loses in round 7 is told Out; had
	// the question come later, the drawn round 8 would make it CupOver.
	bool isCupOver = cup.IsOver();
	DrawEvening(state, cup, evening);
	if (rank) return Tell(state, cup, player, isCupOver ? Push::CupOver : Push::Out, Json::Object().Set("rank", rank));
	Tell(state, cup, player, Push::EveningOver, AddRound(cup, Json::Object().Set("state", StageOf(cup, state.Now()))));
}

void CountStart(State &state, Cup &cup) {
	if (cup.seconds == 0) return BeginBattle(state, cup);
	// Differs from evening to evening: week 2872 has 11488 to 11491, and week 2873 goes on with
	// 11492.
	int token = cup.week * Evenings + cup.Evening();
	Tell(state, cup, cup.player, Push::Start, Json::Object().Set("time", cup.seconds--).Set("confirmToken", token));
	GoOnIn(state, cup, Second);
}

// The week

Cup Load(State &state, int area, int week) {
	auto kept =
	    Json::Parse(state.store.Value("SELECT cup FROM summits WHERE area = ? AND week = ?", {area, week}).Text());
	// Without a kept cup a new one is made with all rivals of the area. It is not stored here;
	// that is left to the caller.
	if (kept) return Read(area, week, *kept);
	Cup cup{.area = area, .week = week};
	for (const Rivals::Rival &rival : Rivals::All()) {
		int64_t user = Rivals::IDIn(area, rival);
		cup.entrants.push_back({.user = user, .strength = StrengthOf(state, user), .head = rival.role});
	}
	return cup;
}

/// Evenings that have come are fought: on the screen by who is ready for the one that begins now.
void PlayUntilNow(State &state, Cup &cup) {
	constexpr int StartLasts = 20;
	constexpr int64_t LatestStart = Minute;
	// Goes round once for each evening that was missed. It ends because DrawEvening moves the
	// round on and Enter leaves Rests.
	while (cup.phase == Rests && !cup.IsOver() && StartOf(cup.week, cup.Evening()) <= state.Now()) {
		auto ready = std::ranges::find(cup.entrants, true, &Entrant::isReady);
		// With nobody ready, or more than a minute after the start, the evening is drawn without a
		// screen.
		if (ready == cup.entrants.end() || StartOf(cup.week, cup.Evening()) + LatestStart < state.Now()) {
			DrawEvening(state, cup, cup.Evening());
			continue;
		}
		// Of several who are ready, the last one who is there gets the battles. If none is there
		// it stays the first, and the battles of the others are drawn.
		for (auto one = ready; one != cup.entrants.end(); one++)
			if (one->isReady && state.isThere(one->user)) ready = one;
		cup.player = ready->user;
		Enter(state, cup, Starts, 0, StartLasts);
	}
}

/// The next moment at which something happens by itself: an evening, or one of the three calls before it.
int64_t NextStep(const State &state) {
	constexpr int64_t Calls[] = {90 * Second, 60 * Second, 30 * Second, 0};
	// Moments come in rising order, so the first one after now is the nearest. At 19:58:40 on an
	// evening the call at 19:58:30 is past and 19:59:00 is given. The loop needs no end, as a
	// later week has a later moment.
	for (int week = state.Week();; week++)
		for (int evening = 0; evening < Evenings; evening++)
			for (int64_t before : Calls)
				if (int64_t time = StartOf(week, evening) - before; time > state.Now()) return time;
}

/// This week's cup as it stands now. Who comes for the first time also finds the one of last week.
Cup Current(State &state, int area) {
	int week = state.Week();
	// A cup without a row reads as 0 as well, so it is made up and played through here.
	if (state.store.Value("SELECT is_over FROM summits WHERE area = ? AND week = ?", {area, week - 1}).Int() == 0) {
		Cup last = Load(state, area, week - 1);
		PlayUntilNow(state, last);
		Keep(state, last);
	}
	Cup cup = Load(state, area, week);
	PlayUntilNow(state, cup);
	// The caller gets a copy of what is stored, so whatever it changes needs another Keep.
	Keep(state, cup);
	std::string name = Format("summit {0}", area);
	// The moment is noted under the area's name, so many requests before the same step schedule it
	// only once.
	if (int64_t next = NextStep(state); state.Kept(name).Int64() != next) {
		state.Keep(name, next);
		state.At(next, "summit", 0, Json::Object().Set("area", area));
	}
	return cup;
}

/// May come once too often, after the date was set back.
void TakeStep(Call &call) {
	// If an evening is due, Current has already begun or drawn it and scheduled the next step.
	// Only the countdown is left to do here.
	Cup cup = Current(call.state, call.data["area"].Int());
	int64_t left = cup.IsOver() ? 0 : StartOf(cup.week, cup.Evening()) - call.state.Now();
	// Too early, too late or during battles there is nothing to announce. On time, 90, 60 or 30
	// seconds are left.
	if (cup.phase != Rests || left <= 0 || left > 2 * Minute) return;
	for (const Entrant &one : cup.entrants)
		if (one.isReady) Tell(call.state, cup, one.user, Push::Countdown, Json::Object().Set("time", left / Second));
	// Stored again because Tell has counted its pushes.
	Keep(call.state, cup);
}

void GoOn(Call &call) {
	State &state = call.state;
	// Loads the week that the step was made for, which need not be the present one.
	Cup cup = Load(state, call.data["area"].Int(), call.data["week"].Int());
	if (cup.turn != call.data["turn"].Int()) return;
	// Each handler schedules the next step itself. Fights gets here when the longest time for a
	// fight has run out, HasFought after the short pause that TakeEnd grants.
	switch (cup.phase) {
	case Starts: CountStart(state, cup); break;
	case IsCalled: Arrange(state, cup); break;
	case Arranges: CountLineUp(state, cup); break;
	case IsReady: BeginFight(state, cup); break;
	case Fights:
	case HasFought: EndBattle(state, cup); break;
	// A step that was waiting when Quit ended the evening finds the cup at Rests, with the turn
	// unchanged, and does nothing.
	default: return;
	}
	Keep(state, cup);
}

// What the game asks

Json TellEntry(Cup &cup, int64_t user) {
	Entrant *entrant = cup.Find(user);
	// Who is not in the cup is described by a fresh entrant: not ready, with the 100 points of the
	// beginning.
	Entrant one = entrant ? *entrant : Entrant();
	bool isPlayer = cup.player == user && cup.phase != Rests;
	return Json::Object()
	    .Set("isPreparation", one.isReady)
	    .Set("onConfirm", isPlayer && cup.phase > Starts)
	    .Set("quit", one.hasQuit)
	    .Set("currentBattleTeamID", isPlayer && cup.phase > Starts ? 1 : -1)
	    .Set("readly", isPlayer && cup.phase >= IsReady)
	    .Set("score", one.points);
}

Json Answered(Cup &cup, int64_t user, int code = Code::Done) {
	return Answer(code).Set("enrollUserInfo", TellEntry(cup, user));
}

/// His best place in the arena, this week's included; -1 without one.
int BestInArena(Call &call) {
	int best = Matches::BestPlace(call.state, call.user, Matches::Running(call.state, Matches::Arena));
	return best ? best : -1;
}

/// The three best of a cup that is over, and the player's rank.
Json TellRanksOf(Call &call, Cup &cup) {
	constexpr int Shown = 3;
	Json list = Json::Array();
	// A rank that nobody holds is passed over, so the list may be shorter than three.
	for (int rank = 1; rank <= Shown; rank++) {
		auto one = std::ranges::find(cup.entrants, rank, &Entrant::rank);
		if (one == cup.entrants.end()) continue;
		Json head = Json::Object().Set("head", one->head).Set("headRing", one->headRing).Set("skinID", one->skin);
		list.Add(Json::Object()
		             .Set("nickName", Players::NameOf(call.state, one->user))
		             .Set("userID", one->user)
		             .Set("head", head));
	}
	Entrant *player = cup.Find(call.user);
	return Json::Object()
	    .Set("stage", cup.week - FirstWeek + 1)
	    .Set("rankList", list)
	    .Set("rank", player ? player->rank : -1);
}

Json TellCup(Call &call, Cup &cup) {
	constexpr int Version = 1;
	Json pets = Json::Array(), previous = Json::Array(), history = Json::Array(), ranks;
	for (auto &pet : CSV::pet_def::ms_table)
		if (MayFight(pet.id())) pets.Add(pet.id());
	// The present cup is among them once it is over. The newest comes first, at most ten.
	for (const Json &row : call.state.store.Rows(
	         "SELECT week, cup FROM summits WHERE area = ? AND week <= ? AND is_over ORDER BY week DESC LIMIT 10",
	         {cup.area, cup.week})) {
		// Cups are numbered from 1: week 2874 is number 3.
		int week = row["week"].Int(), number = week - FirstWeek + 1;
		Cup past = Read(cup.area, week, Json::Parse(row["cup"].Text()).value_or(Json()));
		previous.Add(Json::Object().Set("stage", number).Set("matchID", week).Set("state", int(Over)));
		if (Entrant *player = past.Find(call.user))
			history.Add(Json::Object().Set("matchID", week).Set("stage", number).Set("rank", player->rank));
		// Only the newest finished cup fills this in; before the first one is over it stays null.
		if (ranks.IsNull()) ranks = TellRanksOf(call, past);
	}
	Json info = Json::Object()
	                .Set("version", Version)
	                .Set("state", StageOf(cup, call.state.Now()))
	                .Set("stage", cup.week - FirstWeek + 1)
	                .Set("enrollUserCount", int(cup.entrants.size()))
	                .Set("minClientVersion", "073000")
	                .Set("allowedUsedPets", pets)
	                .Set("previousStage", previous)
	                .Set("rankInfo", ranks)
	                .Set("historyRank", history)
	                .Set("rewards", RankRewards::Waiting(call, Matches::Tournament));
	return AddRound(cup, info);
}

Json TellInfo(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *player = cup.Find(call.user);
	// The winner has rank 1 and does not count as eliminated.
	bool isOut = player && (player->rank > 1 || player->hasQuit);
	Json user = Json::Object()
	                .Set("matchID", cup.week)
	                .Set("matchScore", player ? player->points : 0)
	                .Set("rank", player && player->rank ? player->rank : -1)
	                .Set("eliminate", int(isOut))
	                .Set("highestRank", BestInArena(call))
	                .Set("isParticipate", int(player && player->isReady));
	Json info = Json::Object().Set("peakPVPInfo", TellCup(call, cup)).Set("userMatchInfo", user);
	if (player) info.Set("enrollUserInfo", TellEntry(cup, call.user));
	int coin = Matches::Find(Matches::Tournament).coin;
	info.Set("PeakPVPCoin", Ledger::Balance(call.state, call.user, coin)).Set("date", call.state.Now());
	return Answer(Code::Done).Set("matchInfo", info);
}

Json TellBoard(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	return Answer(Code::Done).Set("data", TellCup(call, cup));
}

void NoteHead(Call &call, Entrant &entrant) {
	entrant.head = ToInt(call.body["head"].AsText());
	entrant.headRing = ToInt(call.body["headRing"].AsText());
	entrant.skin = ToInt(call.body["skinID"].AsText());
}

Json EnterCup(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	if (StageOf(cup, call.state.Now()) != Entry) return Answer(EntryIsOver);
	if (int best = BestInArena(call); best < 0) return Answer(WithoutPlace).Set("highestRank", best);
	// Entering twice changes nothing and gets the same answer.
	if (!cup.Find(call.user)) {
		// This strength serves for drawn battles until a line-up sent for a battle replaces it.
		cup.entrants.push_back({.user = call.user, .strength = StrengthOf(call.state, call.user)});
		NoteHead(call, cup.entrants.back());
	}
	Keep(call.state, cup);
	return Answered(cup, call.user);
}

Json LeaveCup(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	if (StageOf(cup, call.state.Now()) != Entry) return Answer(LeavingIsOver);
	// Removes him altogether, unlike Quit, which leaves him in the cup with a rank. During entry
	// there are no pairs yet that could still name him.
	std::erase_if(cup.entrants, [&](const Entrant &one) { return one.user == call.user; });
	Keep(call.state, cup);
	return Answered(cup, call.user);
}

Json SetReady(Call &call, bool isReady) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *player = cup.Find(call.user);
	// PlayUntilNow picks from those marked here, so who is out must not get the mark.
	if (!player || !player->IsIn() || StageOf(cup, call.state.Now()) != Preparation) return Answer(NotInPreparation);
	player->isReady = isReady;
	if (isReady) NoteHead(call, *player);
	Keep(call.state, cup);
	return Answered(cup, call.user);
}
Json GetReady(Call &call) { return SetReady(call, true); }
Json StayAway(Call &call) { return SetReady(call, false); }

/// The first line-up of a battle counts.
Json TakeLineUp(Call &call) {
	constexpr int64_t UntilBattle = 2 * Second;
	State &state = call.state;
	Cup cup = Current(state, Players::AreaOf(call.state, call.user));
	if (cup.player != call.user || cup.phase < Arranges || !cup.Foe()) return Answer(WithoutBattle);
	const Json &lineUp = call.body["readyData"];
	if (!lineUp.IsObject()) return Answer(Code::Faulty);
	// Later line-ups of the same battle get the ordinary answer but are not stored.
	if (cup.phase == Arranges) {
		state.store.Run("REPLACE INTO summit_line_ups VALUES (?, ?)", {call.user, lineUp.Write()});
		// Taken from the line-up just stored, so it has to follow the write. It counts for the
		// order of later pairings and for rounds that are drawn.
		cup.Find(call.user)->strength = StrengthOf(state, call.user);
		// This also calls off the countdown, which would otherwise end in a loss.
		Enter(state, cup, IsReady, UntilBattle);
		Keep(state, cup);
	}
	return Answered(cup, call.user);
}

Json Quit(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *player = cup.Find(call.user);
	if (!player || !player->IsIn()) return Answer(WithoutBattle);
	// Must precede DrawEvening: being out makes him lose the open round and keeps him from the
	// next pairs.
	PutOut(cup, *player);
	player->hasQuit = true;
	player->isReady = false;
	// Nobody is left at the screen, so the rest of the evening is drawn. The pointer to the player
	// must not be used after this, as the entrants may have been sorted.
	if (cup.player == call.user && cup.phase != Rests) DrawEvening(call.state, cup, cup.Evening());
	Keep(call.state, cup);
	return Answered(cup, call.user);
}

Json Confirm(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	// A late or repeated confirmation finds another phase and has no effect, though the answer is
	// the same.
	if (cup.player == call.user && cup.phase == IsCalled) {
		Arrange(call.state, cup);
		Keep(call.state, cup);
	}
	return Answer(Code::Done).Set("isParticipate", 1);
}

Json Beat(Call &) { return Answer(Code::Done); }

Json TakeResult(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *foe = cup.player == call.user ? cup.Foe() : nullptr;
	const Json &result = call.body["battleData"]["battleResult"];
	int64_t winner = ReadInt64(result["winUserID"].AsText()).value_or(0);
	// A late repetition tells of the battle before.
	bool isOfThis = foe && result["surplusHP"].Has(AsText(foe->user)) && (winner == call.user || winner == foe->user);
	// Only the first report of a fight counts. Its points are added later by EndRound.
	if (isOfThis && cup.phase == Fights && cup.result == Open) {
		TellResult(call.state, cup, winner == call.user ? Won : Lost);
		Keep(call.state, cup);
	}
	return Answer(Code::Done);
}

Json TakeEnd(Call &call) {
	constexpr int64_t UntilNext = 12 * Second;
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	// Needs a result first, which a bye has from the start. The pause then replaces the five
	// minutes that Fights would wait.
	if (cup.player == call.user && cup.phase == Fights && cup.result != Open) {
		Enter(call.state, cup, HasFought, UntilNext);
		Keep(call.state, cup);
	}
	return Answer(Code::Done);
}

Json TellFoe(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *foe = cup.player == call.user ? cup.Foe() : nullptr;
	if (!foe) return Answer(WithoutBattle);
	Json users = Json::Array().Add(Describe(call.state, *cup.Find(call.user))).Add(Describe(call.state, *foe));
	return Answer(Code::Done).Set("userList", users);
}

Json TellWhoIsIn(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Json users = Json::Array();
	for (const Entrant *one : cup.In()) users.Add(Describe(call.state, *one));
	// Also the answer once the cup is over, because by then everybody has a rank.
	if (!users.Size()) return Answer(NobodyLeft);
	return Answer(Code::Done).Set("mode", 2).Set("userList", users);
}

// The names under "due" have to match those that Current and GoOnIn schedule, or the steps would
// not reach their handlers.
const Added tournament({
    .tables = Tables,
    .routes = {{"/match/getPeakPVPInfo", TellBoard}},
    .gameRequests = {{5000, EnterCup},
                     {5001, LeaveCup},
                     {5002, GetReady},
                     {5003, StayAway},
                     {5004, TakeLineUp},
                     {5005, Quit},
                     {5006, Confirm},
                     {5007, Beat},
                     {6000, TellInfo},
                     {6001, TakeResult},
                     {6002, TakeEnd},
                     {6003, TellFoe},
                     {6004, TellWhoIsIn}},
    .due = {{"summit", TakeStep}, {"summit goes on", GoOn}},
});

} // namespace

} // namespace Service
