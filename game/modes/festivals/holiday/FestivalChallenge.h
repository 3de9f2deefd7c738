#pragma once

#include "game/items/PropInfo.h"

#include <string>

namespace CSV {
class holiday_challenge_def;
}

/// The festival's fights, up to five. Each opens by a condition of its own and is won once; then its reward waits.
/// Fights are counted from 0.
class FestivalChallenge {
public:
	enum State { Open, Beaten, Rewarded };
	static constexpr int Most = 5;

	/// A row of holiday_challenge_def; one that does not exist has no fights.
	explicit FestivalChallenge(int id);
	const CSV::holiday_challenge_def *Row() const { return row; }

	int Count() const;
	bool IsUnlocked(int index) const;
	std::string UnlockDesc(int index) const;
	int State(int index) const;
	int RewardID(int index) const; ///< a row of drop_def; 0 for none

	/// Takes the reward of a fight that was won. False when there is none to take.
	bool Claim(int index) const;
	/// Opens the preparation of a fight that is still to be won.
	void Fight(int index) const;
	/// The fight that was begun last is won.
	static void Won();

private:
	const CSV::holiday_challenge_def *row;
};
