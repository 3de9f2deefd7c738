#include "service/payments/Ledger.h"

#include "service/payments/Diamonds.h"
#include "service/payments/PiggyBank.h"
#include "service/payments/Receipts.h"

#include <algorithm>
#include <functional>

namespace Service {

namespace {

/// `ledger` is what held the diamonds before there were coins.
constexpr const char *LedgerTables = R"(
	CREATE TABLE IF NOT EXISTS bookings (
		user INTEGER NOT NULL, item INTEGER NOT NULL, time INTEGER NOT NULL, amount INTEGER NOT NULL,
		reason TEXT NOT NULL, token TEXT);
	CREATE INDEX IF NOT EXISTS bookings_by_user ON bookings (user, item);
	CREATE TABLE IF NOT EXISTS ledger (user, time, amount, reason, token);
	INSERT INTO bookings SELECT user, 200, time, amount, reason, token FROM ledger;
	DROP TABLE ledger)";

/// Since when the same token means the same request. There are only nine million of them, so in the course of years one
/// comes again by chance.
int64_t Recently(const State &state) { return state.Now() - Day; }

/// What was left unsettled is taken back at the next login, for which it waits that long: players come back after many
/// months. Another request of years ago with the same token keeps what it has brought.
int64_t Unsettled(const State &state) { return state.Now() - 2 * 365 * Day; }

void Book(State &state, int64_t user, int item, int64_t amount, std::string_view reason, const std::string &token) {
	state.store.Run("INSERT INTO bookings VALUES (?, ?, ?, ?, ?, nullif(?, ''))",
	                {user, item, state.Now(), amount, reason, token});
}

/// Each by itself. What was paid out and has been spent since cannot be taken back yet: that one waits. So those that
/// only give back come first.
Json CancelUnsettled(Call &call) {
	Store &store = call.state.store;
	Json answer = Answer(Code::Done), undone = Json::Array();
	std::vector<std::string> tokens;
	for (const Json &token : call.body["tokens"].Elements())
		if (!token.AsText().empty()) tokens.push_back(token.AsText());
	int64_t since = Unsettled(call.state);
	auto hasPaidOut = [&](const std::string &token) {
		return !store
		            .Row("SELECT 1 FROM bookings WHERE user = ? AND token = ? AND amount > 0 AND time > ?",
		                 {call.user, token, since})
		            .IsNull();
	};
	std::ranges::stable_partition(tokens, std::not_fn(hasPaidOut));
	for (const std::string &token : tokens) {
		if (!store
		         .Row("SELECT 1 FROM bookings WHERE user = ? GROUP BY item HAVING sum(amount) < "
		              "sum(iif(token = ? AND time > ?, amount, 0))",
		              {call.user, token, since})
		         .IsNull())
			continue;
		store.Run("DELETE FROM bookings WHERE user = ? AND token = ? AND time > ?", {call.user, token, since});
		Receipts::Undo(call, token, answer);
		undone.Add(token);
	}
	PiggyBank::Tell(call, answer);
	return answer.Set("tokens", undone).Set("diamonds", Diamonds::Balance(call.state, call.user));
}

const Added ledger({.tables = LedgerTables, .routes = {{"/pay/cancelUnsettled", CancelUnsettled}}});

} // namespace

int Ledger::Balance(State &state, int64_t user, int item) {
	return state.store.Value("SELECT sum(amount) FROM bookings WHERE user = ? AND item = ?", {user, item}).Int();
}

void Ledger::Credit(State &state, int64_t user, int item, int64_t amount, std::string_view reason,
                    const std::string &token) {
	amount = std::min<int64_t>(amount, INT32_MAX - Balance(state, user, item));
	if (amount > 0) Book(state, user, item, amount, reason, token);
}

bool Ledger::Spend(State &state, int64_t user, int item, int amount, std::string_view reason,
                   const std::string &token) {
	if (amount < 0) return false;
	if (!state.store
	         .Row("SELECT 1 FROM bookings WHERE user = ? AND item = ? AND token = ? AND amount = ? AND time > ?",
	              {user, item, token, -amount, Recently(state)})
	         .IsNull())
		return true;
	if (amount > Balance(state, user, item)) return false;
	Book(state, user, item, -amount, reason, token);
	return true;
}

void Ledger::SetBalance(State &state, int64_t user, int item, int balance) {
	Book(state, user, item, balance - Balance(state, user, item), "set", {});
}

int64_t Ledger::BookedWith(Call &call, int item, const std::string &token) {
	return call.state.store
	    .Value("SELECT sum(amount) FROM bookings WHERE user = ? AND item = ? AND token = ? AND time > ?",
	           {call.user, item, token, Recently(call.state)})
	    .Int64();
}

} // namespace Service
