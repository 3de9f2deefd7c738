// The wheel battle: with which line-ups players have passed its stages. Others see the best, and their owners are
// rewarded for that each week.

#include "engine/base/Texts.h"
#include "service/contests/Matches.h"
#include "service/payments/Receipts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/wheel_battle_def.h"

#include <algorithm>
#include <array>

namespace Service {

namespace {

/// `paid_stages` holds what each week has paid.
constexpr const char *WheelTables = R"(
	CREATE TABLE IF NOT EXISTS wheel_line_ups (
		user INTEGER NOT NULL, stage INTEGER NOT NULL, rounds INTEGER NOT NULL, snapshot TEXT NOT NULL,
		PRIMARY KEY (user, stage));
	CREATE TABLE IF NOT EXISTS paid_stages (
		user INTEGER NOT NULL, stage INTEGER NOT NULL, week INTEGER NOT NULL, PRIMARY KEY (user, stage, week)))";

constexpr const char *OfWheel = "wheel battle"; ///< the receipt of its rewards

// Kept applies the first limit to one area, so each area has its own best three.
constexpr int MostForAStage = 3, MostRounds = 30;
/// Each storey has somebody who has always passed its stages, in so many rounds, or there would be nothing to learn.
struct Example {
	// Counted from 1, while the list of Rivals::All() starts at 0.
	int rival;
	std::array<int, 5> rounds;
};
// The place in this list is the storey less one, and the place in `rounds` the level less one.
// Adding an entry in the middle would move the storeys after it.
constexpr Example Examples[] = {{43, {1, 1, 2, 3, 4}},  {47, {1, 3, 3, 3, 4}}, {50, {1, 2, 3, 5, 11}},
                                {51, {2, 5, 5, 5, 6}},  {55, {2, 3, 4, 6, 9}}, {60, {4, 9, 10, 7, 12}},
                                {65, {1, 3, 4, 7, 11}}, {67, {3, 5, 7, 6, 7}}};

// Layer 2 and level 3 make stage 203. The numbers come from a request, so the product is taken in
// 64 bits, where it cannot overflow.
int64_t StageIn(const Json &request) { return int64_t(request["layer"].Int()) * 100 + request["level"].Int(); }

bool Exists(int64_t stage) {
	return std::ranges::any_of(CSV::wheel_battle_def::ms_table, [stage](const CSV::wheel_battle_def &row) {
		return row.layer() * 100 + row.level() == stage;
	});
}

/// His player in the caller's area, and his rounds; 0 for a stage that has no such example.
std::pair<int64_t, int> ExampleOf(Call &call, int64_t stage) {
	// Stage 203 gives storey 1 and level 2, so rival 47 with 3 rounds. A stage below 100 or a
	// level of 0 gives -1, which becomes a huge unsigned number and fails the check below.
	size_t storey = size_t(stage / 100 - 1), level = size_t(stage % 100 - 1);
	if (storey >= std::size(Examples) || level >= Examples[storey].rounds.size()) return {};
	const Example &one = Examples[storey];
	return {Rivals::IDIn(Players::AreaOf(call.state, call.user), Rivals::All()[size_t(one.rival) - 1]),
	        one.rounds[level]};
}

/// Those of the player's area, the quickest first.
std::vector<Json> Kept(Call &call, int64_t stage) {
	// With equal rounds the lower user id comes first. That settles who is among the three, so
	// TakeStageLineUp and the lists shown agree.
	return call.state.store.Rows("SELECT user, rounds, snapshot FROM wheel_line_ups JOIN players ON id = user "
	                             "WHERE stage = ? AND area = ? ORDER BY rounds, user LIMIT ?",
	                             {stage, Players::AreaOf(call.state, call.user), MostForAStage});
}

/// Each stage in which his line-up is kept pays once a week.
Json Rewards(Call &call) {
	// Starts with what this same request was already paid, so that a repeat is told the same
	// stages.
	Json paid = Receipts::Earlier(call, OfWheel).value_or(Json::Array()), stages = Json::Array();
	// Without a token there is no telling a repeat, so nothing is paid or noted.
	if (call.Token().empty()) return stages;
	Store &store = call.state.store;
	int week = Matches::Running(call.state, Matches::WheelBattle).period;
	// The key of user, stage and week turns away what was paid before, and RETURNING gives only
	// the rows that were really added. A second request in the same week therefore adds nothing.
	for (const Json &row : store.Rows("INSERT OR IGNORE INTO paid_stages SELECT user, stage, ? FROM wheel_line_ups "
	                                  "WHERE user = ? RETURNING stage, week",
	                                  {week, call.user}))
		paid.Add(row);
	// Kept both as the answer to a repeat and as what PutWheelRewardsBack needs to undo it.
	if (paid.Size() > 0) Receipts::Keep(call, OfWheel, paid, paid);
	// This week and the one before stay: in week 12, the rows up to week 10 go.
	store.Run("DELETE FROM paid_stages WHERE user = ? AND week < ?", {call.user, week - 1});
	for (const Json &row : paid.Elements()) stages.Add(row["stage"]);
	return stages;
}

Json TellStages(Call &call) {
	Json data = Json::Object();
	// The table decides which stages are told, so a line-up kept for a stage that is no longer in
	// it is not shown.
	for (const CSV::wheel_battle_def &row : CSV::wheel_battle_def::ms_table) {
		int stage = row.layer() * 100 + row.level();
		Json entries = Json::Array();
		for (const Json &one : Kept(call, stage))
			entries.Add(Json::Object().Set("userID", one["user"]).Set("round", one["rounds"]));
		if (auto [rival, rounds] = ExampleOf(call, stage); rival)
			entries.Add(Json::Object().Set("userID", rival).Set("round", rounds));
		// A stage with neither a kept line-up nor an example is left out instead of being told as
		// empty.
		if (entries.Size()) data.Set(AsText(stage), entries);
	}
	return Answer(Code::Done).Set("data", data).Set("suggestReward", Rewards(call));
}

/// Here the picture comes as a text. Whoever lets his companions fight alone has one, too.
Json DescribeLineUp(State &state, int64_t user, int rounds, const Json &snapshot) {
	// A snapshot without "head" is taken to have the same fields under "hero".
	const Json &player = snapshot[snapshot.Has("head") ? "head" : "hero"];
	Json head = Json::Object()
	                .Set("head", ToInt(player["heroID"].AsText()))
	                .Set("headRing", ToInt(player["headRing"].AsText()));
	return Json::Object()
	    .Set("userID", user)
	    .Set("round", rounds)
	    .Set("nickName", Players::NameOf(state, user))
	    .Set("data", snapshot)
	    .Set("head", head.Write());
}

Json TellStage(Call &call) {
	int64_t stage = StageIn(call.body);
	Json entries = Json::Array();
	// A kept text that cannot be read is passed over, and the others are still told.
	for (const Json &one : Kept(call, stage))
		if (auto snapshot = Json::Parse(one["snapshot"].AsText()))
			entries.Add(DescribeLineUp(call.state, one["user"].Int64(), one["rounds"].Int(), *snapshot));
	// The example comes last, after the players, even if it took fewer rounds.
	if (auto [rival, rounds] = ExampleOf(call, stage); rival)
		entries.Add(DescribeLineUp(call.state, rival, rounds, Rivals::Snapshot(call.state, rival)));
	return Answer(Code::Done).Set("data", entries);
}

/// The best three stay.
Json TakeStageLineUp(Call &call) {
	Json report = call.Deciphered("reportData");
	auto snapshot = Json::Parse(call.body["data"].AsText());
	// Stage and rounds are taken from the enciphered report, and only the line-up from the plain
	// body.
	int64_t stage = StageIn(report);
	int rounds = report["round"].Int();
	// Checked before anything is written: the stage must be in the table, the rounds between 1 and
	// 30, and the line-up an object, as DescribeLineUp looks up names in it.
	if (!Exists(stage) || rounds < 1 || rounds > MostRounds || !snapshot || !snapshot->IsObject())
		return Answer(Code::Faulty);
	Store &store = call.state.store;
	// A player has one row for a stage. After 5 rounds, a new line-up with 4 or 5 replaces it, and
	// one with 6 changes nothing.
	store.Run("INSERT INTO wheel_line_ups VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE SET rounds = excluded.rounds, "
	          "snapshot = excluded.snapshot WHERE excluded.rounds <= rounds",
	          {call.user, stage, rounds, snapshot->Write()});
	// Read after the insert, so the new line-up competes with the others. If 2, 3 and 4 rounds are
	// kept and one with 5 comes in, it is deleted again right below.
	Json users = Json::Array();
	for (const Json &one : Kept(call, stage)) users.Add(one["user"]);
	// The ids go in as one JSON list, which json_each turns into rows. The area must be named
	// again here, or the best of other areas would be deleted as not being among these three.
	store.Run("DELETE FROM wheel_line_ups WHERE stage = ? AND user NOT IN (SELECT value FROM json_each(?)) "
	          "AND user IN (SELECT id FROM players WHERE area = ?)",
	          {stage, users, Players::AreaOf(call.state, call.user)});
	return Answer(Code::Done);
}

// Deletes just the rows that the undone request had added, week included, so those stages can pay
// again while others stay paid.
void PutWheelRewardsBack(Call &call, const Json &paid, Json &) {
	for (const Json &row : paid.Elements())
		call.state.store.Run("DELETE FROM paid_stages WHERE user = ? AND stage = ? AND week = ?",
		                     {call.user, row["stage"], row["week"]});
}

// The undo is found by the name under which Rewards keeps its receipt, so both use the same
// constant.
const Added wheelBattle({
    .tables = WheelTables,
    .routes = {{"/match/getWheelBattleData", TellStages},
               {"/match/getLevelData", TellStage},
               {"/match/reportWheelBattleData", TakeStageLineUp}},
    .undo = {{OfWheel, PutWheelRewardsBack}},
});

} // namespace

} // namespace Service
