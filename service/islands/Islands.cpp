// The islands: what a player may do there, his fights, and what he is paid. Who is where stands in IslandWaters.

#include "engine/base/Texts.h"
#include "service/contests/LineUps.h"
#include "service/contests/Matches.h"
#include "service/islands/IslandWaters.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Ledger.h"
#include "service/payments/Purchases.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "service/shop/MonthCards.h"
#include "tables/island_def.h"
#include "tables/island_triple_monster_camp_def.h"
#include "tables/island_triple_monster_def.h"

#include <algorithm>

namespace Service {

namespace {

/// `island_players` counts the tries of a day, `island_fights` holds the one fight that a player can have, with the
/// request that began it.
constexpr const char *IslandTables = R"(
	CREATE TABLE IF NOT EXISTS island_players (
		user INTEGER PRIMARY KEY, channel INTEGER NOT NULL DEFAULT 0, day INTEGER NOT NULL DEFAULT 0,
		used INTEGER NOT NULL DEFAULT 0, bought INTEGER NOT NULL DEFAULT 0, places INTEGER NOT NULL DEFAULT 0);
	CREATE TABLE IF NOT EXISTS island_fights (
		user INTEGER PRIMARY KEY, island INTEGER NOT NULL, type INTEGER NOT NULL, token TEXT NOT NULL, monsters TEXT))";

constexpr const char *OfIslands = "islands"; ///< the receipt of whatever is undone here

enum Codes {
	Won = 30000, ///< with the tiles, against somebody
	Truce = 30000,
	Queued = 40000, ///< with the tiles
	Maintenance = 40000,
	Closed = 100000,
	Protected = 17707,
	NoTryLeft = 17708,
	NoPlaceLeft = 17709,
	OtherWaters = 17717,
	IsInQueue = 17723,
	CoinsDisagree = 17733,
	TooLate = 17734,
	NotQueued = 17736,
	TooSlow = 17746,
	FoughtFor = 20008,
	TooFewDiamonds = 10101
};
enum Type { Attack = 1, Candidate, TileAttack, TileCandidate };
constexpr bool IsForQueue(int type) { return type == Candidate || type == TileCandidate; }
constexpr const char *IsClosed = "islands closed";

const Json &Config() { return IslandWaters::Rules()["islandConfig"]; }

IslandWaters WatersOf(Call &call) { return {call.state, Players::AreaOf(call.state, call.user)}; }

// The player's tries and places

struct Player {
	int channel = 0, used = 0, bought = 0, places = 0;
};

Player PlayerOf(Call &call) {
	Json row = call.state.store.Row("SELECT * FROM island_players WHERE user = ?", {call.user});
	Player player{row["channel"].Int(), 0, 0, row["places"].Int()};
	if (row["day"].Int() != call.state.Today()) return player;
	player.used = row["used"].Int();
	player.bought = row["bought"].Int();
	return player;
}

void Keep(Call &call, const Player &player) {
	call.state.store.Run("INSERT OR REPLACE INTO island_players VALUES (?, ?, ?, ?, ?, ?)",
	                     {call.user, player.channel, call.state.Today(), player.used, player.bought, player.places});
}

int TriesOf(Call &call, const Player &player) {
	int daily = Config()["dayResidueTimes"].Int();
	if (MonthCards::Runs(call.state, call.user)) daily += Config()["monthCardIncrease"].Int();
	return std::max(daily + player.bought - player.used, 0);
}

int PlacesOf(Call &call, const Player &player) {
	int places = IslandWaters::Rules()["places"].Int() + player.places;
	if (Purchases::Owns(call.state, call.user, "Keldmoor_3_1300_Game")) places += Config()["VIPIncrease"].Int();
	return std::min(places, Config()["occupyLimit"].Int());
}

// What is told

Json HeadOf(State &state, int64_t user, const Json &crew) {
	if (auto *rival = Rivals::Find(user)) return Json::Object().Set("head", rival->role).Set("headRing", 0);
	const Json &head = crew["head"];
	return Json::Object().Set("head", ToInt(head["heroID"].AsText())).Set("headRing", ToInt(head["headRing"].AsText()));
}

Json Describe(Call &call, IslandWaters &waters, const Island &island, bool withCrew = false) {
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
		entry.Set("userID", one.user)
		    .Set("nickName", Players::NameOf(call.state, one.user))
		    .Set("combat", one.power)
		    .Set("result", one.hasWon ? 1 : 2);
		if (one.rounds > 0) entry.Set("round", one.rounds);
		queue.Add(entry);
	}
	told.Set("candidate", queue).Set("plunderNickname", "");
	if (!island.holder) return told;
	Json crew = waters.CrewOf(island, island.holder);
	told.Set("plunderNickname", Players::NameOf(call.state, island.holder))
	    .Set("head", HeadOf(call.state, island.holder, crew))
	    .Set("combat", island.power);
	return withCrew ? told.Set("battleFormation", crew) : told;
}

