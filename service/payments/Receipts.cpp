#include "service/payments/Receipts.h"

namespace Service {

namespace {

constexpr const char *ReceiptTables = R"(
	CREATE TABLE IF NOT EXISTS answered (
		user INTEGER NOT NULL, token TEXT NOT NULL, what TEXT NOT NULL, answer TEXT NOT NULL, done TEXT NOT NULL,
		PRIMARY KEY (user, token, what)))";

const Added receipts({.tables = ReceiptTables});

} // namespace

std::optional<Json> Receipts::Earlier(Call &call, std::string_view what) {
	if (call.Token().empty()) return {};
	return Json::Parse(call.state.store
	                       .Value("SELECT answer FROM answered WHERE user = ? AND token = ? AND what = ?",
	                              {call.user, call.Token(), what})
	                       .AsText());
}

Json Receipts::Keep(Call &call, std::string_view what, const Json &answer, const Json &done) {
	constexpr int Kept = 200; // of each thing; only the latest can still be asked for again, or taken back
	if (call.Token().empty()) return answer;
	Store &store = call.state.store;
	store.Run("INSERT OR REPLACE INTO answered VALUES (?, ?, ?, ?, ?)",
	          {call.user, call.Token(), what, answer.Write(), done.Write()});
	store.Run("DELETE FROM answered WHERE user = ? AND what = ? AND rowid NOT IN "
	          "(SELECT rowid FROM answered WHERE user = ? AND what = ? ORDER BY rowid DESC LIMIT ?)",
	          {call.user, what, call.user, what, Kept});
	return answer;
}

void Receipts::Undo(Call &call, const std::string &token, Json &answer) {
	for (const Json &receipt : call.state.store.Rows(
	         "DELETE FROM answered WHERE user = ? AND token = ? RETURNING what, done", {call.user, token}))
		for (const Feature *feature : Feature::All())
			for (const Service::Undo &undo : feature->undo)
				if (receipt["what"].Text().starts_with(undo.what))
					undo.run(call, Json::Parse(receipt["done"].AsText()).value_or(Json()), answer);
}

} // namespace Service
