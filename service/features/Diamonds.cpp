#include "service/features/Diamonds.h"

#include "engine/base/Texts.h"
#include "service/features/Players.h"

#include <algorithm>

namespace Service {

namespace {

constexpr const char *Tables = R"(
	CREATE TABLE IF NOT EXISTS ledger (
		user INTEGER NOT NULL, time INTEGER NOT NULL, amount INTEGER NOT NULL, reason TEXT NOT NULL, token TEXT,
		UNIQUE (user, token, amount)))";

void Book(State &state, int64_t user, int64_t amount, std::string_view reason, const std::string &token = {}) {
	state.store.Run("INSERT INTO ledger VALUES (?, ?, ?, ?, nullif(?, ''))",
	                {user, state.Now(), amount, reason, token});
}

int64_t BookedWith(Call &call, const std::string &token) {
	return call.state.store.Value("SELECT sum(amount) FROM ledger WHERE user = ? AND token = ?", {call.user, token})
	    .Int64();
}

Json ConsumeGoods(Call &call) {
	int amount = call.data["num"].Int(-1);
	if (amount < 0 || call.Token().empty() || call.body["productID"].Text() != "diamonds") return Answer(Code::Faulty);
	if (!Diamonds::Spend(call.state, call.user, amount, call.data["desc"].AsText(), call.Token()))
		return Answer(Diamonds::TooFew);
	return Answer(Code::Done).Set("data", Json::Object().Set("numConsumed", amount));
}

/// All of them or none: diamonds that were paid out and have been spent since cannot be taken back yet.
Json CancelUnsettled(Call &call) {
	int64_t booked = 0;
	for (const Json &token : call.body["tokens"].Elements()) booked += BookedWith(call, token.AsText());
	if (booked > Diamonds::Balance(call.state, call.user)) return Answer(Diamonds::TooFew);
	Json answer = Answer(Code::Done);
	for (const Json &token : call.body["tokens"].Elements()) {
		call.state.store.Run("DELETE FROM ledger WHERE user = ? AND token = ?", {call.user, token.AsText()});
		for (const Feature *feature : Feature::All())
			if (feature->cancelled) feature->cancelled(call, token.AsText(), answer);
	}
	return answer.Set("diamonds", Diamonds::Balance(call.state, call.user));
}

/// What a device says that it has came from this service in the first place, so it adds nothing.
Json AcknowledgeReport(Call &) { return Answer(Code::Done); }

/// "diamonds 500"
Problem SetBalance(State &state, Words words) {
	auto wanted = ReadInt(words.Next());
	int64_t user = Players::Last(state);
	if (!wanted || *wanted < 0) return "how many diamonds?";
	if (!user) return Players::NobodyYet;
	Book(state, user, *wanted - Diamonds::Balance(state, user), "set");
	return {};
}

const Added diamonds({
    .tables = Tables,
    .routes = {{"/pay/consumeGoods", ConsumeGoods, SignedData},
               {"/pay/cancelUnsettled", CancelUnsettled},
               {"/pay/oldGoodsReport", AcknowledgeReport}},
    .commands = {{"diamonds", SetBalance}},
    .login = [](Call &call, Json &data) { data.Set("diamonds", Diamonds::Balance(call.state, call.user)); },
});

} // namespace

int Diamonds::Balance(State &state, int64_t user) {
	return state.store.Value("SELECT sum(amount) FROM ledger WHERE user = ?", {user}).Int();
}

void Diamonds::Credit(State &state, int64_t user, int64_t amount, std::string_view reason, const std::string &token) {
	amount = std::min<int64_t>(amount, INT32_MAX - Balance(state, user));
	if (amount > 0) Book(state, user, amount, reason, token);
}

bool Diamonds::HasGot(State &state, int64_t user, std::string_view reason) {
	return !state.store.Row("SELECT 1 FROM ledger WHERE user = ? AND reason = ? AND amount > 0", {user, reason})
	            .IsNull();
}

bool Diamonds::IsRepeated(Call &call) { return BookedWith(call, call.Token()) > 0; }

Json Diamonds::PayOut(Call &call, int amount, std::string_view reason) {
	bool isRepeated = IsRepeated(call);
	if (!isRepeated) Credit(call.state, call.user, amount, reason, call.Token());
	return Answer(Code::Done)
	    .Set("credited", isRepeated ? BookedWith(call, call.Token()) : int64_t(amount))
	    .Set("diamonds", Balance(call.state, call.user));
}

bool Diamonds::Spend(State &state, int64_t user, int amount, std::string_view reason, const std::string &token) {
	if (amount < 0) return false;
	if (!state.store.Row("SELECT 1 FROM ledger WHERE user = ? AND token = ? AND amount = ?", {user, token, -amount})
	         .IsNull())
		return true;
	if (amount > Balance(state, user)) return false;
	Book(state, user, -amount, reason, token);
	return true;
}

} // namespace Service