Json ListOf(const std::vector<int> &numbers) {
	Json list = Json::Array();
	for (int number : numbers) list.Add(number);
	return list;
}

Json Describe(Call &call, const IslandWaters &waters) {
	Player player = PlayerOf(call);
	Match week = Matches::Running(call.state, Matches::Islands);
	return Json::Object()
	    .Set("updateTime", call.state.Now())
	    .Set("dayResidueTimes", TriesOf(call, player))
	    .Set("dayAddTimes", player.bought)
	    .Set("payOccupyTimes", player.places)
	    .Set("occupyed", ListOf(waters.HeldBy(call.user)))
	    .Set("candidate", ListOf(waters.AwaitedBy(call.user)))
	    .Set("occupyLimit", PlacesOf(call, player))
	    .Set("NauticalCoin", Ledger::Balance(call.state, call.user, Matches::Find(Matches::Islands).coin))
	    .Set("score", Matches::Score(call.state, call.user, week))
	    .Set("week", week.period);
}

/// The same with what this request brings: all that he has not got yet, and again what it has brought before.
Json PayOut(Call &call, const IslandWaters &waters) {
	constexpr int Kept = 200;
	Store &store = call.state.store;
	Json info = Describe(call, waters);
	store.Run("DELETE FROM island_news WHERE user = ? AND token IS NOT NULL AND rowid NOT IN "
	          "(SELECT rowid FROM island_news WHERE user = ? ORDER BY rowid DESC LIMIT ?)",
	          {call.user, call.user, Kept});
	store.Run("UPDATE island_news SET token = ? WHERE user = ? AND token IS NULL", {call.Token(), call.user});
	for (const char *kind : {"income", "record"}) {
		Json list = Json::Array();
		for (const Json &row :
		     store.Rows("SELECT entry FROM island_news WHERE user = ? AND token = ? AND kind = ? ORDER BY rowid",
		                {call.user, call.Token(), kind}))
			list.Add(*Json::Parse(row["entry"].Text()));
		info.Set(kind, list);
	}
	return info;
}

Json TellBoth(Call &call, IslandWaters &waters, const Island &island, Json answer) {
	return answer.Set("island", Describe(call, waters, island)).Set("userIslandInfo", Describe(call, waters));
}

// The map

Json FightOf(Call &call) { return call.state.store.Row("SELECT * FROM island_fights WHERE user = ?", {call.user}); }

/// His fight is lost, wherever he has one.
void Abandon(Call &call, IslandWaters &waters) {
	for (Island &island : waters.All())
		if (island.fighter == call.user) waters.EndFight(island, call.state.Now());
	call.state.store.Run("DELETE FROM island_fights WHERE user = ?", {call.user});
}

Json TellAll(Call &call) {
	if (call.state.Kept(IsClosed).Bool()) return Answer(Closed);
	IslandWaters waters = WatersOf(call);
	Abandon(call, waters);
	Player player = PlayerOf(call);
	std::vector<int> channels = IslandWaters::Channels();
	if (int wanted = call.body["channelID"].Int(-1); std::ranges::count(channels, wanted)) player.channel = wanted;
	Keep(call, player);
	Json islands = Json::Array();
	for (const Island &island : waters.All())
		if (island.id / 1000 == player.channel) islands.Add(Describe(call, waters, island));
	waters.Keep();
	return Answer(Code::Done)
	    .Set("channelID", player.channel)
	    .Set("openChannel", ListOf(channels))
	    .Set("islandConfig", Config())
	    .Set("islandsInfo", islands)
	    .Set("userIslandInfo", PayOut(call, waters));
}

