// The Summit's week: its evenings come by the clock, and players enter, get ready, fight and look on.

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/contests/RankRewards.h"
#include "service/payments/Ledger.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "service/summit/Battles.h"
#include "service/summit/SummitLineUps.h"
#include "tables/pet_def.h"

#include <algorithm>

namespace Service::Summit {

namespace {

// Codes that are answered instead of Code::Done when a request does not suit the stage of the cup
// or the state of the player.
constexpr int NotInPreparation = 17503, EntryIsOver = 17507, LeavingIsOver = 17510, WithoutPlace = 17521,
              WithoutBattle = 17525, NobodyLeft = 17529;

/// Evenings that have come are fought: on the screen by who is ready for the one that begins now.
void PlayUntilNow(State &state, Cup &cup) {
	constexpr int StartLasts = 20;
	constexpr int64_t LatestStart = Minute;
	// IsOver has to be asked before Evening: at round 9 Evening gives 4, and the last evening is
	// number 3. One pass deals with one evening, so several missed ones are drawn one after the
	// other until an evening is still to come or a battle has begun.
	while (cup.phase == Rests && !cup.IsOver() && StartOf(cup.week, cup.Evening()) <= state.Now()) {
		auto ready = std::ranges::find(cup.entrants, true, &Entrant::isReady);
		// Exactly a minute late is still in time, as the comparison is strict. After that the
		// evening is drawn even if somebody had been ready.
		if (ready == cup.entrants.end() || StartOf(cup.week, cup.Evening()) + LatestStart < state.Now()) {
			DrawUnseen(state, cup);
			continue;
		}
		// Only one can be the player. The loop runs to the end, so the last ready entrant who is
		// there gets the evening; if none is there, the first ready one keeps it.
		for (auto one = ready; one != cup.entrants.end(); one++)
			if (one->isReady && state.isThere(one->user)) ready = one;
		cup.player = ready->user;
		BelieveDate(state, cup);
		Enter(state, cup, Starts, 0, StartLasts);
	}
}

/// The next moment at which something happens by itself: an evening, or one of the three calls before it. A cup in
/// which no player is left needs none but its last evening, or whoever comes back after years would wait for thousands.
int64_t NextStep(const State &state, const Cup &cup) {
	// The longest lead comes first, so the first time found in the future is also the nearest of
	// an evening: 70 seconds before it, the call at 90 has passed and the one at 60 is returned.
	constexpr int64_t Calls[] = {90 * Second, 60 * Second, 30 * Second, 0};
	bool hasPlayer =
	    std::ranges::any_of(cup.entrants, [](const Entrant &one) { return one.IsIn() && !Rivals::Find(one.user); });
	// Needs no end, because some later week always starts after now. For weeks other than that of
	// the cup, and for a cup without players, only the start of the last evening is considered,
	// without its calls.
	for (int week = state.Week();; week++) {
		bool isPlayed = hasPlayer && week == cup.week;
		for (int evening = isPlayed ? 0 : Evenings - 1; evening < Evenings; evening++)
			for (int64_t before : Calls)
				if (int64_t time = StartOf(week, evening) - before; time > state.Now() && (isPlayed || before == 0))
					return time;
	}
}

void AwaitNextStep(State &state, const Cup &cup) {
	std::string name = Format("summit {0}", cup.area);
	int64_t next = NextStep(state, cup);
	// Current comes here with every request, so the moment ordered last is kept for each area and
	// the same one is not ordered twice. A different moment is ordered in addition; TakeStep
	// checks the clock itself and can bear the older one.
	if (state.Kept(name).Int64() == next) return;
	state.Keep(name, next);
	state.At(next, "summit", 0, Json::Object().Set("area", cup.area));
}

/// This week's cup as it stands now. Who comes for the first time also finds the one of last week.
Cup Current(State &state, int area) {
	// Both cups are brought up to date and kept before anybody sees them. The caller gets a copy,
	// so whatever he changes in it is lost unless he calls Keep again.
	int week = state.Week();
	if (state.store.Value("SELECT is_over FROM summits WHERE area = ? AND week = ?", {area, week - 1}).Int() == 0) {
		Cup last = Load(state, area, week - 1);
		PlayUntilNow(state, last);
		Keep(state, last);
	}
	Cup cup = Load(state, area, week);
	PlayUntilNow(state, cup);
	Keep(state, cup);
	// Comes after PlayUntilNow, since the evenings just played decide who is still in, and with
	// that which moment is next.
	AwaitNextStep(state, cup);
	return cup;
}

/// May come once too often, after the date was set back.
void TakeStep(Call &call) {
	// Current already does the work of an evening that is due. What remains for this step is the
	// countdown before one.
	Cup cup = Current(call.state, call.data["area"].Int());
	int64_t left = cup.IsOver() ? 0 : StartOf(cup.week, cup.Evening()) - call.state.Now();
	// The calls come at most 90 seconds ahead, so more than two minutes means that this step
	// belongs to another moment, for example to an evening that Current has just drawn.
	if (cup.phase != Rests || left <= 0 || left > 2 * Minute) return;
	for (const Entrant &one : cup.entrants)
		if (one.isReady) Tell(call.state, cup, one.user, Push::Countdown, Json::Object().Set("time", left / Second));
	// Current kept the cup before these messages went out, and the cup also holds the count of
	// what was sent.
	Keep(call.state, cup);
}

// What the game asks

Json TellEntry(Cup &cup, int64_t user) {
	Entrant *entrant = cup.Find(user);
	// Who has not entered is described by a fresh Entrant: not ready, has not quit, 100 points.
	Entrant one = entrant ? *entrant : Entrant();
	// These comparisons rest on the order of Phase: "onConfirm" holds from IsCalled on and
	// "readly" from IsReady up to HasFought. A new phase has to be put in its right place there.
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
	// BestPlace gives 0 for no place. EnterCup counts on the negative number to turn such a player
	// away.
	int best = Matches::BestPlace(call.state, call.user, Matches::Running(call.state, Matches::Arena));
	return best ? best : -1;
}

/// The three best of a cup that is over, and the player's rank.
Json TellRanksOf(Call &call, Cup &cup) {
	constexpr int Shown = 3;
	Json list = Json::Array();
	for (int rank = 1; rank <= Shown; rank++) {
		auto one = std::ranges::find(cup.entrants, rank, &Entrant::rank);
		// A small cup may lack some of these ranks; the list is then shorter.
		if (one == cup.entrants.end()) continue;
		Json head = Json::Object().Set("head", one->head).Set("headRing", one->headRing).Set("skinID", one->skin);
		list.Add(Json::Object()
		             .Set("nickName", Players::NameOf(call.state, one->user))
		             .Set("userID", one->user)
		             .Set("head", head));
	}
	Entrant *player = cup.Find(call.user);
	// Cups are numbered from 1: week 2872 is stage 1, week 2873 is stage 2.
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
	// The latest comes first, so the ranks, which are filled once while still null, are those of
	// the last cup that ended. That may be this week's. Without any such cup they stay null.
	for (const Json &row : call.state.store.Rows(
	         "SELECT week, cup FROM summits WHERE area = ? AND week <= ? AND is_over ORDER BY week DESC LIMIT 10",
	         {cup.area, cup.week})) {
		int week = row["week"].Int(), number = week - FirstWeek + 1;
		// Text that cannot be parsed is read as an empty Json, so one bad row does not keep the
		// others from being told.
		Cup past = Read(cup.area, week, Json::Parse(row["cup"].Text()).value_or(Json()));
		previous.Add(Json::Object().Set("stage", number).Set("matchID", week).Set("state", int(Over)));
		if (Entrant *player = past.Find(call.user))
			history.Add(Json::Object().Set("matchID", week).Set("stage", number).Set("rank", player->rank));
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
	// An evening that nobody sees has been drawn by lot, and yet lasts for a while.
	bool isDrawn = cup.phase == Rests && StageOf(cup, call.state.Now()) == Battles;
	// The round of a drawn evening already points past it: after the first evening it is 3, and
	// the game is told 2, the last round of that evening. "ms" is therefore set after AddRound, so
	// that this number stands.
	info = AddRound(cup, std::move(info));
	return isDrawn ? info.Set("ms", cup.round - 1) : info;
}

Json TellInfo(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *player = cup.Find(call.user);
	// Rank 0 is still in and rank 1 has won, so neither counts as eliminated, unless he quit.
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
	// Looking at the board also goes through Current, so it too can set off an evening that is
	// due.
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	return Answer(Code::Done).Set("data", TellCup(call, cup));
}

// Taken at entry and again whenever he gets ready, so the cup shows the head he had then and not a
// later one.
void NoteHead(Call &call, Entrant &entrant) {
	entrant.head = ToInt(call.body["head"].AsText());
	entrant.headRing = ToInt(call.body["headRing"].AsText());
	entrant.skin = ToInt(call.body["skinID"].AsText());
}

Json EnterCup(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	if (StageOf(cup, call.state.Now()) != Entry) return Answer(EntryIsOver);
	if (int best = BestInArena(call); best < 0) return Answer(WithoutPlace).Set("highestRank", best);
	// A repeated entry changes nothing and is still answered as done. The strength is measured
	// once here, and TakeLineUp measures it anew when he sends a line-up.
	if (!cup.Find(call.user)) {
		cup.entrants.push_back({.user = call.user, .strength = StrengthOf(call.state, call.user)});
		NoteHead(call, cup.entrants.back());
	}
	Keep(call.state, cup);
	// Current did this before he was in the list. For the first player in a cup the next step may
	// now be much earlier: a call before the first evening instead of the start of the last one.
	AwaitNextStep(call.state, cup);
	return Answered(cup, call.user);
}

Json LeaveCup(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	if (StageOf(cup, call.state.Now()) != Entry) return Answer(LeavingIsOver);
	// Nothing of him remains, so the answer describes a fresh Entrant, and if he enters again he
	// starts with 100 points.
	std::erase_if(cup.entrants, [&](const Entrant &one) { return one.user == call.user; });
	Keep(call.state, cup);
	return Answered(cup, call.user);
}

Json SetReady(Call &call, bool isReady) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *player = cup.Find(call.user);
	// Current may have begun or drawn the evening a moment ago, so the stage is judged only
	// afterwards. From then on readiness can no longer be changed.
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
	// Foe is null for a bye as well, so a player without an opponent cannot send a line-up.
	if (cup.player != call.user || cup.phase < Arranges || !cup.Foe()) return Answer(WithoutBattle);
	const Json &lineUp = call.body["readyData"];
	if (!lineUp.IsObject()) return Answer(Code::Faulty);
	// In later phases a line-up is answered as done but not kept, so a repetition cannot change a
	// battle that is already prepared.
	if (cup.phase == Arranges) {
		KeepLineUp(state, call.user, lineUp);
		// StrengthOf reads the stored line-up, so KeepLineUp must come first, or the old strength
		// would be taken.
		cup.Find(call.user)->strength = StrengthOf(state, call.user);
		Enter(state, cup, IsReady, UntilBattle);
		Keep(state, cup);
	}
	return Answered(cup, call.user);
}

Json Quit(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *player = cup.Find(call.user);
	if (!player || !player->IsIn()) return Answer(WithoutBattle);
	// He gets his rank before the evening is drawn, so that he is no longer among those who are
	// in.
	PutOut(cup, *player);
	player->hasQuit = true;
	player->isReady = false;
	// If the evening runs for him, nobody is left to play it on the screen, and it is drawn.
	if (cup.player == call.user && cup.phase != Rests) DrawEvening(call.state, cup, cup.Evening());
	Keep(call.state, cup);
	return Answered(cup, call.user);
}

Json Confirm(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	// Only the phase IsCalled is answered with Arrange, so a second confirmation does not arrange
	// the battle again.
	if (cup.player == call.user && cup.phase == IsCalled) {
		Arrange(call.state, cup);
		Keep(call.state, cup);
	}
	// A game that was killed before its fight begins it now.
	if (cup.player == call.user && cup.phase == Fights && cup.result == Open) {
		BeginFight(call.state, cup);
		Keep(call.state, cup);
	}
	return Answer(Code::Done).Set("isParticipate", 1);
}

// Does not load the cup, so unlike the other requests it sets nothing off.
Json Beat(Call &) { return Answer(Code::Done); }

/// The fight has been worked out, and now he watches it: thirty rounds take him about eight minutes.
Json TakeResult(Call &call) {
	constexpr int64_t LongestShow = 15 * Minute;
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Entrant *foe = cup.player == call.user ? cup.Foe() : nullptr;
	const Json &result = call.body["battleData"]["battleResult"];
	// An unreadable winner becomes 0. Below, only the ids of the two opponents are accepted, and
	// the foe must be named in "surplusHP".
	int64_t winner = ReadInt64(result["winUserID"].AsText()).value_or(0);
	// A late repetition tells of the battle before.
	bool isOfThis = foe && result["surplusHP"].Has(AsText(foe->user)) && (winner == call.user || winner == foe->user);
	if (isOfThis && cup.phase == Fights && cup.result == Open) {
		TellResult(call.state, cup, winner == call.user ? Won : Lost);
		// Fights is entered again with a new wait. It is almost twice the length of the show, so
		// that TakeEnd normally comes before it runs out.
		Enter(call.state, cup, Fights, LongestShow);
		Keep(call.state, cup);
	}
	return Answer(Code::Done);
}

Json TakeEnd(Call &call) {
	constexpr int64_t UntilNext = 12 * Second;
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	// An end counts only after a result: TakeResult must have come first, or the battle would be
	// closed while still open.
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
	// The one who asks comes first, then his foe.
	Json users = Json::Array().Add(Describe(call.state, *cup.Find(call.user))).Add(Describe(call.state, *foe));
	return Answer(Code::Done).Set("userList", users);
}

Json TellWhoIsIn(Call &call) {
	Cup cup = Current(call.state, Players::AreaOf(call.state, call.user));
	Json users = Json::Array();
	for (const Entrant *one : cup.In()) users.Add(Describe(call.state, *one));
	// An empty list is answered with a code of its own. The others come in the order of In: by
	// points, then strength, then user id.
	if (!users.Size()) return Answer(NobodyLeft);
	return Answer(Code::Done).Set("mode", 2).Set("userList", users);
}

// The name under "due" must be the one that AwaitNextStep gives to state.At, or the steps would
// not find TakeStep.
const Added tournament({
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
    .due = {{"summit", TakeStep}},
});

} // namespace

} // namespace Service::Summit
