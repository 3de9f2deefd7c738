/*
 * Leads the player through his battles of an evening by timed events. GoOn loads the cup, takes
 * the step that its phase calls for and keeps the cup; a step schedules the next through GoOnIn
 * until his evening ends. A battle goes from the call to the line-ups, the fight and EndBattle,
 * which starts another or has the rest of the evening drawn. The helpers change the cup in memory
 * only, so their caller has to Keep it.
 */
#include "service/summit/Battles.h"

#include "service/players/Players.h"
#include "service/summit/SummitLineUps.h"

namespace Service::Summit {

namespace {

constexpr int64_t LongestFight = 5 * Minute;

// Each event raises the turn, so GoOn ignores those scheduled before it. This works only if the
// raised turn is kept.
void GoOnIn(State &state, Cup &cup, int64_t time) {
	state.At(state.Now() + time, "summit goes on", cup.player,
	         Json::Object().Set("area", cup.area).Set("week", cup.week).Set("turn", ++cup.turn));
}

void BeginBattle(State &state, Cup &cup) {
	constexpr int64_t ForAnswer = 5 * Second;
	Pair(state, cup);
	Tell(state, cup, cup.player, Push::Confirm, Json::Object().Set("type", "battleTeam"));
	Enter(state, cup, IsCalled, ForAnswer);
}

void CountLineUp(State &state, Cup &cup) {
	constexpr int64_t Grace = 5 * Second;
	if (cup.seconds < 0) {
		// Has to come before Enter, as TellResult checks whether the phase is still Arranges.
		TellResult(state, cup, Lost);
		return Enter(state, cup, Fights, LongestFight);
	}
	Tell(state, cup, cup.player, Push::LineUp, AddRound(cup, Json::Object().Set("time", cup.seconds)));
	// Counts from 45 down to 0, a second apart. After 0 the value is -1 and the grace period runs;
	// the next call then takes the battle as lost.
	GoOnIn(state, cup, cup.seconds-- ? Second : Grace);
}

/// A fight of which nothing was heard is lost: whoever ends the game to escape one gains nothing.
void EndBattle(State &state, Cup &cup) {
	if (cup.result == Open) cup.result = Lost;
	// Player and evening are noted first, as EndRound moves the round on and DrawEvening clears
	// the player.
	int64_t player = cup.player;
	int evening = cup.Evening();
	EndRound(state, cup);
	// Looked up only now, as EndRound gives out the ranks and may sort the entrants.
	int rank = cup.Find(player)->rank;
	if (!rank && cup.round < EndOf[evening]) return BeginBattle(state, cup);
	// Asked before the rest is drawn: one who drops out early is told Out, even if the cup ends
	// this same evening.
	bool isCupOver = cup.IsOver();
	DrawEvening(state, cup, evening);
	// Tells StageOf that he saw this evening; otherwise it would go by the clock and might still
	// say Battles.
	cup.player = player;
	if (rank) return Tell(state, cup, player, isCupOver ? Push::CupOver : Push::Out, Json::Object().Set("rank", rank));
	Tell(state, cup, player, Push::EveningOver, AddRound(cup, Json::Object().Set("state", StageOf(cup, state.Now()))));
}

void CountStart(State &state, Cup &cup) {
	if (cup.seconds == 0) return BeginBattle(state, cup);
	int token = cup.week * Evenings + cup.Evening();
	Tell(state, cup, cup.player, Push::Start, Json::Object().Set("time", cup.seconds--).Set("confirmToken", token));
	GoOnIn(state, cup, Second);
}

void GoOn(Call &call) {
	State &state = call.state;
	Cup cup = Load(state, call.data["area"].Int(), call.data["week"].Int());
	// The cup has moved on since this event was scheduled.
	if (cup.turn != call.data["turn"].Int()) return;
	switch (cup.phase) {
	case Starts: CountStart(state, cup); break;
	case IsCalled: Arrange(state, cup); break;
	case Arranges: CountLineUp(state, cup); break;
	case IsReady: BeginFight(state, cup); break;
	case Fights:
	case HasFought: EndBattle(state, cup); break;
	default: return;
	}
	Keep(state, cup);
}

const Added battles({.due = {{"summit goes on", GoOn}}});

} // namespace

void Tell(State &state, Cup &cup, int64_t user, int type, Json content) {
	state.Push(user, "onEvent",
	           Json::Object().Set("eventType", type).Set("content", std::move(content)).Set("ot", ++cup.pushes));
}

Json AddRound(const Cup &cup, Json content) {
	// After the last evening Evening() equals Evenings, so the index is held to the last one.
	int last = EndOf[std::min(cup.Evening(), Evenings - 1)] - 1;
	return content.Set("ms", cup.round).Set("tms", last).Set("sbc", 1).Set("snbc", 1);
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

void Enter(State &state, Cup &cup, Phase phase, int64_t time, int seconds) {
	cup.phase = phase;
	cup.seconds = seconds;
	GoOnIn(state, cup, time);
}

void Arrange(State &state, Cup &cup) {
	constexpr int ForLineUp = 45;
	if (cup.Foe()) return Enter(state, cup, Arranges, 0, ForLineUp);
	TellResult(state, cup, HadNoFoe);
	Enter(state, cup, Fights, LongestFight);
}

void BeginFight(State &state, Cup &cup) {
	Json users = Json::Array();
	// Foe() is read without a check here: a battle without a foe must go through Arrange, which
	// ends it as a bye.
	for (const Entrant *side : {cup.Find(cup.player), cup.Foe()})
		users.Add(Describe(state, *side).Set("battleArrayData", LineUpOf(state, side->user)));
	Json content = Json::Object().Set("battle", true).Set("battleUserList", users);
	Tell(state, cup, cup.player, Push::Battle, AddRound(cup, content.Set("round", 1).Set("needRound", 1)));
	Enter(state, cup, Fights, LongestFight);
}

void TellResult(State &state, Cup &cup, Result result) {
	cup.result = result;
	// The new score is only told here; EndRound adds the points to the entrant later. A bye counts
	// as a win.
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

} // namespace Service::Summit
