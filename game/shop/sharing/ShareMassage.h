#pragma once

#include "game/save/Records.h"
#include "game/shop/adverts/AdvertisementType.h"

/// What the player has shared, and got for it. Days are real days.
struct ShareMassage {
	int WeekShowDay = 0;   ///< day of the last reward
	int WeekShowTimes = 0; ///< rewards in the week of that day
	bool IsCanPopupUI = true;
	Counts ShareTimeDic;  ///< by row of game_share: -1 offered, else the day on which the reward was taken
	Counts ShareEventDic; ///< uses gained today, by row of aid_continue_def

	int ShareID = 0; ///< the share in progress
	AdvertisementType type = AdvertisementType::无;
	int ParaID = 0;

	SAVED(WeekShowDay, WeekShowTimes, IsCanPopupUI, ShareTimeDic, ShareEventDic)
	void Loaded();
};
