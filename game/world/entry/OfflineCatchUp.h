#pragma once

#include "engine/base/Global.h"

#include <cstdint>

/// The world does not wait for a player who is away. When he enters the game again, or wakes a device that slept with
/// it open, herds, resource maps and the work desk are as much further as if a world day had passed for each hour or
/// so; the world's clock itself stands where it stood.
class OfflineCatchUp {
public:
	/// World seconds for each minute away.
	static constexpr int64_t WorldSecondsPerMinute = 1440;
	static constexpr int64_t Shortest = 20 * 60; ///< seconds of which anything comes

	struct Away {
		int64_t since = 0;              ///< when the game was left, in game seconds
		int minute = 0, realMinute = 0; ///< what counts, and what it really was
	};
	struct Sleep {
		int64_t since = 0, seconds = 0;
	};
	/// With the game open, and not caught up yet. A device can fall asleep again before the player has a look; and when
	/// he ends the game first, the next entry catches up.
	static Global<Sleep> slept;
	/// Once for each entry. Nothing comes of less than the shortest time (minute 0).
	static Away CatchUp();
	/// Of so many seconds.
	static Away CatchUp(int64_t since, int64_t seconds);
};