Json TellIsland(Call &call) {
	IslandWaters waters = WatersOf(call);
	waters.Keep();
	Island *island = waters.Find(call.body["islandID"].Int());
	if (!island) return Answer(Code::Faulty);
	bool withCrew = call.body["getBattleFormation"].Int() == 1, pays = call.body["income"].Int() == 1;
	return Answer(Code::Done)
	    .Set("island", Describe(call, waters, *island, withCrew))
	    .Set("userIslandInfo", pays ? PayOut(call, waters) : Describe(call, waters))
	    .Set("curTime", call.state.Now());
}

/// The stay is over, and paid at once.
Json Leave(Call &call) {
	IslandWaters waters = WatersOf(call);
	Island *island = waters.Find(call.body["islandID"].Int());
	std::string what = Format("left island {0}", call.body["islandID"].Int());
	bool isAgain = Receipts::Earlier(call, what).has_value();
	if (!island || (island->holder != call.user && !isAgain)) return Answer(Code::Faulty);
	if (!isAgain) {
		waters.End(*island, call.state.Now(), IslandWaters::GivenUp);
		Receipts::Keep(call, what, Answer(Code::Done));
	}
	waters.Keep();
	return Answer(Code::Done)
	    .Set("island", Describe(call, waters, *island))
	    .Set("userIslandInfo", PayOut(call, waters))
	    .Set("date", call.state.Now());
}

// Fights

/// Done, or why he may not fight for it. The game checks the same in the same order.
int MayFight(Call &call, const IslandWaters &waters, const Island &island, int type, bool hasUsedTry) {
	constexpr int64_t QueueClosesBefore = 5 * Minute;
	int64_t now = call.state.Now();
	std::vector<int> held = waters.HeldBy(call.user), awaited = waters.AwaitedBy(call.user);
	auto isElsewhere = [&](int id) { return id / 1000 != island.id / 1000; };
	bool isTiles = type == TileAttack || type == TileCandidate;
	if (type < Attack || type > TileCandidate || isTiles != island.IsSpecial() || island.holder == call.user)
		return Code::Faulty;
	if (call.state.Kept(IsClosed).Bool()) return Maintenance;
	if (!IsForQueue(type) && island.holder && now < island.ProtectedUntil()) return Protected;
	if (island.fighter) return FoughtFor;
	if (IslandWaters::IsTruce(now)) return Truce;
	if (std::ranges::any_of(held, isElsewhere) || std::ranges::any_of(awaited, isElsewhere)) return OtherWaters;
	Player player = PlayerOf(call);
	if (TriesOf(call, player) < 1 && !hasUsedTry) return NoTryLeft;
	if (int(held.size() + awaited.size()) >= PlacesOf(call, player)) return NoPlaceLeft;
	if (IsForQueue(type) && island.Find(call.user)) return IsInQueue;
	if (IsForQueue(type) && (!island.holder || now > island.ProtectedUntil() - QueueClosesBefore)) return TooLate;
	return Code::Done;
}

/// One camp for each round, and an element for each of its monsters that have none of their own.
std::string DrawMonsters(State &state) {
	constexpr int Rounds = 5, Elements = 5;
	Json rounds = Json::Object();
	for (int round = 1; round <= Rounds; round++) {
		std::vector<const CSV::island_triple_monster_camp_def *> camps;
		for (auto &camp : CSV::island_triple_monster_camp_def::ms_table)
			if (camp.round_number() == round) camps.push_back(&camp);
		if (camps.empty()) continue;
		auto &camp = *camps[size_t(state.Roll(0, int(camps.size())))];
		Json elements = Json::Object();
		for (int monster : camp.monster_slot())
			if (auto *row = CSV::island_triple_monster_def::ms_table.Find(monster); row && !row->monster_attribute())
				elements.Set(AsText(monster), state.Roll(1, Elements + 1));
		rounds.Set(AsText(round), Json::Object().Set("camp", camp.id()).Set("monster_attribute", elements));
	}
	return rounds.Write();
}

