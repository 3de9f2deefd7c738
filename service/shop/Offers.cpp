// The offers of the login: one for some hours, one for some days, one for the day. Each goes through its list in
// content/service/offers.json by the clock. A service with a seed, as in tests and plays, makes none unless it is told.

#include "engine/base/Texts.h"
#include "service/Feature.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *OfferTables =
    "CREATE TABLE IF NOT EXISTS first_logins (account INTEGER PRIMARY KEY, time INTEGER NOT NULL)";

constexpr const char *AreOn = "offers";

/// An offer's turn is `period` long; it is on sale for `lasts` of that.
struct Kind {
	const char *name;
	int64_t period, lasts;
	bool sellsOnce; ///< each pack in a turn; else as often as the pack itself allows

	int64_t Turn(const State &state) const { return (state.Now() + Zone) / period; }
	int64_t Start(const State &state) const { return Turn(state) * period - Zone; }
	std::string KeptAs() const { return Format("offer {0}", name); }
};
constexpr Kind Timed{"timed", 8 * Hour, 6 * Hour, true}, Fixed{"fixed", 3 * Day, 3 * Day, true},
    AtLogin{"login", Day, Day, false};

/// Pairs of shop type and id; null when there is no offer.
Json GoodsOf(State &state, const Kind &kind) {
	if (Json told = state.Kept(kind.KeptAs()); !told.IsNull()) return told;
	if (!state.Kept(AreOn).Bool(!state.IsSeeded())) return {};
	Json turns = State::Content("offers")[kind.name];
	return turns.Size() == 0 ? Json() : turns[size_t(kind.Turn(state)) % turns.Size()];
}

/// One that cannot be bought once more, as it was paid with money during this turn, has the state 1.
Json PacksOf(Call &call, const Kind &kind) {
	Json goods = GoodsOf(call.state, kind), packs;
	for (const Json &pair : goods.Elements()) {
		Json order = call.state.store.Row(
		    "SELECT 1 FROM orders WHERE user = ? AND product = ? AND paid >= ?",
		    {call.user, Format("Keldmoor_{0}_{1}_Game", pair[0].Int(), pair[1].Int()), kind.Start(call.state)});
		packs.Add(Json::Object()
		              .Set("type", pair[0])
		              .Set("id", pair[1])
		              .Set("state", int(kind.sellsOnce && !order.IsNull()))
		              .Set("limitType", 0)
		              .Set("limitCount", 1));
	}
	return packs;
}

Json TimedOffer(Call &call) {
	Json packs = PacksOf(call, Timed);
	if (packs.IsNull()) return {};
	int64_t end = Timed.Start(call.state) + Timed.lasts;
	bool isOver = call.state.Now() >= end ||
	              std::ranges::all_of(packs.Elements(), [](const Json &pack) { return pack["state"].Int() != 0; });
	return Json::Object()
	    .Set("recommendPack", packs)
	    .Set("recommendEndTime", AsText(end))
	    .Set("state", isOver ? "1" : "0")
	    .Set("cd", AsText(Timed.period - Timed.lasts))
	    .Set("positionID", "1");
}

Json FixedOffer(Call &call) {
	Json packs = PacksOf(call, Fixed);
	if (packs.IsNull()) return {};
	return Json::Object()
	    .Set("startTime", AsText(Fixed.Start(call.state)))
	    .Set("intervalTime", AsText(Fixed.period))
	    .Set("recommendPack", packs)
	    .Set("positionID", "3");
}

/// A newcomer is left in peace on his first day.
Json LoginOffer(Call &call) {
	State &state = call.state;
	state.store.Run("INSERT OR IGNORE INTO first_logins VALUES (?, ?)", {call.account, state.Now()});
	int64_t first = state.store.Value("SELECT time FROM first_logins WHERE account = ?", {call.account}).Int64();
	if (first >= AtLogin.Start(state) && state.Kept(AtLogin.KeptAs()).IsNull()) return {};
	Json packs = PacksOf(call, AtLogin);
	return packs.IsNull() ? Json() : Json::Object().Set("recommendPack", packs).Set("positionID", "2");
}

void AddToLogin(Call &call, Json &data) {
	for (auto [member, make] :
	     {std::pair{"recommend", &TimedOffer}, {"fixedRecommend", &FixedOffer}, {"loginRecommend", &LoginOffer}})
		if (Json offer = make(call); !offer.IsNull()) data.Set(member, offer);
}

Json TellTimed(Call &call) {
	Json offer = TimedOffer(call);
	return offer.IsNull() ? Answer(Code::Soft) : offer.Set("code", Code::Done);
}

Json TellFixed(Call &call) {
	Json offer = FixedOffer(call);
	return offer.IsNull() ? Answer(Code::Soft) : Answer(Code::Done).Set("data", offer);
}

Problem Switch(State &state, Words words) {
	std::string word = words.Next();
	if (word != "on" && word != "off") return "offers on|off";
	state.Keep(AreOn, word == "on");
	return {};
}

/// "offer login 13:16,8:2"; without goods the clock decides again.
Problem SetOffer(State &state, Words words) {
	constexpr const char *Usage = "offer timed|fixed|login TYPE:ID,…";
	std::string name = words.Next(), list = words.Next();
	Json goods;
	for (const std::string &one : list.empty() ? std::vector<std::string>() : Split(list, ",")) {
		auto parts = Split(one, ":");
		if (parts.size() != 2) return Usage;
		goods.Add(Json::Array().Add(ToInt(parts[0])).Add(ToInt(parts[1])));
	}
	for (const Kind &kind : {Timed, Fixed, AtLogin})
		if (name == kind.name) return state.Keep(kind.KeptAs(), goods), Problem();
	return Usage;
}

const Added offers({
    .tables = OfferTables,
    .setBack = {"UPDATE first_logins SET time = ?1 WHERE time > ?1"},
    .routes = {{"/recommend/getNewRecommend", TellTimed}, {"/recommend/getFixedRecommend", TellFixed}},
    .commands = {{"offers", Switch}, {"offer", SetOffer}},
    .login = AddToLogin,
});

} // namespace

} // namespace Service
