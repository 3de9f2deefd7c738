// Earlier versions kept receipts in tables of their features. They become receipts like all others, for the new
// version's first login may cancel what a killed game never saved.

#include "service/Feature.h"

namespace Service {

namespace {

constexpr const char *OldReceipts = R"(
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
	DROP TABLE boss_fights;

	CREATE TABLE IF NOT EXISTS museum_claims (user, id, diamonds, token);
	INSERT OR IGNORE INTO museum_rewards SELECT user, id FROM museum_claims;
	INSERT OR IGNORE INTO answered SELECT user, token, 'museum reward ' || id, diamonds, json_object('id', id)
		FROM museum_claims WHERE token <> '';
	DROP TABLE museum_claims;

	CREATE TABLE IF NOT EXISTS island_fights (user, island, type, token, monsters);
	INSERT OR IGNORE INTO island_battles SELECT user, island, type, monsters FROM island_fights;
	INSERT OR IGNORE INTO answered SELECT user, token, 'islands', '{"code":10000}', json_object('tryOf', day)
		FROM island_fights JOIN island_players USING (user) WHERE token <> '';
	DROP TABLE island_fights;

	CREATE TABLE IF NOT EXISTS island_news (user, kind, entry, token);
	INSERT INTO island_dues SELECT user, kind, entry FROM island_news WHERE token IS NULL ORDER BY rowid;
	INSERT OR IGNORE INTO answered SELECT user, token, 'island news', brought, brought FROM (
		SELECT user, token, json_group_array(json_object('kind', kind, 'entry', entry)) AS brought
		FROM island_news WHERE token <> '' GROUP BY user, token);
	DROP TABLE island_news;

	CREATE TABLE IF NOT EXISTS mail (id, user, date, text, items, receipt);
	INSERT OR IGNORE INTO letters SELECT id, user, date, text, items, receipt IS NOT NULL FROM mail;
	INSERT OR IGNORE INTO answered SELECT user, receipt, 'letter ' || id, '{"code":10000}', json_object('id', id)
		FROM mail WHERE receipt IS NOT NULL;
	DROP TABLE mail;

	CREATE TABLE IF NOT EXISTS wheel_rewards (user, stage, week, token);
	INSERT OR IGNORE INTO paid_stages SELECT user, stage, week FROM wheel_rewards;
	INSERT OR IGNORE INTO answered SELECT user, token, 'wheel battle', paid, paid FROM (
		SELECT user, token, json_group_array(json_object('stage', stage, 'week', week)) AS paid
		FROM wheel_rewards GROUP BY user, token);
	DROP TABLE wheel_rewards;

	CREATE TABLE IF NOT EXISTS reported_scores (user, token, list, period, score);
	INSERT OR IGNORE INTO answered SELECT user, token, 'score ' || list, added, added FROM (
		SELECT user, token, list, json_group_array(json_object('list', list, 'period', period, 'score', score)) AS added
		FROM reported_scores GROUP BY user, token, list);
	DROP TABLE reported_scores;

	CREATE TABLE IF NOT EXISTS paid_levels (list, period, user, level);
	INSERT OR IGNORE INTO paid_matches SELECT list, period, user, coalesce(level, 0)
		FROM match_scores LEFT JOIN paid_levels USING (list, period, user) WHERE receipt IS NOT NULL;
	INSERT OR IGNORE INTO answered SELECT user, receipt, 'rank reward ' || list || ' ' || period, '{}',
		json_object('list', list, 'period', period) FROM match_scores WHERE receipt IS NOT NULL;
	UPDATE match_scores SET receipt = NULL WHERE receipt IS NOT NULL;
	DROP TABLE paid_levels)";

const Added oldReceipts({.takesOver = OldReceipts});

} // namespace

} // namespace Service
