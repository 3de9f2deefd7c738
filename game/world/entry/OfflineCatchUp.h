#pragma once

#include <cstdint>

/// The world does not wait for a player who is away. When he enters the game again, herds, resource maps and the work
/// desk are as much further as if a world day had passed for each hour or so; the world's clock itself stands where it
/// stood.
class OfflineCatchUp {
public:
	/// World seconds for each minute away.
	static constexpr int64_t WorldSecondsPerMinute = 1440;

	struct Away {
		int64_t since = 0;              ///< when the game was left, in game seconds
		int minute = 0, realMinute = 0; ///< what counts, and what it really was
	};
	/// Once for each entry. Nothing comes of less than 20 minutes (minute 0).
	static Away CatchUp();
};
