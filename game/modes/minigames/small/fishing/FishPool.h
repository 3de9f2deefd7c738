#pragma once

#include "engine/base/OrderedMap.h"

#include <vector>

namespace FishSystem {

/// A kind of fish that a pool holds.
struct PoolFishData {
	int fishID = 0;
	int num = 0;         ///< so many can be caught before the pool has to rest
	int probability = 0; ///< its weight in a cast
};

/// A pool that is fished out after a while, and fills up again. Whoever lets a player fish counts the catches in
/// `fishRecord`.
class FishPool {
public:
	int id = 0;
	int CDTime = 0;   ///< minutes that it rests
	int capacity = 0; ///< catches before it does
	std::vector<PoolFishData> fishPool;
	OrderedMap<int, int> fishRecord; ///< catches of each kind

	int HookedFinshNum(int fishID) const;
	/// The kind that a cast hooks; -1 when there is none left.
	int HookFish() const;
	/// Whether it rests, which begins when somebody asks after the last catch.
	bool IsCD();
	/// Ends a rest that is over.
	void OnUpdate();
	void Reset();

private:
	double CDStartTime = 0; ///< 0 while it is open
};

} // namespace FishSystem
