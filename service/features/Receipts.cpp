/*
 * Keeps, for each user and each thing given, the token of the request that got it last, so that a
 * repetition can be told from a new request and a cancelled one can take its receipt back.
 */
#include "service/features/Receipts.h"

namespace Service {

static const Added receipts({.tables = R"(
	CREATE TABLE IF NOT EXISTS receipts (
		user INTEGER NOT NULL, what TEXT NOT NULL, token TEXT NOT NULL, PRIMARY KEY (user, what)))"});

void Receipts::Keep(Call &call, std::string_view what) {
	call.state.store.Run("INSERT OR REPLACE INTO receipts VALUES (?, ?, ?)", {call.user, what, call.Token()});
}

bool Receipts::IsRepeated(Call &call, std::string_view what) {
	Json kept = call.state.store.Value("SELECT token FROM receipts WHERE user = ? AND what = ?", {call.user, what});
	// A request without a token is never taken for a repetition, even if an empty token was kept.
	return !call.Token().empty() && kept.AsText() == call.Token();
}

std::optional<std::string> Receipts::Cancel(Call &call, const std::string &token, std::string_view beginning) {
	Store &store = call.state.store;
	Json what = store.Value("SELECT what FROM receipts WHERE user = ? AND token = ?", {call.user, token});
	if (token.empty() || !what.AsText().starts_with(beginning)) return {};
	store.Run("DELETE FROM receipts WHERE user = ? AND what = ?", {call.user, what});
	return what.AsText();
}

} // namespace Service
