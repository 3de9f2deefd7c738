// The map of the islands: who is where, what a player is paid for those that he held, and the queues.

#include "service/islands/Islands.h"

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/islands/IslandFights.h"
#include "service/islands/IslandPlayer.h"
#include "service/payments/Ledger.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *OfNews = "island news"; ///< the receipt of what a request has brought

Json ListOf(const std::vector<int> &numbers) {
	Json list = Json::Array();
	for (int number : numbers) list.Add(number);
	return list;
}

/// As whoever has won is called now: another player's visit may have noted it.
Json Named(State &state, Json entry) {
	// The userID of an income entry may be Nobody or GivenUp, which have no name, so those pass
	// unchanged.
	return entry.Has("result") ? entry.Set("nickName", Players::NameInAllLanguages(state, entry["userID"].Int64()))
	                           : entry;
}

/// The player, with what this request brings: all that he has not got yet, and again what it has brought before.
Json PayOut(Call &call, const IslandWaters &waters) {
	Json info = Islands::DescribePlayer(call, waters);
	// TakeNews deletes what it returns, so the receipt holds the only copy for a request that is
	// sent again. Such a repeat gets the earlier entries and whatever has come up since.
	Json brought = Receipts::Earlier(call, OfNews).value_or(Json::Array());
	std::vector<Json> waiting = IslandWaters::TakeNews(call.state, call.user);
	for (const Json &one : waiting) brought.Add(one);
	// Given twice: once as what Earlier returns, once as what PutNewsBack gets when the request is
	// undone.
	if (!waiting.empty()) Receipts::Keep(call, OfNews, brought, brought);
	for (const char *kind : {"income", "record"}) {
		// Both lists keep the order of TakeNews. An entry is stored as text, so it has to be
		// parsed before it goes out.
		Json list = Json::Array();
		for (const Json &one : brought.Elements())
			if (one["kind"].Text() == kind) list.Add(Named(call.state, *Json::Parse(one["entry"].Text())));
		info.Set(kind, list);
	}
	return info;
}

/// It waits again.
void PutNewsBack(Call &call, const Json &brought, Json &) {
	// The date within the entry brings it back to its place in TakeNews, although its row is new.
	for (const Json &one : brought.Elements())
		IslandWaters::Tell(call.state, call.user, one["kind"].Text(), *Json::Parse(one["entry"].Text()));
}

// The map

Json TellAll(Call &call) {
	constexpr int Closed = 100000;
	if (call.state.Kept(Islands::AreClosed).Bool()) return Answer(Closed);
	// Reading them ends the stays that have run out and stores their dues, so PayOut at the end of
	// this same request already pays them.
	IslandWaters waters = Islands::WatersOf(call);
	// Before the islands are described and kept, so that anything it changes in them is in both.
	IslandFights::Abandon(call, waters);
	IslandPlayer player = IslandPlayer::Of(call);
	std::vector<int> channels = IslandWaters::Channels();
	// Without a channel, or with one that does not exist, the player stays in the one that he saw
	// last.
	if (int wanted = call.body["channelID"].Int(-1); std::ranges::count(channels, wanted)) player.channel = wanted;
	player.Keep(call);
	Json islands = Json::Array();
	for (const Island &island : waters.All())
		if (island.id / 1000 == player.channel) islands.Add(Islands::Describe(call, waters, island));
	// PayOut below touches only dues and receipts, so the islands are final here.
	waters.Keep();
	return Answer(Code::Done)
	    .Set("channelID", player.channel)
	    .Set("openChannel", ListOf(channels))
	    .Set("islandConfig", Islands::Config())
	    .Set("islandsInfo", islands)
	    .Set("userIslandInfo", PayOut(call, waters));
}

Json TellIsland(Call &call) {
	IslandWaters waters = Islands::WatersOf(call);
	waters.Keep();
	Island *island = waters.Find(call.body["islandID"].Int());
	if (!island) return Answer(Code::Faulty);
	// Unless the game asks for "income", the dues stay where they are and wait for a later
	// request.
	bool withCrew = call.body["getBattleFormation"].Int() == 1, pays = call.body["income"].Int() == 1;
	return Answer(Code::Done)
	    .Set("island", Islands::Describe(call, waters, *island, withCrew))
	    .Set("userIslandInfo", pays ? PayOut(call, waters) : Islands::DescribePlayer(call, waters))
	    .Set("curTime", call.state.Now());
}

