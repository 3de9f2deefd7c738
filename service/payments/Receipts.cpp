#include "service/payments/Receipts.h"

namespace Service {

namespace {

/// Earlier versions had a table for each feature.
constexpr const char *ReceiptTables = R"(
	CREATE TABLE IF NOT EXISTS answered (
		user INTEGER NOT NULL, token TEXT NOT NULL, what TEXT NOT NULL, answer TEXT NOT NULL, done TEXT NOT NULL,
		PRIMARY KEY (user, token, what));

	CREATE TABLE IF NOT EXISTS receipts (user, what, token);
	INSERT OR IGNORE INTO answered SELECT user, token, what, '{"code":10000}', json_object(
		'goods', CAST(substr(what, length('festival gift ') + 1) AS INTEGER),
		'list', CAST(substr(what, length('try ') + 1) AS INTEGER),
		'code', substr(what, length('code ') + 1)) FROM receipts;
	DROP TABLE receipts;

	CREATE TABLE IF NOT EXISTS store_receipts (user, token, tokens, period, multiple, diamonds);
	INSERT OR IGNORE INTO answered SELECT user, token, 'chest store', json_object('multiple', multiple, 'adddiamonds',
		diamonds), json_object('tokens', tokens, 'period', period) FROM store_receipts;
	DROP TABLE store_receipts;

	CREATE TABLE IF NOT EXISTS museum_receipts (user, token, id, lv, levels, minutes);
	INSERT OR IGNORE INTO answered SELECT user, token, 'museum machine ' || id, json_object('ID', id, 'lv', lv,
		'outputTime', -minutes), json_object('id', id, 'levels', levels, 'minutes', minutes) FROM museum_receipts;
	DROP TABLE museum_receipts;

	CREATE TABLE IF NOT EXISTS museum_answers (user, token, answer, undo);
	INSERT OR IGNORE INTO answered SELECT user, token, 'museum raid', answer, undo FROM museum_answers;
	DROP TABLE museum_answers;

	CREATE TABLE IF NOT EXISTS island_receipts (user, token, answer, undo);
	INSERT OR IGNORE INTO answered SELECT user, token, 'islands', answer, undo FROM island_receipts;
	DROP TABLE island_receipts;

	CREATE TABLE IF NOT EXISTS arena_results (user, token, opponent, period, added);
	INSERT OR IGNORE INTO answered SELECT user, token, 'arena', '{"code":10000}', json_object('opponent', opponent,
		'period', period, 'added', added) FROM arena_results;
	DROP TABLE arena_results;

	CREATE TABLE IF NOT EXISTS boss_fights (user, token, period, score);
	INSERT OR IGNORE INTO answered SELECT user, token, 'world boss', '{"code":10000}', json_object('period', period,
		'score', score) FROM boss_fights;
	DROP TABLE boss_fights)";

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
