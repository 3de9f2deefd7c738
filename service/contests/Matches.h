#pragma once

#include "service/Feature.h"

/// The rank lists, and the scores in them. A score belongs to a match: a list in one of its periods. So nothing is ever
/// settled. When a period is over, its match stays as it is, and the next one begins without a score.
namespace Service {

struct Match {
	int list = 0, period = 0; ///< the game calls the period "matchID"
};

/// What a list says of itself.
struct RankList {
	enum Span { Week, Month, Ever };

	int id = 0;
	/// The scores between which the rivals end a period. An ordinary player's week belongs in the middle. The museums'
	/// collections have a score of their own.
	int worst = 0, best = 0;
	Span span = Week;
	int coin = 0; ///< the item that it is paid in, which the Ledger holds
};

/// One who has a score in a match.
struct Standing {
	int64_t user;
	int score;
};

namespace Matches {

enum List {
	WorldBoss = 101,
	Arena = 102,
	WheelBattle = 104,
	Islands = 105,
	Days = 201,
	Hunting = 202,
	Crafting = 203,
	LostLand = 204,
	Defence = 205,
	Artifacts = 300,
	Crypt = 301,
	Digging = 302,
	Museum = 305,
	MuseumOfMonth = 307,
	RaidsOfWeek = 308,
	RaidsOfMonth = 309,
	Tournament = 100000
};

/// The world boss sleeps from Sunday at ten until Monday at four. These count from Monday on.
constexpr int64_t BossWakes = 4 * Hour, BossSleeps = 7 * Day - 2 * Hour;
int64_t SinceMonday(const State &state);

/// A list that says nothing of itself has neither rivals nor coins.
RankList Find(int list);
/// The match that runs. Lists begin anew on Monday, with the month, or never.
Match Running(const State &state, int list);

int Score(State &state, int64_t user, Match match);
/// Whether it is one of the museum's lists: those with a museum stand there.
constexpr bool IsOfMuseum(int list) { return list >= Museum && list <= RaidsOfMonth; }
/// Whether the game may report scores. Raid points are the service's.
constexpr bool IsReported(int list) { return list != RaidsOfWeek && list != RaidsOfMonth; }

/// Whether the list adds up what is reported. Of the others the best remains.
bool AddsUp(int list);
/// What the player has done counts in the match that runs.
void Note(State &state, int64_t user, int list, int64_t score);
/// For a mode that reckons the score itself. A rival can have one, too; it then stands in place of his usual one.
void SetScore(State &state, int64_t user, Match match, int64_t score);

/// All of the user's area who have a score, the best first.
std::vector<Standing> Standings(State &state, int64_t user, Match match);
/// From 1 on; 0 for one who is not among them.
int PlaceOf(int64_t user, const std::vector<Standing> &standings);
/// In that match and all before it; 0 when he has a score in none.
int BestPlace(State &state, int64_t user, Match last);

} // namespace Matches

} // namespace Service
