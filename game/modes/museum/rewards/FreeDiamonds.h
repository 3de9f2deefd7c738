#pragma once

#include <functional>
#include <vector>

namespace Museum {

/// Diamonds that the game service gives once for an account. Rewards name them as items of this type.
class FreeDiamonds {
public:
	static constexpr int ItemType = 2000;

	/// Asks for those of one row of free_diamonds. `then` gets how many came; none when they were taken before.
	static void Claim(int id, int score, std::function<void(int diamonds)> then);
	/// For several rows in one go.
	static void Claim(const std::vector<int> &ids, int score, std::function<void(int diamonds)> then);
};

}
