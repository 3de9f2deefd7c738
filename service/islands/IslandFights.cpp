/*
 * Carries a fight for an island from its start to its verdict. Begin asks MayFight, charges a try,
 * marks the island's fighter and writes a row to island_battles. TakeFight and TakeTiles bring two
 * kinds of report into one form for Conclude, which has Judge settle the island and then deletes
 * the row. A fight counts as on only while the island's fighter and that row agree. Changes to the
 * islands gather in an IslandWaters and need its Keep at the end. Receipts let a repeated request
 * find the earlier outcome, without a second charge or verdict.
 */
#include "service/islands/IslandFights.h"

#include "engine/base/Texts.h"
#include "service/contests/LineUps.h"
#include "service/islands/IslandPlayer.h"
#include "service/islands/Islands.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "tables/island_triple_monster_camp_def.h"
#include "tables/island_triple_monster_def.h"

#include <algorithm>

namespace Service {

namespace {

/// Who fights for which island.
constexpr const char *FightTables = R"(
	CREATE TABLE IF NOT EXISTS island_battles (
		user INTEGER PRIMARY KEY, island INTEGER NOT NULL, type INTEGER NOT NULL, monsters TEXT))";

// Two numbers serve twice, so a code has meaning only with its route: 30000 and 40000 are refusals
// when a fight begins, but outcomes when tiles are reported.
enum Codes {
	Won = 30000, ///< with the tiles, against somebody
	Truce = 30000,
	Queued = 40000, ///< with the tiles
	Maintenance = 40000,
	Protected = 17707,
	NoTryLeft = 17708,
	NoPlaceLeft = 17709,
	OtherWaters = 17717,
	IsInQueue = 17723,
	TooLate = 17734,
	NotQueued = 17736,
	TooSlow = 17746,
	FoughtFor = 20008
};
// The number goes into the battle's row, and the verdict reads it from there, not from the report.
// Renumbering would change the meaning of fights still under way.
enum Type { Attack = 1, Candidate, TileAttack, TileCandidate };
constexpr bool IsForQueue(int type) { return type == Candidate || type == TileCandidate; }

Json FightOf(Call &call) { return call.state.store.Row("SELECT * FROM island_battles WHERE user = ?", {call.user}); }

// Its beginning

/// Done, or why he may not fight for it. The game checks the same in the same order.
int MayFight(Call &call, const IslandWaters &waters, const Island &island, int type, bool hasUsedTry) {
	constexpr int64_t QueueClosesBefore = 5 * Minute;
	int64_t now = call.state.Now();
	std::vector<int> held = waters.HeldBy(call.user), awaited = waters.AwaitedBy(call.user);
	// The thousands of an id tell its waters: 2003 and 2011 both give 2, while 3001 gives 3 and is
	// elsewhere.
	auto isElsewhere = [&](int id) { return id / 1000 != island.id / 1000; };
	bool isTiles = type == TileAttack || type == TileCandidate;
	if (type < Attack || type > TileCandidate || isTiles != island.IsSpecial() || island.holder == call.user)
		return Code::Faulty;
	if (call.state.Kept(Islands::AreClosed).Bool()) return Maintenance;
	if (!IsForQueue(type) && island.holder && now < island.ProtectedUntil()) return Protected;
	// Begin has already ended the player's own fights, so a fighter found here is somebody else.
	if (island.fighter) return FoughtFor;
	if (IslandWaters::IsTruce(now)) return Truce;
	if (std::ranges::any_of(held, isElsewhere) || std::ranges::any_of(awaited, isElsewhere)) return OtherWaters;
	IslandPlayer player = IslandPlayer::Of(call);
	// A repeated request whose try was charged before passes even with none left.
	if (player.TriesLeft(call) < 1 && !hasUsedTry) return NoTryLeft;
	// Islands he holds and queues he waits in count alike: two held and one awaited fill three
	// places.
	if (int(held.size() + awaited.size()) >= player.AllPlaces(call)) return NoPlaceLeft;
	if (IsForQueue(type) && island.Find(call.user)) return IsInQueue;
	// One queues only for a held island, and up to five minutes before its protection ends. If
	// that is at 12:00, 11:55 sharp still passes and any later moment is too late.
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
		// A round without camps is left out of the result, and Roll never gets an empty range.
		if (camps.empty()) continue;
		auto &camp = *camps[size_t(state.Roll(0, int(camps.size())))];
		Json elements = Json::Object();
		// Roll leaves out its upper bound, so the elements are 1 to 5. Monsters that are missing
		// from the table, or have an attribute already, get no entry.
		for (int monster : camp.monster_slot())
			if (auto *row = CSV::island_triple_monster_def::ms_table.Find(monster); row && !row->monster_attribute())
				elements.Set(AsText(monster), state.Roll(1, Elements + 1));
		rounds.Set(AsText(round), Json::Object().Set("camp", camp.id()).Set("monster_attribute", elements));
	}
	return rounds.Write();
}