Json Begin(Call &call) {
	IslandWaters waters = WatersOf(call);
	Island *island = waters.Find(call.body["islandID"].Int());
	if (!island) return Answer(Code::Faulty);
	int type = call.body["challengeType"].Int();
	Json fight = FightOf(call);
	bool isAgain = island->fighter == call.user && fight["island"].Int() == island->id && !call.Token().empty() &&
	               fight["token"].AsText() == call.Token();
	if (!isAgain) {
		Abandon(call, waters);
		bool hasUsedTry = Receipts::Earlier(call, OfIslands).has_value(); // and heard nothing of that fight
		if (int refusal = MayFight(call, waters, *island, type, hasUsedTry); refusal != Code::Done) {
			waters.Keep();
			return TellBoth(call, waters, *island, Answer(refusal));
		}
		if (!hasUsedTry) {
			Player player = PlayerOf(call);
			player.used++;
			Keep(call, player);
			Receipts::Keep(call, OfIslands, Answer(Code::Done), Json::Object().Set("tryOf", call.state.Today()));
		}
		island->fighter = call.user;
		island->fightSince = call.state.Now();
		Json monsters = island->IsSpecial() ? Json(DrawMonsters(call.state)) : Json();
		call.state.store.Run("INSERT OR REPLACE INTO island_fights VALUES (?, ?, ?, ?, ?)",
		                     {call.user, island->id, type, call.Token(), monsters});
		fight = FightOf(call);
	}
	waters.Keep();
	Json answer = Answer(Code::Done)
	                  .Set("island", Describe(call, waters, *island, true))
	                  .Set("userIslandInfo", Describe(call, waters));
	if (!fight["monsters"].IsNull()) answer.Set("monsterInfo", fight["monsters"]);
	return answer;
}

/// Judges a fight that has ended: who gets the island, or a place in its queue. The crew stays there with him.
Json Judge(Call &call, IslandWaters &waters, Island &island, bool isForQueue, IslandWaters::Waiting fighter,
           const Json &crew) {
	int64_t now = call.state.Now(), holder = island.holder;
	bool isTiles = island.IsSpecial();
	Json answer = Answer(isTiles ? int(TooSlow) : int(Code::Done)).Set("date", now).Set("time", now), undo;
	if (isTiles && holder)
		answer.Set("originPlunderInfo", Json::Object()
		                                    .Set("userID", holder)
		                                    .Set("nickname", Players::NameOf(call.state, holder))
		                                    .Set("head", HeadOf(call.state, holder, waters.CrewOf(island, holder))));
	if (isTiles) fighter.hasWon = !holder || fighter.power < island.power;
	island.fighter = 0;
	if (isForQueue) {
		bool mayJoin = isTiles || fighter.hasWon || fighter.rounds >= Config()["candidateNeedRound"].Int();
		waters.KeepCrew(island, call.user, crew);
		bool isIn = mayJoin && waters.Join(island, fighter, now);
		answer.Set("code", !isIn ? int(NotQueued) : isTiles ? int(Queued) : int(Code::Done));
	} else if (fighter.hasWon) {
		waters.KeepCrew(island, call.user, crew);
		int harvest = waters.Take(island, call.user, fighter.power, now);
		if (isTiles) answer.Set("code", holder ? int(Won) : int(Code::Soft));
		answer.Set("harvest", harvest);
		if (harvest > 0)
			undo.Set("income", Json::Object()
			                       .Set("islandID", island.id)
			                       .Set("occupyTime", harvest)
			                       .Set("userID", IslandWaters::Nobody)
			                       .Set("date", now));
	}
	waters.EndFight(island, now);
	return Receipts::Keep(call, OfIslands, answer, undo);
}

