/*
 * Gives the diamonds an interface of their own over the Ledger, where they are one item among
 * others. Balances are not stored here but come from the Ledger's bookings. Requests that pay or
 * spend hand on their token, by which the Ledger knows a repeated request, so a resend neither
 * pays nor charges twice.
 */
#include "service/payments/Diamonds.h"

#include "engine/base/Texts.h"
#include "service/payments/Ledger.h"
#include "service/payments/PiggyBank.h"
#include "service/players/Players.h"

namespace Service {

namespace {

Json ConsumeGoods(Call &call) {
	int amount = call.data["num"].Int(-1);
	// A missing amount reads as -1 and is refused instead of passing as a purchase for 0. Without
	// a token a repeated request could not be told from a new one.
	if (amount < 0 || call.Token().empty() || call.body["productID"].Text() != "diamonds") return Answer(Code::Faulty);
	if (!Diamonds::Spend(call.state, call.user, amount, call.data["desc"].AsText(), call.Token()))
		return Diamonds::Refuse(call);
	if (call.data["desc"].Text() == PiggyBank::Deposit) PiggyBank::Put(call, amount);
	return Answer(Code::Done).Set("data", Json::Object().Set("numConsumed", amount));
}

/// What a device says that it has came from this service in the first place, so it adds nothing.
Json AcknowledgeReport(Call &) { return Answer(Code::Done); }

/// "diamonds 500"
Problem SetBalance(State &state, Words words) {
	auto wanted = ReadInt(words.Next());
	int64_t user = Players::Last(state);
	if (!wanted || *wanted < 0) return "how many diamonds?";
	if (!user) return Players::NobodyYet;
	// The Ledger books the difference, so going from 300 to 500 adds a line of 200 and the earlier
	// lines stay.
	Ledger::SetBalance(state, user, Diamonds::Item, *wanted);
	return {};
}

const Added diamonds({
    .routes = {{"/pay/consumeGoods", ConsumeGoods, SignedData}, {"/pay/oldGoodsReport", AcknowledgeReport}},
    .commands = {{"diamonds", SetBalance}},
    .login = [](Call &call, Json &data) { data.Set("diamonds", Diamonds::Balance(call.state, call.user)); },
});

} // namespace

int Diamonds::Balance(State &state, int64_t user) { return Ledger::Balance(state, user, Item); }

void Diamonds::Credit(State &state, int64_t user, int64_t amount, std::string_view reason, const std::string &token) {
	Ledger::Credit(state, user, Item, amount, reason, token);
}

bool Diamonds::HasGot(State &state, int64_t user, std::string_view reason) {
	// Only lines above 0 count, so spending for the same reason does not. There is no limit of
	// time, unlike in IsRepeated.
	return !state.store
	            .Row("SELECT 1 FROM bookings WHERE user = ? AND item = ? AND reason = ? AND amount > 0",
	                 {user, Item, reason})
	            .IsNull();
}

// Sums what was booked with the token during the last day; a spend is negative and does not count
// as a payment.
bool Diamonds::IsRepeated(Call &call) { return Ledger::BookedWith(call, Item, call.Token()) > 0; }

Json Diamonds::PayOut(Call &call, int amount, std::string_view reason) {
	// Asked before crediting, because the new line would make this very request look repeated.
	bool isRepeated = IsRepeated(call);
	if (!isRepeated) Credit(call.state, call.user, amount, reason, call.Token());
	// A repeat is told what was booked the first time, even if `amount` has become another since.
	return Answer(Code::Done)
	    .Set("credited", isRepeated ? Ledger::BookedWith(call, Item, call.Token()) : int64_t(amount))
	    .Set("diamonds", Balance(call.state, call.user));
}

bool Diamonds::Spend(State &state, int64_t user, int amount, std::string_view reason, const std::string &token) {
	return Ledger::Spend(state, user, Item, amount, reason, token);
}

Json Diamonds::Refuse(Call &call, int code) { return Answer(code).Set("diamonds", Balance(call.state, call.user)); }

} // namespace Service
