// Triple tiles against a rival: who looks for a match, and what both do in it.

#include "service/contests/TileMatch.h"
#include "service/payments/Receipts.h"

#include <algorithm>

namespace Service {

using Card = TileMatch::Card;
using Side = TileMatch::Side;

namespace {

/// Who looks for an opponent.
constexpr const char *WaitTables = "CREATE TABLE IF NOT EXISTS tile_waits (user INTEGER PRIMARY KEY)";

constexpr int Pick = 100, Prop = 101, Shuffled = 102, Enter = 104, End = 152; ///< "eventType"
constexpr int Waits = 14001, HasMatch = 14002;
constexpr int NoCard = 16001, Taken = 16002, Covered = 16003, NotNow = 16004;
constexpr int EmptySlot = 16020, NothingToTakeBack = 16021, NoSuchProp = 16023, PropUsedUp = 16024;
constexpr const char *Move = "tile move"; ///< its receipt
constexpr int64_t MatchAfter = 3 * Second, RivalAfter = 4 * Second;

// The row itself is the sign; it holds nothing but the user.
bool IsWaiting(Call &call) {
	return !call.state.store.Value("SELECT user FROM tile_waits WHERE user = ?", {call.user}).IsNull();
}
/// For who waits; others will not get one.
void BeginSoon(Call &call) { call.state.At(call.state.Now() + MatchAfter, "tile match begins", call.user); }
// A beginning that is already due is not called off; BeginMatch finds no row then and does
// nothing.
void StopWaiting(Call &call) { call.state.store.Run("DELETE FROM tile_waits WHERE user = ?", {call.user}); }

Json Event(int type, const Side &from, Json data) {
	return Json::Object().Set("eventType", type).Set("from", from.user).Set("data", std::move(data));
}

// The player's moves

Json PickCard(Call &call, TileMatch &match, int id) {
	// The checks go from the card to the slot, and nothing changes before the last has passed. A
	// card that was moved out can be picked only by the side that holds it.
	Card *card = match.Find(id);
	if (!card) return Answer(NoCard);
	if (!card->IsFree()) return Answer(Taken);
	if ((card->isOut && card->holder != call.user) || match.IsCovered(*card)) return Answer(Covered);
	// Take does not look for room itself, so a full slot of seven must be refused here, even if
	// the card would complete a set.
	if (match.player.slot.size() >= TileMatch::Room) return Answer(NotNow);
	call.Push("onEvent", Event(Pick, match.player, match.Take(match.player, *card)));
	return Answer(Code::Done);
}

Json DealAnew(Call &call, TileMatch &match) {
	// The faces of the cards still on the board are gathered and dealt out again among the same
	// cards, so the number of each face stays as it was. Both loops must pass over the same cards,
	// or `faces` would run out early or be left with some.
	std::vector<int> faces;
	for (const Card &card : match.cards)
		if (card.IsFree() && !card.isOut) faces.push_back(card.face);
	std::map<int, Json> layers;
	for (Card &card : match.cards) {
		if (!card.IsFree() || card.isOut) continue;
		auto drawn = faces.begin() + call.state.Roll(0, int(faces.size()));
		card.face = *drawn;
		faces.erase(drawn);
		layers[card.layer].Add(Json::Object().Set("a", card.id).Set("b", card.face).Set("g", 1));
	}
	Json told = Json::Object();
	for (auto &[layer, cards] : layers) told.Set(AsText(layer), cards);
	return told;
}

Json UseProp(Call &call, TileMatch &match, int prop) {
	enum { Shuffle = 1, MoveOut, TakeBack };
	constexpr size_t MovedAtOnce = 3;
	Side &side = match.player;
	if (prop < Shuffle || prop > TakeBack) return Answer(NoSuchProp);
	// The number was checked above, so that the lookup cannot add an entry for an unknown prop.
	if (side.props[prop] < 1) return Answer(PropUsedUp);
	if (prop == MoveOut && side.slot.empty()) return Answer(EmptySlot);
	if (prop == TakeBack && side.moves.empty()) return Answer(NothingToTakeBack);
	// Paid for only now, after the refusals, so a prop that could do nothing costs no use.
	side.props[prop]--;
	if (prop == Shuffle) {
		call.Push("onEvent", Event(Shuffled, side, DealAnew(call, match)));
		// Cards put into the slot before a shuffle can no longer be taken back; the next one
		// picked can.
		side.moves.clear();
		return Answer(Code::Done);
	}
	// A copy, since the loop below erases from the lists it comes from. Moving out takes the three
	// oldest places of the slot, or fewer if it holds fewer: from A A B C go A A B.
	std::vector<int> moved;
	if (prop == MoveOut)
		moved.assign(side.slot.begin(), side.slot.begin() + int(std::min(MovedAtOnce, side.slot.size())));
	else
		moved = {side.moves.back()};
	for (int id : moved) {
		Card &card = *match.Find(id);
		// `holder` stays, because IsCovered finds the row by it. `isOut` stays as well, so a card
		// picked from beside the slot goes back there when it is taken back.
		card.where = TileMatch::OnBoard;
		std::erase(side.slot, id);
		// Whatever leaves the slot leaves `moves` too, so `moves` names only cards that lie in the
		// slot.
		std::erase(side.moves, id);
		if (prop != MoveOut) continue;
		card.isOut = true;
		// A card moved out for the second time still has its place in the row and must not get
		// another, or it would stand in two columns.
		if (std::ranges::find(side.out, id) == side.out.end()) side.out.push_back(id);
	}
	call.Push("onEvent",
	          Event(Prop, side, Json::Object().Set(prop == MoveOut ? "move" : "withdraw", TileMatch::ToJson(moved))));
	return Answer(Code::Done);
}

// The rival

void AnnounceMove(Call &call, TileMatch &match) {
	// The new turn number travels with the due move and makes any earlier one void. It counts only
	// once the match is kept, so Keep must come after this.
	match.rivalRests = false;
	call.state.At(call.state.Now() + RivalAfter, "rival picks a tile", call.user,
	              Json::Object().Set("turn", ++match.turn));
}

/// After every change: notes it, and tells when it was the last.
void SettleMove(Call &call, TileMatch &match) {
	// BeginSoon leads to a new match only if the player has asked for one in the meantime. The
	// finished match is kept as well, and Running passes over it from then on.
	if (match.IsOver()) {
		call.Push("onEvent", Json::Object().Set("eventType", End));
		BeginSoon(call);
	}
	match.Keep(call);
}

/// He takes the free card of which his slot holds most, the first among equals. While the player is away he rests.
void RivalPicks(Call &call) {
	auto match = TileMatch::Running(call);
	// A move announced as turn 5 does nothing once GetMatch or a newer announcement has raised the
	// turn to 6.
	if (!match || match->turn != call.data["turn"].Int()) return;
	Side &rival = match->rival;
	Card *best = nullptr;
	// Below zero, so that a card of which the slot holds none can still be chosen.
	long most = -1;
	for (Card &card : match->cards) {
		if (!card.IsFree() || card.isOut || match->IsCovered(card)) continue;
		long held = std::ranges::count(rival.slot, card.face, [&](int id) { return match->Find(id)->face; });
		// Only a greater number replaces the choice, which keeps the first among equals. With two
		// of A and one of B in the slot, an open A wins and completes the set.
		if (held > most) best = &card, most = held;
	}
	match->rivalRests = !call.state.isThere(call.user) || rival.slot.size() >= TileMatch::Room;
	if (!match->rivalRests) {
		// With no open card he picks nothing but announces another move, and looks again when that
		// is due.
		if (best) call.Push("onEvent", Event(Pick, rival, match->Take(rival, *best)));
		AnnounceMove(call, *match);
	}
	SettleMove(call, *match);
}

// What the game asks

void BeginMatch(Call &call) {
	// Several beginnings may be due for one player. The first to find him waiting deletes his row,
	// so the later ones stop here.
	if (!IsWaiting(call) || TileMatch::Running(call)) return;
	StopWaiting(call);
	TileMatch match = TileMatch::Deal(call);
	// Before Keep, so that the stored turn is the one the due move carries.
	AnnounceMove(call, match);
	match.Keep(call);
	call.Push("onStart", match.Describe(call));
}

bool IsOfTiles(const Call &call) { return call.body["type"].Int() == 1; }

Json AskForMatch(Call &call) {
	if (!IsOfTiles(call)) return Answer(Code::Soft);
	if (IsWaiting(call)) return Answer(Waits);
	// Noted even when a match is running. The answer is then HasMatch, and the player waits on:
	// the end of that match or QuitMatch starts the next, unless entering the old one stops the
	// waiting.
	call.state.store.Run("INSERT INTO tile_waits VALUES (?)", {call.user});
	if (TileMatch::Running(call)) return Answer(HasMatch);
	BeginSoon(call);
	return Answer(Code::Done);
}

Json CancelMatch(Call &call) {
	if (!IsOfTiles(call)) return Answer(Code::Soft);
	StopWaiting(call);
	return Answer(Code::Done);
}

/// The player goes on from what he is told here, so that the rival must not move until he has come back.
Json GetMatch(Call &call) {
	auto match = IsOfTiles(call) ? TileMatch::Running(call) : std::nullopt;
	if (!match) return Answer(Code::Soft);
	match->rivalRests = true;
	// Makes the move that is already due void; TakeEvent announces a new one with the player's
	// next event.
	match->turn++;
	match->Keep(call);
	return Answer(Code::Done).Set("data", match->Describe(call));
}

Json QuitMatch(Call &call) {
	if (!IsOfTiles(call)) return Answer(Code::Soft);
	// The id must fit, so a late request to quit an older match leaves the running one alone.
	if (auto match = TileMatch::Running(call); match && match->id == call.body["matchID"].Int()) {
		call.state.store.Run("DELETE FROM tile_matches WHERE user = ?", {call.user});
		BeginSoon(call);
	}
	return Answer(Code::Done);
}

Json TakeEvent(Call &call) {
	int type = call.body["eventType"].Int();
	if (type != Pick && type != Prop && type != Enter) return Answer(Code::Soft);
	Json content = Json::Parse(call.body["content"].AsText()).value_or(Json());
	auto match = TileMatch::Running(call);
	if (!match || match->id != content["matchID"].Int()) return Answer(type == Enter ? Code::Soft : NotNow);
	// A repeated request gets its first answer here, before anything changes, so a pick or a prop
	// does not count twice.
	if (auto before = Receipts::Earlier(call, Move)) return *before;
	Json answer = Answer(Code::Done);
	if (type == Enter) StopWaiting(call);
	if (type == Pick) answer = PickCard(call, *match, content["ID"].Int(-1));
	if (type == Prop) answer = UseProp(call, *match, content["propID"].Int());
	// An accepted event wakes a resting rival, even if the pick or prop in it was refused. One
	// with a full slot goes on resting, as he could take nothing.
	if (match->rivalRests && match->rival.slot.size() < TileMatch::Room) AnnounceMove(call, *match);
	SettleMove(call, *match);
	return Receipts::Keep(call, Move, answer);
}

const Added tiles({
    .tables = WaitTables,
    .gameRequests = {{0, AskForMatch}, {1, CancelMatch}, {2, GetMatch}, {3, QuitMatch}, {1000, TakeEvent}},
    .due = {{"rival picks a tile", RivalPicks}, {"tile match begins", BeginMatch}},
});

} // namespace

} // namespace Service
