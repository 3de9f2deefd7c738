/*
 * Draws requests from the seed and checks that repeating one changes nothing and that taking it
 * back leaves no trace. The constructor fills a store with two players and collects the routes and
 * game requests; after that each call of Ask runs one of them and returns an empty string if all
 * was well. The check compares pictures of what both players own, taken by LookAround before and
 * after. The store, the clock and the weights of the routes live on from one call to the next, so
 * later requests meet what earlier ones have left.
 */
#pragma once

#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/crypto/Compress.h"
#include "service/contests/Tries.h"
#include "service/islands/IslandWaters.h"
#include "service/museum/Loans.h"
#include "service/museum/Museums.h"
#include "service/museum/RaidMarks.h"
#include "service/museum/Visitors.h"
#include "service/payments/Ledger.h"
#include "service/players/Players.h"
#include "tests/fuzz/OddJson.h"

#include <map>
#include <string>

/// Two players ask a service of their own for whatever it can be asked, with members that make sense or none. No
/// request fails; each gives once what it gives; and a game that never saved it can have it taken back whole.
class AnyRequest {
public:
	/// The tables must have been loaded.
	AnyRequest(const std::string &folder, std::string_view seed)
	    : state({.folder = folder, .payloadKey = std::string(32, 'k'), .payloadIV = std::string(16, 'v'), .seed = 1}),
	      input(seed) {
		state.SetTime(date);
		state.store.Script("PRAGMA synchronous = OFF"); // nobody pulls a plug here
		state.isThere = [](int64_t) { return true; };
		// Only routes open to players are asked, without those done in steps. The vectors hold
		// pointers, so the features must go on holding the routes and requests themselves.
		for (const Service::Feature *feature : Service::Feature::All()) {
			for (const Service::GameRequest &request : feature->gameRequests) gameRequests.push_back(&request);
			for (const Service::Route &route : feature->routes)
				if (route.access == Service::Access::Player && !route.inSteps && !IsLeftOut(route.path))
					routes.push_back(&route);
		}
		// Both players come into being in one change, and each account is there before its player
		// is created. ?1 is used several times, so the same number serves as id, open id and name.
		state.Change([this](Service::State &) {
			for (int64_t player : {Ann, Ben}) {
				state.store.Run("INSERT INTO accounts (id, open_id, binding, name) VALUES (?1, ?1, 8, ?1)", {player});
				state.store.Run("INSERT INTO players (id, account, area, open_id) VALUES (?1, ?1, 0, ?1)", {player});
				Service::Call call{state, {}, {}, player, player};
				Service::Players::Create(call);
				Service::Ledger::SetBalance(state, player, 200, 500);
				Service::Museums::AddMachines(state, player);
			}
		});
	}

	/// One request, sent twice and perhaps cancelled. Gives what was wrong, or nothing.
	std::string Ask() {
		// Makes the token of this call different from all earlier ones. Send and Cancel must speak
		// of the same one, so nothing else may raise the count.
		count++;
		user = Roll(2) ? Ann : Ben;
		if (Roll(5) == 0) return AskInGame();
		// Refers to the route itself and not to its place in the vector, so it stays good when the
		// vector grows below.
		const Service::Route &route = *routes[size_t(Roll(int(routes.size())))];
		std::string wrong;
		Json answer, members;
		// Both sendings, the cancelling and all the pictures happen inside one change. If that is
		// not stored, the request has failed, whatever the comparisons said.
		bool isStored = state.Change([&](Service::State &) {
			members = Something();
			Owned before = LookAround();
			answer = Send(route, members);
			Owned once = LookAround();
			// The same members with the same token, as when a game gets no answer and asks again.
			// This must add nothing to what the first sending gave.
			Send(route, members);
			wrong = Compare("counts twice", once, LookAround());
			if (once != before) {
				given++;
				// A route that has given something three times stands in the list four times, and
				// is drawn that much more often than one that never gave anything.
				routes.push_back(&route); // and is asked more often from now on
			}
			// Half of the sound requests are not cancelled, so that the players gather things on
			// which later requests can build.
			if (!wrong.empty() || Roll(2)) return;
			Cancel();
			wrong = Compare("is not taken back whole", before, LookAround());
		});
		if (!isStored) wrong = " fails";
		// About every tenth call moves the clock by 0 to 490 minutes, and only forwards. This
		// happens outside the change, so the pictures of one request all show the same moment.
		if (Roll(10) == 0) state.SetTime(date += Roll(50) * 10 * Service::Minute);
		if (wrong.empty()) return {};
		return Format("{0}{1}\n{2}\n{3}", route.path, wrong, answer.Write(), members.Write());
	}

