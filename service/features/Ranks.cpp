// Rank lists: the scores of an area's players, and the names under which they stand there. There are no seasons yet, so
// nothing is settled, rewarded or begun anew.

#include "engine/base/Texts.h"
#include "service/features/Players.h"
#include "tables/Boss_of_World_def.h"

namespace Service {

namespace {

// A place belongs to one list in one area and is worked out at each reading. Equal scores are
// parted by the lower user id, so no two players share a place: 70, 50 and 50 stand at 1, 2 and 3.
constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS scores (
		list INTEGER NOT NULL, user INTEGER NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (list, user));
	CREATE VIEW IF NOT EXISTS ranking AS
		SELECT list, area, user, score, nickname, row_number() OVER (PARTITION BY list, area ORDER BY score DESC, user) AS place
		FROM scores JOIN players ON players.id = user)";

constexpr int WheelBattle = 104, FirstOfBests = 300, ListLength = 50;
constexpr int NameLength = 11042, NameTaken = 11043;
constexpr size_t LongestName = 16;

/// The player in a list where he does not stand.
Json Unranked(Call &call) {
	return Json::Object()
	    .Set("nickName", Players::NameOf(call.state, call.user))
	    .Set("rank", 0)
	    .Set("score", 0)
	    .Set("ranklist", Json::Array());
}

Json Standing(Call &call, int list) {
	return call.state.store.Row("SELECT place, score FROM ranking WHERE list = ? AND user = ?", {list, call.user});
}

// Gives at most ListLength rows, since the places of an area count up without gaps or ties.
Json Leaders(Call &call, int list) {
	Json leaders = Json::Array();
	for (const Json &row : call.state.store.Rows("SELECT * FROM ranking WHERE list = ? AND place <= ? AND "
	                                             "area = (SELECT area FROM players WHERE id = ?) ORDER BY place",
	                                             {list, ListLength, call.user}))
		leaders.Add(Json::Object()
		                .Set("nickName", Players::NameOf(call.state, row["user"].Int64()))
		                .Set("score", row["score"])
		                .Set("userID", row["user"]));
	return leaders;
}

Json TellList(Call &call) {
	int list = call.body["type"].Int();
	Json standing = Standing(call, list), info = Unranked(call);
	info.Set("rank", standing["place"].Int())
	    .Set("score", standing["score"].Int())
	    .Set("ranklist", Leaders(call, list));
	info.Set("rewards", Json::Array()).Set("maxlength", ListLength).Set("currency", 0);
	return Answer(Code::Done).Set("matchInfo", info);
}

Json TellLastList(Call &call) { return Answer(Code::Done).Set("matchInfo", Unranked(call)); }

Json TellBoss(Call &) {
	auto *boss = CSV::Boss_of_World_def::ms_table.Find(1);
	return Answer(Code::Done)
	    .Set("times", boss ? boss->battle_time_limit() : 0)
	    .Set("mBoughtTimes", 0)
	    .Set("matchID", 1)
	    .Set("bossID", 1);
}

// A missing score is read as -1 and so refused, while a score of 0 is accepted.
bool IsScore(const Json &report) { return report["type"].Int() > 0 && report["score"].Int(-1) >= 0; }

void Note(Call &call, const Json &report) {
	int list = report["type"].Int();
	int64_t score = report["score"].Int(), before = Standing(call, list)["score"].Int();
	// Lists below FirstOfBests, save WheelBattle, add up what is reported; the others keep the
	// best. With 30 noted and 20 reported, list 5 goes to 50, while 104 and 300 stay at 30.
	bool isSum = list < FirstOfBests && list != WheelBattle;
	// The sum is made in 64 bits and capped, because scores are read back as an int.
	score = isSum ? std::min<int64_t>(before + score, INT32_MAX) : std::max(before, score);
	call.state.store.Run("REPLACE INTO scores VALUES (?, ?, ?)", {list, call.user, score});
}

Json TakeScore(Call &call) {
	if (!IsScore(call.data)) return Answer(Code::Faulty);
	Note(call, call.data);
	// Read after Note, so the place already counts the new score.
	return Answer(Code::Done).Set("rank", Standing(call, call.data["type"].Int())["place"]).Set("rewardCurr", 0);
}

/// One senseless score must not keep the others waiting for ever, so it is passed over.
Json TakeScores(Call &call) {
	// The list comes as a text that holds JSON itself and needs a parse of its own. If that fails
	// or gives no array, nothing is noted.
	auto reports = Json::Parse(call.data["scoreList"].Text());
	if (!reports || !reports->IsArray()) return Answer(Code::Faulty);
	for (const Json &report : reports->Elements())
		if (IsScore(report)) Note(call, report);
	return Answer(Code::Done);
}

Json Rename(Call &call) {
	// Trimmed first, so that blanks around a name count neither for its length nor for whether it
	// is empty.
	std::string name(Trim(call.body["newNickName"].Text()));
	if (name.empty() || Length(name) > LongestName) return Answer(NameLength);
	// OR IGNORE skips a row whose change would break a constraint, so a count of zero is told as a
	// taken name.
	bool isFree = call.state.store.Run("UPDATE OR IGNORE players SET nickname = ? WHERE id = ?", {name, call.user}) > 0;
	return Answer(isFree ? Code::Done : NameTaken);
}

const Added ranks({
    .tables = Tables,
    .routes = {{"/match/getCurRank", TellList},
               {"/match/getLastRank", TellLastList},
               {"/match/getBossID", TellBoss},
               {"/match/reportScore", TakeScore},
               {"/match/reportScore2", TakeScore},
               {"/match/reportScoreList", TakeScores},
               {"/match/updateNickName", Rename}},
});

} // namespace

} // namespace Service
