/*
 * Reckons a pack's time in whole calendar days, from the second it was started.
 */
#include "game/shop/offers/NewRecommendPack.h"

#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"

#include <algorithm>

static constexpr int64_t Day = 86400;

void NewRecommendPack::StartRecommend() {
	// Only a start that follows a pause keeps the days already used.
	if (state != Paused) passDays = 0;
	state = Shown;
	startTime = int64_t(TimeFormat::GetNowSecondsTime());
}

void NewRecommendPack::PauseRecommend() {
	if (state != Shown) return;
	int64_t used = TimeFormat::GetNowDay() - startTime / Day;
	if (purchaseState != NotBought)
		state = Finished;
	else if (used >= durationDays)
		state = Expired;
	else {
		state = Paused;
		passDays = used;
	}
}

int64_t NewRecommendPack::GetTimeRemaining_Seconds() const {
	// A pack of 3 days with passDays 1, started on day 100, ends with the last second of day 101.
	int64_t end = (startTime / Day + durationDays - passDays) * Day - 1;
	return std::max<int64_t>(0, int64_t(double(end) - TimeFormat::GetNowSecondsTime()));
}

std::string NewRecommendPack::GetTimeRemainingString() const {
	return IsExpire() ? "" : Countdown(GetTimeRemaining_Seconds());
}