// A repeated request whose fight is still on skips the whole block and gets the same fight with
// the same monsters. If that fight has gone, a new one starts without charging another try.
Json Begin(Call &call) {
	IslandWaters waters = Islands::WatersOf(call);
	Island *island = waters.Find(call.body["islandID"].Int());
	if (!island) return Answer(Code::Faulty);
	Json fight = FightOf(call);
	bool isAgain = Receipts::Earlier(call, Islands::Receipt).has_value(); // and heard nothing of that fight
	if (!isAgain || island->fighter != call.user || fight["island"].Int() != island->id) {
		// This comes before the check, or his own unfinished fight would make the island look
		// taken. It holds even if the new fight is refused, which is why the refusal also keeps
		// the waters.
		IslandFights::Abandon(call, waters);
		int type = call.body["challengeType"].Int();
		if (int refusal = MayFight(call, waters, *island, type, isAgain); refusal != Code::Done) {
			waters.Keep();
			return Islands::TellBoth(call, waters, *island, Answer(refusal));
		}
		if (!isAgain) {
			IslandPlayer player = IslandPlayer::Of(call);
			player.used++;
			player.Keep(call);
			// The day goes into the receipt, so that an undo gives the try back only on the day it
			// was used.
			Receipts::Keep(call, Islands::Receipt, Answer(Code::Done), Json::Object().Set("tryOf", call.state.Today()));
		}
		island->fighter = call.user;
		island->fightSince = call.state.Now();
		Json monsters = island->IsSpecial() ? Json(DrawMonsters(call.state)) : Json();
		call.state.store.Run("INSERT OR REPLACE INTO island_battles VALUES (?, ?, ?, ?)",
		                     {call.user, island->id, type, monsters});
		// Read back from the table, so that a first and a repeated request answer from the same
		// stored monsters.
		fight = FightOf(call);
	}
	waters.Keep();
	Json answer = Answer(Code::Done)
	                  .Set("island", Islands::Describe(call, waters, *island, true))
	                  .Set("userIslandInfo", Islands::DescribePlayer(call, waters));
	if (!fight["monsters"].IsNull()) answer.Set("monsterInfo", fight["monsters"]);
	return answer;
}

// Its end

/// Judges a fight that has ended: who gets the island, or a place in its queue. The crew stays there with him.
Json Judge(Call &call, IslandWaters &waters, Island &island, bool isForQueue, IslandWaters::Waiting fighter,
           const Json &crew) {
	// The holder is noted before Take can replace him, since the answer tells who held the island
	// until now.
	int64_t now = call.state.Now(), holder = island.holder;
	bool isTiles = island.IsSpecial();
	// With tiles, TooSlow stands unless a branch below overwrites it, which leaves it for an
	// attack that did not win.
	Json answer = Answer(isTiles ? int(TooSlow) : int(Code::Done)).Set("date", now).Set("time", now), undo;
	if (isTiles && holder)
		answer.Set("originPlunderInfo",
		           Json::Object()
		               .Set("userID", holder)
		               .Set("nickname", Players::NameInAllLanguages(call.state, holder))
		               .Set("head", Islands::HeadOf(call.state, holder, waters.CrewOf(island, holder))));
	// For tiles the power is the time taken, so less is better: 85 beats a holder's 90, but an
	// equal 90 does not. TakeTiles always reports false, and the result is decided here.
	if (isTiles) fighter.hasWon = !holder || fighter.power < island.power;
	island.fighter = 0;
	if (isForQueue) {
		// On other islands a lost fight can still earn a place in the queue. If three rounds are
		// needed, losing in the third is enough, in the second not.
		bool mayJoin = isTiles || fighter.hasWon || fighter.rounds >= Islands::Config()["candidateNeedRound"].Int();
		waters.KeepCrew(island, call.user, crew);
		bool isIn = mayJoin && waters.Join(island, fighter, now);
		answer.Set("code", !isIn ? int(NotQueued) : isTiles ? int(Queued) : int(Code::Done));
	} else if (fighter.hasWon) {
		waters.KeepCrew(island, call.user, crew);
		int harvest = waters.Take(island, call.user, fighter.power, now);
		if (isTiles) answer.Set("code", holder ? int(Won) : int(Code::Soft));
		answer.Set("harvest", harvest);
		// Kept for UndoIslandFight, which passes it on to IslandWaters::Tell if the receipt is
		// undone.
		if (harvest > 0)
			undo.Set("income", Json::Object()
			                       .Set("islandID", island.id)
			                       .Set("occupyTime", harvest)
			                       .Set("userID", IslandWaters::Nobody)
			                       .Set("date", now));
	}
	waters.EndFight(island, now);
	return Receipts::Keep(call, Islands::Receipt, answer, undo);
}

