// Whose museums a player can visit, what he sees there, and how many have liked them.

#include "engine/base/Texts.h"
#include "service/museum/Loans.h"
#include "service/museum/Museums.h"
#include "service/museum/RaidMarks.h"
#include "service/museum/Sides.h"
#include "service/players/Players.h"

#include <algorithm>

namespace Service {

namespace {

// The key allows one like per visitor, museum and day. TellMuseum counts the rows of all days, so
// a faithful visitor adds one a day.
constexpr const char *LikeTables = R"(
	CREATE TABLE IF NOT EXISTS museum_likes (
		owner INTEGER NOT NULL, user INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (owner, user, day)))";

Json TellMuseum(Call &call) {
	State &state = call.state;
	int64_t owner = call.data["otherUserID"].Int64();
	Json layout = Museums::LayoutOf(state, owner);
	// Checked before the rest is gathered, so an owner without a museum costs one lookup.
	if (!layout.IsObject()) return Museums::Refuse(Code::Soft);
	Json likes = state.store.Value("SELECT count(*) FROM museum_likes WHERE owner = ?", {owner});
	return Museums::Done(
	    Json::Object()
	        .Set("userInfo",
	             Json::Object().Set("nickName", Players::NameOf(state, owner)).Set("like", likes).Set("userID", owner))
	        .Set("museumData", layout)
	        .Set("resourceBaseInfo", Sides::BaseInfo(state, owner))
	        .Set("resourceMachineInfo", Museums::DescribeMachines(state, owner))
	        .Set("intrusionMarkInfo", RaidMarks::Of(state, owner))
	        .Set("spoilsInfo", Loans::Spoils(state, owner))
	        .Set("stolenInfo", Loans::Stolen(state, owner))
	        .Set("showroomInfo", Museums::ShowroomOf(state, owner)));
}

// The whole layout is built just for its score. That is why Recommend shortens its list before it
// calls this, and Search calls it for hits alone.
Json DescribeNeighbour(State &state, int64_t user) {
	return Json::Object()
	    .Set("userID", user)
	    .Set("nickName", Players::NameOf(state, user))
	    .Set("totalCombat", Museums::StrengthOf(state, user))
	    .Set("score", Museums::LayoutOf(state, user)["score"]);
}

/// Those of about his own strength, the weakest first.
Json Recommend(Call &call) {
	constexpr size_t Most = 10;
	State &state = call.state;
	int64_t own = Museums::StrengthOf(state, call.user);
	// Strength comes first in the pair, so the plain sort at the end orders by strength and then
	// by ID.
	std::vector<std::pair<int64_t, int64_t>> others;
	for (int64_t user : Museums::Others(state, call.user)) others.emplace_back(Museums::StrengthOf(state, user), user);
	// Sorts by distance from his own strength. At 500, rivals of 100, 450, 600 and 2000 are 400,
	// 50, 100 and 1500 away, so 450 and 600 come first. The 64-bit values keep the difference from
	// overflowing.
	std::ranges::sort(others, {}, [=](auto &other) { return std::abs(other.first - own); });
	// The min keeps a short list from growing, as resize would fill it up with pairs of zeros.
	others.resize(std::min(others.size(), Most));
	std::ranges::sort(others);
	Json users = Json::Array();
	for (auto [strength, user] : others) users.Add(DescribeNeighbour(state, user));
	return Answer(Code::Done).Set("recommendUser", users);
}

Json Search(Call &call) {
	constexpr size_t Most = 10;
	std::string wanted = ToLower(std::string(Trim(call.data["keyWord"].AsText())));
	Json found = Json::Array();
	for (int64_t user : Museums::Others(call.state, call.user)) {
		const Rivals::Rival *rival = Rivals::Find(user);
		std::string name = ToLower(rival ? rival->name : Players::NameOf(call.state, user));
		// An empty word would be found in every name, so it has to be ruled out. Others lists the
		// rivals before the players, and they take the ten places in that order.
		if (!wanted.empty() && found.Size() < Most && name.find(wanted) != name.npos)
			found.Add(DescribeNeighbour(call.state, user));
	}
	return Museums::Done(Json::Object().Set("searchResult", found));
}

Json TakeLike(Call &call) {
	int64_t owner = call.body["likeUserID"].Int64();
	// Nobody can like his own museum, or one that does not exist.
	if (owner == call.user || Museums::LayoutOf(call.state, owner).IsNull()) return Answer(Code::Faulty);
	// A second like on the same day is ignored, yet answered as done.
	call.state.store.Run("INSERT OR IGNORE INTO museum_likes VALUES (?, ?, ?)", {owner, call.user, call.state.Today()});
	return Answer(Code::Done);
}

// The handlers of packed routes read their request from call.data, while TakeLike reads call.body.
const Added neighbourhood({
    .tables = LikeTables,
    .routes = {{"/match/getMuseumOtherUserData_2", TellMuseum, Packed},
               {"/match/getRecommendMuseumData", Recommend},
               {"/match/searchMuseumPlayer", Search, Packed},
               {"/match/museumLike", TakeLike}},
});

} // namespace

} // namespace Service