/// The stay is over, and paid at once.
Json Leave(Call &call) {
	IslandWaters waters = Islands::WatersOf(call);
	Island *island = waters.Find(call.body["islandID"].Int());
	std::string what = Format("left island {0}", call.body["islandID"].Int());
	// When the request is repeated he no longer holds the island, and somebody from the queue may.
	// The receipt then lets him through without ending that other stay.
	bool isAgain = Receipts::Earlier(call, what).has_value();
	if (!island || (island->holder != call.user && !isAgain)) return Answer(Code::Faulty);
	if (!isAgain) {
		// Stores the income as a due, which PayOut below hands out in this answer, and lets the
		// first of the queue move in.
		waters.End(*island, call.state.Now(), IslandWaters::GivenUp);
		Receipts::Keep(call, what, Answer(Code::Done));
	}
	waters.Keep();
	return Answer(Code::Done)
	    .Set("island", Islands::Describe(call, waters, *island))
	    .Set("userIslandInfo", PayOut(call, waters))
	    .Set("date", call.state.Now());
}

// The queue

Json TellQueue(Call &call) {
	IslandWaters waters = Islands::WatersOf(call);
	// Nothing is changed after the reading, but the time that it replayed has to be kept.
	waters.Keep();
	Island *island = waters.Find(call.body["islandID"].Int());
	return island ? Islands::TellBoth(call, waters, *island, Answer(Code::Done)) : Answer(Code::Faulty);
}

Json LeaveQueue(Call &call) {
	IslandWaters waters = Islands::WatersOf(call);
	Island *island = waters.Find(call.body["islandID"].Int());
	if (!island) return Answer(Code::Faulty);
	// If he does not wait there, nothing happens, so a repeated request needs no receipt. He gets
	// no entry in his news for leaving by himself.
	std::erase_if(island->queue, [&](const auto &one) { return one.user == call.user; });
	waters.Keep();
	return Islands::TellBoth(call, waters, *island, Answer(Code::Done)).Set("date", call.state.Now());
}

// Behind the game's back

/// "island 5 raid": a rival takes it now; "island 5 leave": its holder goes.
Problem ChangeIsland(State &state, Words words) {
	int id = ToInt(words.Next());
	std::string what = words.Next();
	int64_t user = Players::Last(state);
	if (!user) return Players::NobodyYet;
	// Works on the area of the player whom Players::Last names, so the same island in other areas
	// is not touched.
	IslandWaters waters(state, Players::AreaOf(state, user));
	Island *island = waters.Find(id);
	if (!island || (what != "raid" && what != "leave")) return "island ID raid|leave";
	if (what == "raid" && !waters.Raid(*island)) return "no rival has a place left";
	// Has to come before End, which lets nobody move in while there is a fighter.
	island->fighter = 0;
	// Emptied first, so that nobody moves in and the island is really free afterwards. Those who
	// waited are not told.
	if (what == "leave") island->queue.clear();
	if (what == "leave" && island->holder) waters.End(*island, state.Now(), IslandWaters::GivenUp);
	waters.Keep();
	return {};
}

/// "islands closed", "islands open"
Problem CloseIslands(State &state, Words words) {
	std::string how = words.Next();
	if (how != "closed" && how != "open") return "islands closed|open";
	// TellAll looks at this before it reads the islands, and answers with nothing but the code for
	// closed.
	state.Keep(Islands::AreClosed, how == "closed");
	return {};
}

// The name under `undo` has to be the one under which PayOut keeps its receipt, for that is how
// PutNewsBack gets the entries back.
const Added islands({
    .routes = {{"/match/getAllInfo", TellAll, {Form::Member, "userIslandInfo"}},
               {"/match/getIslandInfo", TellIsland, {Form::Member, "userIslandInfo"}},
               {"/match/cancelIslandOccupy", Leave},
               {"/match/getCandidateInfo", TellQueue},
               {"/match/cancelCandidateInfo", LeaveQueue}},
    .undo = {{OfNews, PutNewsBack}},
    .commands = {{"island", ChangeIsland}, {"islands", CloseIslands}},
});

} // namespace