Json Conclude(Call &call, int islandID, bool isTiles, const IslandWaters::Waiting &fighter, const Json &crew) {
	IslandWaters waters = WatersOf(call);
	Island *island = waters.Find(islandID);
	Json fight = FightOf(call), answer = Receipts::Earlier(call, OfIslands).value_or(Json());
	bool isOn = island && island->fighter == call.user && fight["island"].Int() == islandID;
	if (island && answer.IsNull() && isOn && island->IsSpecial() == isTiles) {
		answer = Judge(call, waters, *island, IsForQueue(fight["type"].Int()), fighter, crew);
		call.state.store.Run("DELETE FROM island_fights WHERE user = ?", {call.user});
	}
	waters.Keep();
	if (!island || answer.IsNull()) return Answer(Code::Faulty);
	Json told = Describe(call, waters, *island), holder = answer["originPlunderInfo"];
	answer.Erase("originPlunderInfo");
	if (!holder.IsNull()) told.Set("originPlunderInfo", holder);
	return answer.Set("island", told).Set("userIslandInfo", Describe(call, waters));
}

Json TakeFight(Call &call) {
	Json report = call.Deciphered("data2");
	const Json &crew = report["battleFormation"];
	if (!crew.IsObject()) return Answer(Code::Faulty);
	IslandWaters::Waiting fighter{call.user, report["result"].Int() == 1, report["round"].Int(),
	                              LineUps::StrengthOf(crew)};
	return Conclude(call, report["islandID"].Int(), false, fighter, crew);
}

Json TakeTiles(Call &call) {
	int time = call.data["totalTime"].Int();
	if (time < 1 || !call.data["stageData"].IsObject()) return Answer(Code::Faulty);
	Json crew = Json::Object()
	                .Set("head", call.data["head"])
	                .Set("userChallengeInfo", Json::Object().Set("stageData", call.data["stageData"]));
	return Conclude(call, call.data["islandID"].Int(), true, {call.user, false, 0, time}, crew);
}

Json GiveUpTiles(Call &call) {
	IslandWaters waters = WatersOf(call);
	Abandon(call, waters);
	waters.Keep();
	Island *island = waters.Find(call.body["islandID"].Int());
	return island ? TellBoth(call, waters, *island, Answer(Code::Done)) : Answer(Code::Faulty);
}

// The queue

Json TellQueue(Call &call) {
	IslandWaters waters = WatersOf(call);
	waters.Keep();
	Island *island = waters.Find(call.body["islandID"].Int());
	return island ? TellBoth(call, waters, *island, Answer(Code::Done)) : Answer(Code::Faulty);
}

Json LeaveQueue(Call &call) {
	IslandWaters waters = WatersOf(call);
	Island *island = waters.Find(call.body["islandID"].Int());
	if (!island) return Answer(Code::Faulty);
	std::erase_if(island->queue, [&](const auto &one) { return one.user == call.user; });
	waters.Keep();
	return TellBoth(call, waters, *island, Answer(Code::Done)).Set("date", call.state.Now());
}

// What is sold

Json Buy(Call &call) {
	enum Sold { Try = 1, Place };
	int what = call.body["timesType"].Int();
	Player player = PlayerOf(call);
	const Json &prices = Config()["timesPay"];
	if (!Receipts::Earlier(call, OfIslands)) {
		bool isTooMany = what == Place ? player.places >= Config()["diamondsIncreaseLimit"].Int()
		                               : what != Try || TriesOf(call, player) > 0;
		if (isTooMany) return Answer(Code::Faulty);
		int price = what == Place ? Config()["increasePay"].Int()
		                          : prices[std::min(size_t(player.bought), prices.Size() - 1)].Int();
		if (!Diamonds::Spend(call.state, call.user, price, "islands", call.Token())) return Answer(TooFewDiamonds);
		what == Try ? player.bought++ : player.places++;
		Keep(call, player);
		Receipts::Keep(call, OfIslands, Answer(Code::Done), Json::Object().Set("sold", what));
	}
	IslandWaters waters = WatersOf(call);
	waters.Keep();
	return Answer(Code::Done).Set("userIslandInfo", Describe(call, waters));
}

/// The two counts that the game has scrambled: what it holds, and what it wants. Letters that are no digits lead them.
std::optional<std::pair<int, int>> Unscramble(std::string_view text) {
	constexpr size_t Fillers = 4, Digits = 8, Size = 2 * Fillers + 3 * Digits;
	if (text.size() != Size) return {};
	int64_t counts[2] = {};
	for (size_t digit = 0; digit < Digits; digit++)
		for (size_t which : {0, 1}) {
			char c = text[Fillers + 3 * digit + which];
			if (c < '0' || c > 'f') continue;
			counts[which] = counts[which] * 16 + (c <= '9' ? c - '0' : c - 'a' + 10);
		}
	if (counts[0] > INT32_MAX || counts[1] > INT32_MAX) return {};
	return std::pair(int(counts[0]), int(counts[1]));
}

