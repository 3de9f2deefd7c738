// What the game asks of the rank lists: who stands where, and the name under which the player does.

#include "engine/base/Texts.h"
#include "service/contests/LineUps.h"
#include "service/contests/Matches.h"
#include "service/contests/RankRewards.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Ledger.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"

#include <algorithm>
#include <ranges>

namespace Service {

namespace {

constexpr const char *OfScore = "score"; ///< the receipt of what a report has added to a list that adds up

// Cuts only the leaders that are sent, and goes out as "maxlength" too. The player's own place is
// counted over all standings.
constexpr int ListLength = 50;
constexpr int NameLength = 11042, NameTaken = 11043, NameNotAllowed = 11049;
constexpr size_t LongestName = 16;

// One row of the rank list, for rivals and players alike.
Json DescribeStanding(State &state, const Standing &standing) {
	Json entry = Json::Object()
	                 .Set("nickName", Players::NameOf(state, standing.user))
	                 .Set("score", standing.score)
	                 .Set("userID", standing.user);
	// A rival shows his role, with ring 0. A player's head comes from the hero in his line-up; if
	// there is none, the entry goes out without "head".
	if (auto *rival = Rivals::Find(standing.user))
		entry.Set("head", Json::Object().Set("head", rival->role).Set("headRing", 0));
	else if (const Json hero = LineUps::Of(state, standing.user)["hero"]; hero.IsObject())
		entry.Set("head", Json::Object()
		                      .Set("head", ToInt(hero["heroID"].AsText()))
		                      .Set("headRing", ToInt(hero["headRing"].AsText())));
	return entry;
}

Json DescribeList(Call &call, Match match) {
	// Fetched once, so that the rank and the leaders agree. One who stands 73rd gets rank 73 along
	// with the first 50; one without a score gets 0.
	auto standings = Matches::Standings(call.state, call.user, match);
	Json leaders = Json::Array();
	for (const Standing &standing : standings | std::views::take(ListLength))
		leaders.Add(DescribeStanding(call.state, standing));
	return Json::Object()
	    .Set("nickName", Players::NameOf(call.state, call.user))
	    .Set("rank", Matches::PlaceOf(call.user, standings))
	    .Set("score", Matches::Score(call.state, call.user, match))
	    .Set("ranklist", leaders);
}

/// With what else belongs to it now.
Json Answered(Call &call, Match match, const Json &rewards) {
	// A list that names no coin, such as Days, has 0 here. The balance is then 0 without the
	// Ledger being asked.
	int coin = Matches::Find(match.list).coin;
	Json info = DescribeList(call, match);
	info.Set("rewards", rewards).Set("maxlength", ListLength);
	info.Set("currency", coin ? Ledger::Balance(call.state, call.user, coin) : 0);
	return Answer(Code::Done).Set("matchInfo", info);
}

Json TellList(Call &call) {
	Match match = Matches::Running(call.state, call.body["type"].Int());
	return Answered(call, match, RankRewards::Waiting(call, match.list));
}

Json TellLastList(Call &call) {
	Match match = Matches::Running(call.state, call.body["type"].Int());
	// A list that never begins anew runs as period 0, so this gives -1, for which Standings
	// returns nobody and the rank is 0.
	match.period--;
	// Unlike Answered, this tells neither rewards nor coins.
	Json info = DescribeList(call, match);
	// The best place is sought from the running match backwards, not just from the one shown.
	if (match.list == Matches::Museum)
		info.Set("highestRank_305",
		         Matches::BestPlace(call.state, call.user, Matches::Running(call.state, Matches::Museum)))
		    .Set("museumMaxRankReward", "true");
	return Answer(Code::Done).Set("matchInfo", info);
}

// The period comes from the game unchecked: Standings has nobody for one below 0 or still to come,
// and Waiting finds rewards only in matches that are over.
Json TellListOfMatch(Call &call) {
	Match match{call.data["matchType"].Int(), call.data["matchID"].Int()};
	return Answered(call, match, RankRewards::Waiting(call, match.list, match.period));
}

bool IsScore(const Json &report) {
	// A missing score reads as -1 and is refused, while 0 is allowed.
	return report["type"].Int() > 0 && report["score"].Int(-1) >= 0 && Matches::IsReported(report["type"].Int());
}

Json TakeScore(Call &call) {
	if (!IsScore(call.data)) return Answer(Code::Faulty);
	int list = call.data["type"].Int();
	Matches::Note(call.state, call.user, list, call.data["score"].Int());
	// Read after Note, so the place already reflects this report.
	auto standings = Matches::Standings(call.state, call.user, Matches::Running(call.state, list));
	return Answer(Code::Done).Set("rank", Matches::PlaceOf(call.user, standings));
}

/// A report that comes again holds what came to it meanwhile, too: only that is added.
void AddOnce(Call &call, int list, int score) {
	// The list is part of the key, so that each list in one request has its own receipt.
	std::string what = Format("{0} {1}", OfScore, list);
	Json added = Receipts::Earlier(call, what).value_or(Json::Array());
	int known = 0;
	for (const Json &part : added.Elements()) known += part["score"].Int();
	// With 30 known, a repeated report of 50 adds 20, and one of 30 or less changes nothing.
	if (score <= known) return;
	Matches::Note(call.state, call.user, list, score - known);
	// Each part keeps its own period, since the repeat can arrive after a new match has begun.
	// Undoing then takes each part from the match that got it.
	added.Add(Json::Object()
	              .Set("list", list)
	              .Set("period", Matches::Running(call.state, list).period)
	              .Set("score", score - known));
	// Given twice: once as what Earlier hands back, once as what TakeScoresBack receives.
	Receipts::Keep(call, what, added, added);
}

/// One senseless score must not keep the others waiting for ever, so it is passed over.
Json TakeScores(Call &call) {
	// The list arrives as a text that holds JSON itself, hence the second parsing.
	auto reports = Json::Parse(call.data["scoreList"].Text());
	if (!reports || !reports->IsArray()) return Answer(Code::Faulty);
	for (const Json &report : reports->Elements()) {
		if (!IsScore(report)) continue;
		int list = report["type"].Int(), score = report["score"].Int();
		// Where the best remains, a repeat cannot raise anything, so no receipt is needed.
		Matches::AddsUp(list) ? AddOnce(call, list, score) : Matches::Note(call.state, call.user, list, score);
	}
	return Answer(Code::Done);
}

/// They still wait in the game.
void TakeScoresBack(Call &call, const Json &added, Json &) {
	for (const Json &part : added.Elements()) {
		Match match{part["list"].Int(), part["period"].Int()};
		// Note would add to the running match; this must lower the one that the part names.
		// SetScore stops at 0.
		Matches::SetScore(call.state, call.user, match,
		                  Matches::Score(call.state, call.user, match) - part["score"].Int());
	}
}

Json Rename(Call &call) {
	// Trimmed first, so that a name of blanks alone counts as empty.
	std::string name(Trim(call.body["newNickName"].Text()));
	if (name.empty() || Length(name) > LongestName) return Answer(NameLength);
	// No markup does without one, and the game's own screen takes none. Others would see the name in their lists.
	if (name.find('=') != name.npos) return Answer(NameNotAllowed);
	// Each part of a rival's name between "#" signs is taken: "A#B" blocks both "A" and "B".
	auto isHis = [&](const Rivals::Rival &rival) { return std::ranges::count(Split(rival.name, "#"), name) > 0; };
	// The rivals are asked first, so nothing is written if one has the name. After that, an update
	// that changes no row counts as taken.
	bool isFree = std::ranges::none_of(Rivals::All(), isHis) &&
	              call.state.store.Run("UPDATE OR IGNORE players SET nickname = ? WHERE id = ?", {name, call.user}) > 0;
	return Answer(isFree ? Code::Done : NameTaken);
}

Json Consume(Call &call) {
	// A missing number becomes -1 and is refused below, as is a list without a coin.
	int list = call.data["type"].Int(), num = call.data["num"].Int(-1), item = Matches::Find(list).coin;
	if (!item || num < 0 || call.Token().empty()) return Answer(Code::Faulty);
	bool isPaid = Ledger::Spend(call.state, call.user, item, num, Format("list {0}", list), call.Token());
	// Read after Spend, so the game learns what is really left, whether or not it was paid.
	int left = Ledger::Balance(call.state, call.user, item);
	return Answer(isPaid ? int(Code::Done) : Diamonds::TooFew)
	    .Set("data", Json::Object().Set("num", num).Set("currency", left));
}

/// "coins 102 500": the coins that a list is paid in.
Problem SetCoins(State &state, Words words) {
	int coin = Matches::Find(ToInt(words.Next())).coin;
	auto wanted = ReadInt(words.Next());
	int64_t user = Players::Last(state);
	if (!coin || !wanted || *wanted < 0) return "coins LIST COUNT";
	if (!user) return Players::NobodyYet;
	Ledger::SetBalance(state, user, coin, *wanted);
	return {};
}

/// "score 102 98 500": of the rival with that number, the strongest being 98, or with 0 of the player.
Problem SetScore(State &state, Words words) {
	int list = ToInt(words.Next()), number = ToInt(words.Next());
	auto score = ReadInt(words.Next());
	int64_t user = Players::Last(state);
	// Rivals count from 1 and 0 means the player, so the highest number allowed equals their
	// count.
	if (list <= 0 || number < 0 || number > int(Rivals::All().size()) || !score) return "score LIST RIVAL SCORE";
	if (!user) return Players::NobodyYet;
	int area = Players::AreaOf(state, user);
	// This replaces the score in the running match and can lower it, even on lists that keep the
	// best. Number 98 is index 97.
	Matches::SetScore(state, number ? Rivals::IDIn(area, Rivals::All()[number - 1]) : user,
	                  Matches::Running(state, list), *score);
	return {};
}

// The undo entry is found by the word with which AddOnce begins its receipts, so both must use
// OfScore.
const Added ranks({
    .routes = {{"/match/getCurRank", TellList},
               {"/match/getLastRank", TellLastList},
               {"/match/getRankListByMatchID", TellListOfMatch},
               {"/match/reportScore", TakeScore},
               {"/match/reportScoreList", TakeScores},
               {"/match/updateNickName", Rename},
               {"/match/consume", Consume, SignedData}},
    .undo = {{OfScore, TakeScoresBack}},
    .commands = {{"coins", SetCoins}, {"score", SetScore}},
});

} // namespace

} // namespace Service
