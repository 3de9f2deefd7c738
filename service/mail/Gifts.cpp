// Gift codes, from content/service/gift_codes.json, and compensations.

#include "engine/base/Texts.h"
#include "service/payments/Diamonds.h"
#include "service/payments/Receipts.h"

namespace Service {

namespace {

// The primary key is what limits a code to one use for each account; Redeem relies on its insert
// being ignored the second time.
constexpr const char *GiftTables = R"(
	CREATE TABLE IF NOT EXISTS used_codes (account INTEGER NOT NULL, code TEXT NOT NULL, PRIMARY KEY (account, code)))";

constexpr int NoSuchCode = 11001, UsedBefore = 11005;
constexpr const char *KeptCompensations = "compensations", *LastID = "last compensation";
constexpr const char *OfCode = "code"; ///< its receipt

int DiamondsIn(const Json &items) {
	int diamonds = 0;
	for (const Json &item : items.Elements())
		if (item["type"].Int() == Diamonds::ItemType) diamonds += item["count"].Int();
	return diamonds;
}

Json Redeem(Call &call) {
	std::string code = call.body["cdk"].AsText(), what = Format("{0} {1}", OfCode, code);
	Json items = State::Content("gift_codes")[code];
	if (!items.IsArray()) return Answer(NoSuchCode);
	// A repeated request skips the booking and gets the same answer, rather than being told that
	// the code was used before.
	if (!Receipts::Earlier(call, what)) {
		if (!call.state.store.Run("INSERT OR IGNORE INTO used_codes VALUES (?, ?)", {call.account, code}))
			return Answer(UsedBefore);
		// Only diamonds are booked here. Items of other types just go out in "props".
		Diamonds::Credit(call.state, call.user, DiamondsIn(items), "gift code", call.Token());
		Receipts::Keep(call, what, Answer(Code::Done), Json::Object().Set("code", code));
	}
	return Answer(Code::Done).Set("props", items);
}

// Needs the code that Redeem put into the receipt. Once the row is gone, the account can use the
// code again.
void FreeCode(Call &call, const Json &done, Json &) {
	call.state.store.Run("DELETE FROM used_codes WHERE account = ? AND code = ?", {call.account, done["code"]});
}

Json Numbered(State &state, Json compensation) {
	constexpr int DaysToCome = 15;
	int id = state.Kept(LastID).Int() + 1;
	// Kept at once, so no number is given out twice, even after its compensation has expired.
	state.Keep(LastID, id);
	return compensation.Set("id", id).Set("until", state.Now() + DaysToCome * Day);
}

/// Those of an earlier version have no number yet.
Json Compensations(State &state) {
	// Drops those that have expired, but stores nothing except the counter. Callers have to keep
	// the list, or those without a number would get a new one each time.
	Json kept = state.Kept(KeptCompensations), current = Json::Array();
	for (const Json &one : kept.Elements())
		if (Json numbered = one.Has("id") ? one : Numbered(state, one); numbered["until"].Int64() > state.Now())
			current.Add(numbered);
	return current;
}

/// With every login for some days: the game knows by its number which it had.
void SendCompensations(Call &call, Json &data) {
	Json current = Compensations(call.state);
	if (current.Size()) data.Set("reissue", current);
	call.state.Keep(KeptCompensations, current);
}

/// "compensation 100:11:2,1:10002:5 Some text"
Problem Compensate(State &state, Words words) {
	Json items = Json::Array();
	for (const std::string &item : Split(words.Next(), ",")) {
		auto parts = Split(item, ":");
		// Any bad item rejects the whole command, before a number is used up or anything is kept.
		if (parts.size() != 3) return "compensation TYPE:ID:COUNT,… TEXT";
		if (ToInt(parts[0]) == Diamonds::ItemType) return "diamonds come by mail";
		items.Add(Json::Object().Set("type", ToInt(parts[0])).Set("id", ToInt(parts[1])).Set("num", ToInt(parts[2])));
	}
	Json compensation = Numbered(state, Json::Object().Set("info", words.Rest()).Set("itemsJson", items));
	// Adds to those still running, so several can be open at once.
	state.Keep(KeptCompensations, Compensations(state).Add(compensation));
	return {};
}

const Added gifts({
    .tables = GiftTables,
    .routes = {{"/exchange/CDKExchange", Redeem}},
    .undo = {{OfCode, FreeCode}},
    .commands = {{"compensation", Compensate}},
    .login = SendCompensations,
});

} // namespace

} // namespace Service
