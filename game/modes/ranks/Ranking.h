#pragma once

#include "engine/base/Json.h"

#include <vector>

struct LoadRankInfo;

/// One line of a ranking, as a screen shows it.
struct RankRow {
	int place = 0;
	std::string name, score;
	bool isOwn = false;
	Json entry; ///< the game service's; null where only the game knows how far the player has come
};

/// What is to be read in a rank list.
namespace Ranking {

/// This period's, with the player where his score belongs by now: the game may know more than the list.
std::vector<RankRow> Now(LoadRankInfo &list);
/// The last period's, as it ended.
std::vector<RankRow> Last(const LoadRankInfo &list);

/// The player's own place, or that he has none; "–" before the service has told the list.
std::string MyPlace(const LoadRankInfo &list);
std::string MyLastPlace(const LoadRankInfo &list);

/// Whether the service has told the list in this run.
bool IsKnown(const LoadRankInfo &list);
/// Whether its names are in another language than the player has chosen since.
bool IsForeign(const LoadRankInfo &list);
/// Whether a list was loaded so few seconds ago that it need not be loaded again: it knows the player's own score, too.
bool IsFresh(const LoadRankInfo &list, double seconds);

/// Whether the player has done more than the service was told, which else hears of it once a world day.
bool HasUntold(int list);

/// The present game's record of a list.
LoadRankInfo &Of(int list);

} // namespace Ranking