	/// How many requests have given something.
	int Given() const { return given; }

private:
	using Owned = std::map<std::string, std::string>;
	// Both are above 1000000, and the queries in LookAround rely on that to tell the two from
	// other users.
	static constexpr int64_t Ann = 1000001, Ben = 1000002;

	/// These tell the service what holds from now on, whether a save knows of it or not.
	static bool IsLeftOut(std::string_view path) {
		// Cancel calls the first of these itself.
		return path == "/pay/cancelUnsettled" || path == "/match/reportScore" || path == "/pay/savedDiamonds";
	}

	// Gives a number from 0 up to, but not including, `below`, which must not be zero.
	int Roll(int below) { return (input.Next() * 256 + input.Next()) % below; }
	// A value listed twice is drawn twice as often.
	Json OneOf(std::initializer_list<Json> values) { return values.begin()[Roll(int(values.size()))]; }
	// Only for texts known to be good JSON, such as the literals below, since value() has no
	// answer for others.
	static Json Parsed(std::string_view text) { return Json::Parse(text).value(); }
	static std::string Packed(const Json &value) { return Ciphers::ToBase64(Compress::Gzip(value.Write())); }

	/// Members of all requests at once, most of them such as the game sends.
	Json Something() {
		const Json crew = Parsed(R"({"hero": {"heroID": "1", "combat": "900"}, "combat": 900})");
		// Names the opponent that the service has stored for this player, so that the result of a
		// fight can match a challenge that was really begun.
		Json opponent = state.store.Value("SELECT opponent FROM challenges WHERE user = ?", {user});
		// The list and the week before the current one are drawn once and used for several
		// members, so that matchType, matchID and matchList agree with each other.
		int list = OneOf({101, 102, 201, 202, 305, 308}).Int(), last = state.Week() - 1;
		// May also be the asking player, so visits and raids on oneself are tried as well.
		int64_t other = OneOf({1004, 1050, 1098, Ann, Ben}).Int64();
		Json members = Json::Object()
		                   .Set("token", Format("token {0}", count))
		                   .Set("type", OneOf({list, list, 1, 2, 10}))
		                   .Set("matchID", last)
		                   .Set("matchType", list)
		                   .Set("score", OneOf({3, 70, 900000}))
		                   .Set("islandID", OneOf({1, 2, 3, 4, 5, 1000001, 1000002}))
		                   .Set("channelID", OneOf({0, 1, 1000}))
		                   .Set("challengeType", 1 + Roll(4))
		                   .Set("timesType", 1 + Roll(2))
		                   .Set("income", 1)
		                   .Set("battleFormation", crew)
		                   .Set("hero", crew["hero"])
		                   .Set("stageData", Parsed(R"({"petIDs": [1]})"))
		                   .Set("totalTime", 5000)
		                   .Set("round", OneOf({5, 12}))
		                   .Set("result", 1 + Roll(2))
		                   .Set("opponentID", opponent.AsText())
		                   .Set("userID", AsText(user))
		                   .Set("diaNum", OneOf({0, 10, 20}))
		                   .Set("num", OneOf({1, 10, 60}))
		                   .Set("diamonds", OneOf({5, 30}))
		                   .Set("isSaved", OneOf({true, false}))
		                   .Set("desc", OneOf({"x", "存入钻石"}))
		                   .Set("productID", OneOf({"diamonds", "Keldmoor_12_709131_Game", "Keldmoor_3_1300_Game"}))
		                   .Set("goodsID", "Keldmoor_15_1_Game")
		                   .Set("cdk", OneOf({"KELDMOORSARDINES", "19070412"}))
		                   .Set("mailID", 1 + Roll(4))
		                   .Set("count", 1 + Roll(2))
		                   .Set("id", 1 + Roll(9))
		                   .Set("IDList", Parsed("[1, 2, 3, 4, 5, 6, 7, 8, 9]"))
		                   .Set("layer", 1)
		                   .Set("level", 1 + Roll(2));
		members.Set("matchList", Json().Add(Json().Set("matchType", list).Set("matchIDList", Json().Add(last))))
		    .Set("scoreList", R"([{"type": 201, "score": 3}, {"type": 202, "score": 8}])")
		    .Set("fileID", Roll(2))
		    .Set("resourceID", 1 + Roll(3))
		    .Set("resourceIDList", Parsed("[1, 2, 3, 4]"))
		    .Set("defenseFormation", Json().Set("battleFormation", Json().Set("1", crew)).Set("totalCombat", 900))
		    .Set("showroomInfo", Packed(Parsed(R"({"showcaseDic": {"1": {"1": 710210}}})")))
		    .Set("intrusionUserID", other)
		    .Set("otherUserID", other)
		    .Set("likeUserID", other)
		    .Set("intrusionResult", Json().Set("star", OneOf({0, 7})).Set("totalCombat", 900))
		    .Set("isRevenge", OneOf({true, false}))
		    .Set("isTeam", OneOf({true, false}))
		    .Set("isRecapture", OneOf({true, false}))
		    .Set("stealID", "1_710210")
		    .Set("fightStar", OneOf({1, 4, 9}))
		    .Set("myTotalCombat", 900)
		    .Set("totalCombat", 900)
		    .Set("spoilsIndex", 1 + Roll(3))
		    .Set("index", 1 + Roll(3))
		    .Set("rewardPercent", 50);
		if (Roll(2)) return members;
		Json odd = Edited(members, input);
		// The edit may have spoilt the token, by which Cancel finds the request again, so the true
		// one is put back. If the edit leaves no object at all, the unspoilt members are sent.
		return odd.IsObject() ? odd.Set("token", members["token"]) : members;
	}