// Judges once. A repeated report finds the receipt's answer and leaves the island alone, while the
// island and the player are described afresh each time. A report that comes by the route of the
// other kind of island is faulty.
Json Conclude(Call &call, int islandID, bool isTiles, const IslandWaters::Waiting &fighter, const Json &crew) {
	IslandWaters waters = Islands::WatersOf(call);
	Island *island = waters.Find(islandID);
	Json fight = FightOf(call), answer = Receipts::Earlier(call, Islands::Receipt).value_or(Json());
	bool isOn = island && island->fighter == call.user && fight["island"].Int() == islandID;
	if (island && answer.IsNull() && isOn && island->IsSpecial() == isTiles) {
		answer = Judge(call, waters, *island, IsForQueue(fight["type"].Int()), fighter, crew);
		call.state.store.Run("DELETE FROM island_battles WHERE user = ?", {call.user});
	}
	waters.Keep();
	if (!island || answer.IsNull()) return Answer(Code::Faulty);
	// The former holder travels in the receipt's answer, so repeats know him too, but the game
	// gets him inside the island.
	Json told = Islands::Describe(call, waters, *island), holder = answer["originPlunderInfo"];
	answer.Erase("originPlunderInfo");
	if (!holder.IsNull()) told.Set("originPlunderInfo", holder);
	return answer.Set("island", told).Set("userIslandInfo", Islands::DescribePlayer(call, waters));
}

// Here the report itself says who won, and the strength comes from the crew.
Json TakeFight(Call &call) {
	Json report = call.Deciphered("data2");
	const Json &crew = report["battleFormation"];
	if (!crew.IsObject()) return Answer(Code::Faulty);
	IslandWaters::Waiting fighter{call.user, report["result"].Int() == 1, std::max(report["round"].Int(), 0),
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

// Ends whatever fight he has, even if the islandID is unknown. The try stays used.
Json GiveUpTiles(Call &call) {
	IslandWaters waters = Islands::WatersOf(call);
	IslandFights::Abandon(call, waters);
	waters.Keep();
	Island *island = waters.Find(call.body["islandID"].Int());
	return island ? Islands::TellBoth(call, waters, *island, Answer(Code::Done)) : Answer(Code::Faulty);
}

/// Of a fight that never was. IslandPlayer gives back its try.
void UndoIslandFight(Call &call, const Json &done, Json &) {
	// A verdict's receipt may have an income, and a beginning's has tryOf. Only the latter ends a
	// fight.
	if (done.Has("income")) IslandWaters::Tell(call.state, call.user, "income", done["income"]);
	if (!done.Has("tryOf")) return;
	IslandWaters waters = Islands::WatersOf(call);
	IslandFights::Abandon(call, waters);
	waters.Keep();
}

const Added islandFights({
    .tables = FightTables,
    .routes = {{"/match/occupyIsland", Begin, {Form::Member, "island"}},
               {"/match/occupyIslandResult", TakeFight},
               {"/match/reportThreeConsumerIslandChallengeResult", TakeTiles},
               {"/match/exitThreeConsumerIslandChallenge", GiveUpTiles}},
    .undo = {{Islands::Receipt, UndoIslandFight}},
});

} // namespace

// The row is deleted at once, but the islands change only in the caller's waters. Without
// waters.Keep() afterwards the two would disagree.
void IslandFights::Abandon(Call &call, IslandWaters &waters) {
	for (Island &island : waters.All())
		if (island.fighter == call.user) waters.EndFight(island, call.state.Now());
	call.state.store.Run("DELETE FROM island_battles WHERE user = ?", {call.user});
}

} // namespace Service
