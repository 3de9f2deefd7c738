#pragma once

#include <tuple>

struct Pet;

/// What the player would lose with a pet. Whatever uses pets up or lets them go asks here.
class PetWorth {
public:
	/// Whether it can be used up or let go at all: it is neither locked nor on duty.
	static bool MayGo(const Pet &pet);
	/// Whether anything has been put into it, or it stands in a line-up. The player is asked before such a one goes.
	/// The awakenings that a material must have do not count.
	static bool IsRaised(const Pet &pet, int askedAwakenLv = 0);
	/// Whether it would lose a place by going into the warehouse. An island keeps its guard.
	static bool StandsInLineUps(const Pet &pet);
	/// Sorts those that would be missed least to the front.
	static std::tuple<bool, size_t, int, int, int, float, size_t> Rank(const Pet &pet);
};