	/// On the game connection nobody gets anything that lasts.
	std::string AskInGame() {
		const Service::GameRequest &request = *gameRequests[size_t(Roll(int(gameRequests.size())))];
		Json members, result = Json().Set("winUserID", AsText(user)).Set("surplusHP", Json().Set("1004", 1));
		bool isStored = state.Change([&](Service::State &) {
			// The move names the match that the service is keeping at present; a made-up number
			// would rarely hit it.
			Json move = Json().Set("matchID", state.Kept("tile match")).Set("ID", Roll(90)).Set("propID", 1 + Roll(3));
			// The members set here replace those of the same name from Something. One move in nine
			// is edited into something odd before it is packed as text.
			members = Something()
			              .Set("type", 1)
			              .Set("eventType", OneOf({100, 100, 101, 104}))
			              .Set("content", Roll(9) ? move.Write() : Edited(move, input).Write())
			              .Set("readyData", Edited(Parsed(R"({"petList": [{"ID": "11001", "combat": "70"}]})"), input))
			              .Set("battleData", Json().Set("battleResult", result));
			Service::Call call{state, members, {}, user, user};
			request.answer(call);
		});
		// Only failing is looked for here; what the players own is not compared.
		return isStored ? "" : Format("{0} fails\n{1}", request.requestCode, members.Write());
	}

	Json Send(const Service::Route &route, const Json &members) {
		Service::Call call{state, members, members, user, user};
		// The same members also go along enciphered under three names, so that a route finds them
		// whichever of these it reads.
		for (const char *member : {"data2", "reportData", "museumData2"})
			call.body.Set(member, state.keys.Encipher(members));
		return route.answer(call);
	}

	void Cancel() {
		Service::Call call{state, Json().Set("tokens", Json().Add(Format("token {0}", count))), {}, user, user};
		// The route is looked up among all features because `routes` does not contain it.
		for (const Service::Feature *feature : Service::Feature::All())
			for (const Service::Route &route : feature->routes)
				if (route.path == "/pay/cancelUnsettled") route.answer(call);
	}

