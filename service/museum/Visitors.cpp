/*
 * Lets rivals raid a player's museum although nothing runs in the background. The first posting of
 * guards sets the time of a first visit; later, ComeHere plays out the visits that are due, each
 * at its own time, and sets the next one. A visit goes through Raids::Settle like a player's raid,
 * and ComeHere lets the rival borrow an exhibit as well. The commands bring a visitor at once or
 * stop those who come by themselves.
 */
#include "service/museum/Visitors.h"

#include "engine/base/Texts.h"
#include "service/museum/Loans.h"
#include "service/museum/Museums.h"
#include "service/museum/Raids.h"
#include "service/museum/Sides.h"
#include "service/players/Players.h"

#include <algorithm>

namespace Service {

namespace {

/// Somebody with as many guards as the player has line-ups, so that he can take revenge, and of about his strength.
int64_t ChooseVisitor(State &state, int64_t user) {
	constexpr int Around = 5;
	Json own = Museums::DefenceOf(state, user);
	// A player without guards counts as having one, so rivals with a single guard can still come
	// to him.
	int guards = std::max(Museums::GuardsOf(own), 1);
	int64_t strength = Museums::StrengthOf(state, user);
	std::vector<std::pair<int64_t, int64_t>> visitors; // by how far they are from him
	for (int64_t other : Museums::Others(state, user)) {
		if (Rivals::Find(other) && Museums::GuardsOf(Museums::DefenceOf(state, other)) <= guards)
			visitors.emplace_back(std::abs(Museums::StrengthOf(state, other) - strength), other);
	}
	// Pairs sort by their first half, the distance in strength, so the nearest rivals stand in
	// front and one of the first five is drawn. 0 means that nobody fits.
	std::ranges::sort(visitors);
	if (visitors.empty()) return 0;
	return visitors[size_t(state.Roll(0, std::min(Around, int(visitors.size()))))].second;
}

void Visit(State &state, int64_t user, int64_t visitor, int stars, int64_t time) {
	Raids::Raid raid{.attacker = visitor, .defender = user, .stars = stars, .time = Raids::FreeTime(state, user, time)};
	// This undo is dropped: no request of the player stands behind a visit, so there is no receipt
	// to keep it in.
	Json undo;
	Raids::Settle(state, raid, undo);
}

Json TakeDefence(Call &call) {
	constexpr int64_t FirstVisit = 10 * Minute;
	const Json &defence = call.data["defenseFormation"];
	if (!defence["battleFormation"].IsObject()) return Museums::Refuse(Code::Faulty);
	Museums::KeepDefence(call.state, call.user, defence);
	// A visit of 0 means that no guards were ever posted. Only then does the clock start, so
	// changing the formation later does not put off a visit.
	if (Sides::Of(call.state, call.user)["visit"].Int64() == 0)
		call.state.store.Run("UPDATE museum_sides SET visit = ? WHERE user = ?",
		                     {call.state.Now() + FirstVisit, call.user});
	return Museums::Done(Json::Object().Set("resourceBaseInfo", Sides::BaseInfo(call.state, call.user)));
}

// Behind the game's back

/// "raid 5": a rival comes now, and wins so many stars.
Problem LetVisit(State &state, Words words) {
	// Without a player there is nobody to compare strengths with, so no visitor is chosen and the
	// answer below says why.
	int64_t user = Players::Last(state), visitor = user ? ChooseVisitor(state, user) : 0;
	auto stars = ReadInt(words.Next());
	if (!user) return Players::NobodyYet;
	if (!stars || *stars < 0 || *stars > Raids::MostStars) return "raid STARS";
	if (!visitor) return "there is no neighbour who could come";
	Visit(state, user, visitor, *stars, state.Now());
	return {};
}

/// "borrow": one takes an exhibit.
Problem LetBorrow(State &state, Words) {
	int64_t user = Players::Last(state), visitor = user ? ChooseVisitor(state, user) : 0;
	if (!user) return Players::NobodyYet;
	if (!visitor || !Loans::Borrow(state, user, visitor, Raids::MostStars, state.Now()))
		return "there is nothing to borrow";
	return {};
}

/// "calm": from now on no rival comes by himself, until "calm off".
constexpr const char *Calm = "calm museums";
Problem KeepCalm(State &state, Words words) {
	// Any word but "off", or none at all, turns it on.
	state.Keep(Calm, words.Next() != "off");
	return {};
}

const Added visitors({
    .routes = {{"/match/changedMuseumDefenseFormation", TakeDefence, Packed}},
    .commands = {{"raid", LetVisit}, {"borrow", LetBorrow}, {"calm", KeepCalm}},
});

} // namespace

void Visitors::ComeHere(State &state, int64_t user) {
	constexpr int MostAtOnce = 3, BetweenLeast = 180, BetweenMost = 240; // minutes
	int64_t visit = Sides::Of(state, user)["visit"].Int64();
	// Calm leaves the time of the visit as it is, so after "calm off" the visits that came due
	// meanwhile are caught up.
	if (visit == 0 || visit > state.Now() || state.Kept(Calm).Bool()) return;
	for (int i = 0; i < MostAtOnce && visit <= state.Now(); i++) {
		if (int64_t visitor = ChooseVisitor(state, user)) {
			// RatioOf gives the player's strength over the visitor's, and this turns it round. The
			// floor of 0.01 keeps a museum of strength 0 from dividing by zero.
			double ratio = 1 / std::max(Sides::RatioOf(state, user, Museums::StrengthOf(state, visitor)), 0.01);
			// Equal strength gives 5 stars, and a visitor 1.4 times as strong gets 7. The least is
			// 1, so a rival who comes by himself has always won.
			int stars = std::clamp(int(ratio * 5 + 0.5), 1, Raids::MostStars);
			Visit(state, user, visitor, stars, visit);
			Loans::Borrow(state, user, visitor, stars, visit);
		}
		// The time moves on even when nobody could come. After a day away three visits are played
		// at most, and the next is counted from now.
		visit += state.Roll(BetweenLeast, BetweenMost) * Minute;
	}
	// What would have happened in a long absence has not.
	if (visit <= state.Now()) visit = state.Now() + state.Roll(BetweenLeast, BetweenMost) * Minute;
	state.store.Run("UPDATE museum_sides SET visit = ? WHERE user = ?", {visit, user});
}

} // namespace Service