Json ExchangeCoins(Call &call) {
	int coin = Matches::Find(Matches::Islands).coin, held = Ledger::Balance(call.state, call.user, coin);
	auto counts = Unscramble(call.Token());
	if (!counts || counts->second < 1 || counts->second != call.body["debrisCount"].Int()) return Answer(Code::Faulty);
	if (Ledger::BookedWith(call, coin, call.Token()) > 0) return Answer(Code::Done);
	if (counts->first != held) return Answer(CoinsDisagree).Set("count", held);
	Ledger::Credit(call.state, call.user, coin, counts->second, "islands", call.Token());
	return Answer(Code::Done);
}

/// Coins and diamonds go with the ledger's lines.
void TakeBack(Call &call, const Json &done, Json &) {
	if (done.Has("income")) IslandWaters::Tell(call.state, call.user, "income", done["income"]);
	Player player = PlayerOf(call);
	if (done["sold"].Int() == 1) player.bought = std::max(player.bought - 1, 0);
	if (done["sold"].Int() == 2) player.places = std::max(player.places - 1, 0);
	if (done["tryOf"].Int() == call.state.Today()) player.used = std::max(player.used - 1, 0);
	Keep(call, player);
	if (!done.Has("tryOf")) return;
	IslandWaters waters = WatersOf(call);
	Abandon(call, waters);
	waters.Keep();
}

/// What was paid waits again.
void Forget(Call &call, const std::string &token, Json &answer) {
	call.state.store.Run("UPDATE island_news SET token = NULL WHERE user = ? AND token = ?", {call.user, token});
	// A fight that is older than its receipt has none.
	if (FightOf(call)["token"].AsText() == token)
		TakeBack(call, Json::Object().Set("tryOf", call.state.Today()), answer);
}

// Behind the game's back

/// "island 5 raid": a rival takes it now; "island 5 leave": its holder goes.
Problem ChangeIsland(State &state, Words words) {
	int id = ToInt(words.Next());
	std::string what = words.Next();
	int64_t user = Players::Last(state);
	if (!user) return Players::NobodyYet;
	IslandWaters waters(state, Players::AreaOf(state, user));
	Island *island = waters.Find(id);
	if (!island || (what != "raid" && what != "leave")) return "island ID raid|leave";
	if (what == "raid" && !waters.Raid(*island)) return "no rival has a place left";
	island->fighter = 0;
	if (what == "leave") island->queue.clear();
	if (what == "leave" && island->holder) waters.End(*island, state.Now(), IslandWaters::GivenUp);
	waters.Keep();
	return {};
}

/// "islands closed", "islands open"
Problem CloseIslands(State &state, Words words) {
	std::string how = words.Next();
	if (how != "closed" && how != "open") return "islands closed|open";
	state.Keep(IsClosed, how == "closed");
	return {};
}

const Added islands({
    .tables = IslandTables,
    .routes = {{"/match/getAllInfo", TellAll, {Form::Member, "userIslandInfo"}},
               {"/match/getIslandInfo", TellIsland, {Form::Member, "userIslandInfo"}},
               {"/match/occupyIsland", Begin, {Form::Member, "island"}},
               {"/match/occupyIslandResult", TakeFight},
               {"/match/reportThreeConsumerIslandChallengeResult", TakeTiles},
               {"/match/exitThreeConsumerIslandChallenge", GiveUpTiles},
               {"/match/cancelIslandOccupy", Leave},
               {"/match/getCandidateInfo", TellQueue},
               {"/match/cancelCandidateInfo", LeaveQueue},
               {"/match/islandBuyTimes", Buy},
               {"/match/exchangeNauticalCoin", ExchangeCoins}},
    .undo = {{OfIslands, TakeBack}},
    .commands = {{"island", ChangeIsland}, {"islands", CloseIslands}},
    .cancelled = Forget,
});

} // namespace

} // namespace Service
