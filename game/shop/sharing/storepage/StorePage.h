#pragma once

/// A visit to the game's page in its store, which is paid once a week.
class StorePage {
public:
	static constexpr int Gold = 400;

	static bool IsRewardDue();
	static void Visit();
	/// False when this week's was taken.
	static bool TakeReward();
};