// Each call reads and replays anew, and Keep replaces the whole row of the area. A request should
// therefore make one of these and pass it on; with two, the later Keep would undo the changes of
// the other.
IslandWaters Islands::WatersOf(Call &call) { return {call.state, Players::AreaOf(call.state, call.user)}; }

Json Islands::HeadOf(State &state, int64_t user, const Json &crew) {
	// A rival's head comes from his role, and his line-up is not looked at. A player's comes from
	// the line-up that he sent, where the numbers may be texts.
	if (auto *rival = Rivals::Find(user)) return Json::Object().Set("head", rival->role).Set("headRing", 0);
	const Json &head = crew["head"];
	return Json::Object().Set("head", ToInt(head["heroID"].AsText())).Set("headRing", ToInt(head["headRing"].AsText()));
}

Json Islands::Describe(Call &call, IslandWaters &waters, const Island &island, bool withCrew) {
	// An empty place is 0 in the waters, but the game is told -1.
	auto orNobody = [](int64_t user) { return user ? user : IslandWaters::Nobody; };
	Json told = Json::Object()
	                .Set("id", island.id)
	                .Set("plunderUserID", orNobody(island.holder))
	                .Set("plunderTime", island.since)
	                .Set("occupyingUserID", orNobody(island.fighter))
	                .Set("occupyStartTime", island.fightSince);
	Json queue = Json::Array();
	for (const auto &one : island.queue) {
		Json entry = HeadOf(call.state, one.user, waters.CrewOf(island, one.user));
		// Elsewhere 1 stands for a fight won and 2 for one lost.
		int result = island.IsSpecial() ? 0 : one.hasWon ? 1 : 2; // there only the time counts
		entry.Set("userID", one.user)
		    .Set("nickName", Players::NameOf(call.state, one.user))
		    .Set("combat", one.power)
		    .Set("result", result);
		// Rivals join a queue with 0 rounds, so theirs never have a "round".
		if (one.rounds > 0) entry.Set("round", one.rounds);
		queue.Add(entry);
	}
	told.Set("candidate", queue).Set("plunderNickname", "");
	// Without a holder there is no head, strength or line-up to tell, only the empty name set
	// above.
	if (!island.holder) return told;
	Json crew = waters.CrewOf(island, island.holder);
	told.Set("plunderNickname", Players::NameInAllLanguages(call.state, island.holder))
	    .Set("head", HeadOf(call.state, island.holder, crew))
	    .Set("combat", island.power);
	return withCrew ? told.Set("battleFormation", crew) : told;
}

Json Islands::DescribePlayer(Call &call, const IslandWaters &waters) {
	IslandPlayer player = IslandPlayer::Of(call);
	// Points that were scored for an earlier week are booked there, and do not show in this one.
	Match week = Matches::Running(call.state, Matches::Islands);
	return Json::Object()
	    .Set("updateTime", call.state.Now())
	    .Set("dayResidueTimes", player.TriesLeft(call))
	    .Set("dayAddTimes", player.bought)
	    .Set("payOccupyTimes", player.places)
	    .Set("occupyed", ListOf(waters.HeldBy(call.user)))
	    .Set("candidate", ListOf(waters.AwaitedBy(call.user)))
	    .Set("occupyLimit", player.AllPlaces(call))
	    .Set("NauticalCoin", Ledger::Balance(call.state, call.user, Matches::Find(Matches::Islands).coin))
	    .Set("score", Matches::Score(call.state, call.user, week))
	    .Set("week", week.period);
}

Json Islands::TellBoth(Call &call, IslandWaters &waters, const Island &island, Json answer) {
	// Pays nothing: dues stay in the store until an answer goes through PayOut.
	return answer.Set("island", Describe(call, waters, island)).Set("userIslandInfo", DescribePlayer(call, waters));
}

} // namespace Service