	/// What the two own, may do and have reached. First what goes on by the clock is brought up to date.
	Owned LookAround() {
		// If this were left to the requests, the first one to catch up with the clock would seem
		// to have given what time alone had brought.
		Service::IslandWaters(state, 0).Keep();
		Owned owned;
		for (int64_t player : {Ann, Ben}) {
			Service::Visitors::ComeHere(state, player);
			Service::Loans::Spoils(state, player);
			Service::Loans::Stolen(state, player);
			Service::RaidMarks::Of(state, player);
			for (const auto &machine : Service::Museums::MachinesOf(state, player, state.Now()))
				Service::Museums::Keep(state, player, machine);
			for (int list : {101, 102}) {
				auto tries = Service::Tries::Of(state, player, list);
				// Both players and both lists go into one string, first Ann's 101 and 102 and then
				// Ben's, as in " 3+0 2+1 3+0 3+0".
				owned["tries"] += Format(" {0}+{1}", tries.left, tries.bought);
			}
			Json island = state.store.Row("SELECT used, bought FROM island_players WHERE user = ? AND day = ?",
			                              {player, state.Today()});
			owned["island tries"] += Format(" {0}+{1}", island["used"].Int(), island["bought"].Int());
		}
		// Sums of zero and empty rows are left out on purpose: 30 booked and 30 taken back must
		// look the same as nothing booked at all. Where rows are sorted, it is so that equal
		// contents give equal text. A new kind of gift needs its query here, or neither check will
		// notice it.
		for (const char *rows : {
		         "SELECT user, item, sum(amount) AS sum FROM bookings GROUP BY user, item HAVING sum != 0",
		         "SELECT id FROM letters WHERE NOT received",
		         "SELECT * FROM used_codes ORDER BY account, code",
		         "SELECT * FROM festival_gifts ORDER BY user, goods",
		         "SELECT * FROM free_chests ORDER BY user, period",
		         "SELECT * FROM wheel_tokens WHERE count > 0 ORDER BY user",
		         "SELECT user, gift_day FROM month_cards ORDER BY user",
		         "SELECT * FROM museum_rewards ORDER BY user, id",
		         "SELECT * FROM paid_matches ORDER BY user, list, period",
		         "SELECT * FROM paid_stages ORDER BY user, stage, week",
		         "SELECT * FROM island_dues ORDER BY user, entry",
		         "SELECT user, places FROM island_players WHERE places > 0 ORDER BY user",
		         "SELECT user, id, lv, minutes FROM museum_machines WHERE user > 1000000 ORDER BY user, id",
		         "SELECT * FROM museum_loans ORDER BY owner, exhibit",
		         "SELECT user, output FROM museum_sides WHERE output > 0 ORDER BY user",
		         "SELECT * FROM museum_marks WHERE user > 1000000 ORDER BY user, place",
		         "SELECT user, kind, sum(used) AS used FROM museum_tries GROUP BY user, kind HAVING sum(used) != 0",
		         "SELECT list, period, user, score FROM match_scores WHERE score > 0 AND user > 1000000 AND list != "
		         "105 "
		         "ORDER BY list, period, user",
		     }) {
			// The query serves as the key, so a difference is reported together with the place it
			// was found in. The entry is made even if there are no rows, and Compare needs that.
			std::string &all = owned[rows];
			for (const Json &row : state.store.Rows(rows)) all += row.Write();
		}
		return owned;
	}

	static std::string Compare(const char *what, const Owned &before, const Owned &after) {
		std::string differences;
		// at() throws on a missing name, so both sides must come from LookAround, which makes the
		// same names each time.
		for (const auto &[name, rows] : before)
			if (after.at(name) != rows) differences += Format("\n{0}\n  {1}\n  {2}", name, rows, after.at(name));
		return differences.empty() ? "" : Format(" {0}:{1}", what, differences);
	}

	Service::State state;
	Input input;
	// Grows while requests are asked, as a route is added again whenever it has given something.
	std::vector<const Service::Route *> routes;
	std::vector<const Service::GameRequest *> gameRequests;
	int64_t date = 1772413200000; ///< 2026-03-02 09:00 on the game's calendar
	int64_t user = 0;
	int count = 0, given = 0;
};
