#pragma once

#include "game/save/Saved.h"

/// A pack that the main screen offers for some days. They are counted by the calendar, the first one included, and
/// stand still while another pack takes its place.
struct NewRecommendPack {
	enum State : int { None, Shown, Waits, SwitchedOff, Expired, Finished, Paused };
	enum Purchase : int { NotBought, Bought, NotNeeded };

	int ID = 0; ///< row of sales_package_def
	State state = None;
	int64_t startTime = 0; ///< real second
	int64_t passDays = 0;  ///< used before the last pause
	int durationDays = 0;
	Purchase purchaseState = NotBought;

	int priority = 0; ///< lower ones come first; those with 0 take the place of others

	SAVED(ID, state, startTime, passDays, durationDays, purchaseState)

	void StartRecommend();
	void PauseRecommend();
	int64_t GetTimeRemaining_Seconds() const;
	/// "HH:MM:SS", or nothing when it is over.
	std::string GetTimeRemainingString() const;
	bool IsExpire() const { return GetTimeRemaining_Seconds() < 1; }
};
