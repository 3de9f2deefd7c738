// The arena: line-ups that others fight, opponents, and what the fights count for.

#include "engine/base/Texts.h"
#include "service/contests/LineUps.h"
#include "service/contests/Matches.h"
#include "service/contests/Tries.h"
#include "service/payments/Ledger.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/pvp_arena_def.h"

#include <algorithm>

namespace Service {

namespace {

/// `opponent` is there until the fight's result is.
constexpr const char *ArenaTables = R"(
	CREATE TABLE IF NOT EXISTS line_ups (user INTEGER PRIMARY KEY, snapshot TEXT NOT NULL);
	CREATE TABLE IF NOT EXISTS challenges (user INTEGER PRIMARY KEY, opponent INTEGER))";

constexpr const char *OfArena = "arena"; ///< its receipt

constexpr int Won = 1, ForAWin = 5, ForALoss = -1;

Match ThisWeek(const State &state) { return Matches::Running(state, Matches::Arena); }

int PlaceOf(State &state, int64_t user) {
	return Matches::PlaceOf(user, Matches::Standings(state, user, ThisWeek(state)));
}

// The rank goes out as the place less 1, so the first place is 0.
Json TellStanding(Call &call) {
	Tries::Held tries = Tries::Of(call.state, call.user, Matches::Arena);
	return Answer(Code::Done)
	    .Set("matchID", ThisWeek(call.state).period)
	    .Set("times", tries.left)
	    .Set("maxTimes", tries.most)
	    .Set("mBoughtTimes", tries.bought)
	    .Set("rank", PlaceOf(call.state, call.user) - 1)
	    .Set("score", Matches::Score(call.state, call.user, ThisWeek(call.state)))
	    .Set("integral", Ledger::Balance(call.state, call.user, Matches::Find(Matches::Arena).coin));
}

// A snapshot without a hero object is refused before it can replace the line-up that is kept.
Json TakeOwnLineUp(Call &call) {
	Json snapshot = call.Deciphered("data2");
	if (!snapshot["hero"].IsObject()) return Answer(Code::Faulty);
	LineUps::Keep(call.state, call.user, snapshot);
	return Answer(Code::Done);
}

/// Somebody who ended the last week about where the player stands by now: the days make it harder, as they do the
/// places.
int64_t Choose(Call &call) {
	constexpr int Around = 3;
	Match last = ThisWeek(call.state);
	int score = Matches::Score(call.state, call.user, last);
	// His score is this week's and must be read before this line turns the match into last week's.
	last.period--;
	std::vector<int64_t> others;
	int above = 0;
	for (const Standing &one : Matches::Standings(call.state, call.user, last)) {
		// Leaves out himself and those without a line-up, whom FindOpponent could not hand out.
		if (one.user == call.user || LineUps::Of(call.state, one.user).IsNull()) continue;
		above += one.score > score;
		others.push_back(one.user);
	}
	if (others.empty()) return 0;
	int most = int(others.size());
	// Picks among up to six around his place. With 20 others and 8 above him, low is 5 and the
	// range 5 to 11; with 19 above, low is held at 14, so that six remain. With fewer than six
	// others it starts at 0.
	int low = std::clamp(above - Around, 0, std::max(most - 2 * Around, 0));
	// The upper end can equal most, one past the last index, so this counts on Roll to leave it
	// out.
	return others[call.state.Roll(low, std::min(low + 2 * Around, most))];
}

Json FindOpponent(Call &call) {
	Json snapshot = call.Deciphered("data2");
	if (!snapshot["hero"].IsObject()) return Answer(Code::Faulty);
	// Kept before the tries are counted, so a player without any left still renews his line-up.
	LineUps::Keep(call.state, call.user, snapshot);
	if (Tries::Of(call.state, call.user, Matches::Arena).left < 1) return Answer(Code::Soft).Set("times", 0);
	Store &store = call.state.store;
	// An opponent who was drawn stays until the result is in, so asking again does not draw
	// another. A new one is chosen when there is none or his line-up cannot be found.
	int64_t opponent = store.Value("SELECT opponent FROM challenges WHERE user = ?", {call.user}).Int64();
	Json his = LineUps::Of(call.state, opponent);
	if (his.IsNull()) {
		opponent = Choose(call);
		his = LineUps::Of(call.state, opponent);
		if (his.IsNull()) return Answer(Code::Soft);
		store.Run("INSERT INTO challenges (user, opponent) VALUES (?, ?) "
		          "ON CONFLICT DO UPDATE SET opponent = excluded.opponent",
		          {call.user, opponent});
	}
	std::vector<Standing> standings = Matches::Standings(call.state, call.user, ThisWeek(call.state));
	// Score and rank are this week's, although he was chosen by last week's. Without a place he
	// gets a score of 0 and a rank of -1.
	int place = Matches::PlaceOf(opponent, standings);
	Json user = Json::Object()
	                .Set("userID", opponent)
	                .Set("score", place ? standings[size_t(place) - 1].score : 0)
	                .Set("rank", place - 1)
	                .Set("nickName", Players::NameOf(call.state, opponent))
	                .Set("combat", LineUps::StrengthOf(his));
	return Answer(Code::Done).Set("data", Json::Object().Set("userInfo", user).Set("data", his));
}

/// Coins for the fight: half of them for a loss.
int CoinsFor(bool isWon) {
	auto *row = CSV::pvp_arena_def::ms_table.Find(1);
	int coin = Matches::Find(Matches::Arena).coin;
	// The two lists of the row belong together by index. The division drops the rest, so 5 coins
	// become 2 for a loss; without the row or the coin there are none.
	for (int i = 0; row && i < row->drop_item_id().size(); i++)
		if (row->drop_item_id()[i] == coin) return row->drop_item_quantity()[i] / (isWon ? 1 : 2);
	return 0;
}

Json TakeResult(Call &call) {
	// Must come first: a repeated report gets its earlier answer, while further down it would find
	// no opponent and be refused.
	if (auto before = Receipts::Earlier(call, OfArena)) return *before;
	Json report = call.Deciphered("data2");
	Store &store = call.state.store;
	int64_t opponent = store.Value("SELECT opponent FROM challenges WHERE user = ?", {call.user}).Int64();
	if (!opponent || report["opponentID"].AsText() != AsText(opponent) ||
	    report["userID"].AsText() != AsText(call.user))
		return Answer(Code::Faulty);
	// Taken after the checks, so a report that does not fit the challenge costs no try.
	if (!Tries::Take(call.state, call.user, Matches::Arena)) return Answer(Code::Faulty);

	bool isWon = report["result"].Int() == Won;
	int before = Matches::Score(call.state, call.user, ThisWeek(call.state));
	// The sum is made in 64 bits and then held between 0 and INT32_MAX. A loss at score 0 stays 0,
	// so addScore is 0 and not -1.
	int score = int(std::clamp<int64_t>(int64_t(before) + (isWon ? ForAWin : ForALoss), 0, INT32_MAX));
	int coins = CoinsFor(isWon);
	Matches::SetScore(call.state, call.user, ThisWeek(call.state), score);
	Ledger::Credit(call.state, call.user, Matches::Find(Matches::Arena).coin, coins, "arena", call.Token());
	Json answer = Answer(Code::Done)
	                  .Set("rank", PlaceOf(call.state, call.user))
	                  .Set("score", score)
	                  .Set("addScore", score - before)
	                  .Set("reward", coins);
	// The row stays and just loses its opponent, so the next FindOpponent draws a new one and
	// UndoArenaFight still has a row to update.
	store.Run("UPDATE challenges SET opponent = NULL WHERE user = ?", {call.user});
	// The receipt keeps the difference that was really added, for the undo to take off again: 0
	// for a loss at score 0.
	return Receipts::Keep(call, OfArena, answer,
	                      Json::Object()
	                          .Set("opponent", opponent)
	                          .Set("period", ThisWeek(call.state).period)
	                          .Set("added", score - before));
}

/// With what he has now: the game may have heard of the new coins from another answer.
Json TellResult(Call &call) {
	Json answer = TakeResult(call);
	// Refusals carry no reward and go out as they are. A repeated answer has one, and gets the
	// present balance.
	if (!answer.Has("reward")) return answer;
	return answer.Set("currency", Ledger::Balance(call.state, call.user, Matches::Find(Matches::Arena).coin));
}

/// The fight never was: the same opponent waits. The coins go with the ledger's lines.
void UndoArenaFight(Call &call, const Json &done, Json &) {
	// The period comes from the receipt, so a fight of an earlier week is taken off that week's
	// score.
	Match match{Matches::Arena, done["period"].Int()};
	Matches::SetScore(call.state, call.user, match, Matches::Score(call.state, call.user, match) - done["added"].Int());
	Tries::GiveBack(call.state, call.user, Matches::Arena);
	// Puts the old opponent back, also in place of one drawn since then.
	call.state.store.Run("UPDATE challenges SET opponent = ? WHERE user = ?", {done["opponent"], call.user});
}

Json TellLineUp(Call &call) {
	Json snapshot = LineUps::Of(call.state, ToInt(call.body["data"]["opponentID"].AsText()));
	return snapshot.IsNull() ? Answer(Code::Soft) : Answer(Code::Done).Set("data", snapshot);
}

// The object registers the arena when it is constructed. Just getOpponent has its data signed; the
// other routes answer plainly, and each asks for a player, which is the default.
const Added arena({
    .tables = ArenaTables,
    .routes = {{"/match/getChallengeMatch", TellStanding},
               {"/match/uploadSquare", TakeOwnLineUp},
               {"/match/getOpponent", FindOpponent, SignedData},
               {"/match/challengeResult", TellResult},
               {"/match/getOtherUserData", TellLineUp}},
    .undo = {{OfArena, UndoArenaFight}},
});

} // namespace

Json LineUps::Of(State &state, int64_t user) {
	// Rivals are asked first, then the stored line-ups. What is not stored or does not parse to an
	// object comes back as null, which the callers here take for no line-up.
	if (Json rival = Rivals::Snapshot(state, user); !rival.IsNull()) return rival;
	Json kept = state.store.Value("SELECT snapshot FROM line_ups WHERE user = ?", {user});
	auto snapshot = Json::Parse(kept.AsText());
	return snapshot && snapshot->IsObject() ? *snapshot : Json();
}

void LineUps::Keep(State &state, int64_t user, const Json &snapshot) {
	// The user is the primary key, so a new snapshot replaces his old one.
	state.store.Run("INSERT OR REPLACE INTO line_ups VALUES (?, ?)", {user, snapshot.Write()});
}

int LineUps::StrengthOf(const Json &snapshot) {
	// Adds the hero's combat and that of each pet in 64 bits, then caps it: 900 with pets of 300
	// and 250 makes 1450.
	int64_t sum = ToInt(snapshot["hero"]["combat"].AsText());
	for (const Json &pet : snapshot["petList"].Elements()) sum += ToInt(pet["combat"].AsText());
	return int(std::min<int64_t>(sum, INT32_MAX));
}

} // namespace Service
