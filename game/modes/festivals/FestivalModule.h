#pragma once

#include "game/app/NotYet.h"

/// The shops and tasks of the holidays.
class FestivalModule {
public:
	/// Takes over how often the account has bought what can be bought only once.
	static void UpdateBuyProductNum() { NotYet(); }
	/// Exchanges with a daily limit can be made again.
	static void ClearTodayShop() { NotYet(); }

	/// The present festival's activity of a kind (1 challenge, 2 tasks, 3 wheel), a row of that kind's table; 0 for
	/// none.
	static int GetHolidyActShopID(int ShopType) { return NotYet(0); }
	/// Whether there is something to take or to do: in a shop (0 for all of the present festival), or in an activity.
	static bool IsHaveFreeShop(int ShopID) { return NotYet(false); }
	static bool IsHaveExShop(int ShopID) { return NotYet(false); }
	static bool IsHaveFinishTask() { return NotYet(false); }
	static bool IsHaveTaskReward(int TaskID) { return NotYet(false); }
	static bool IsHaveWheelDiscDraw(int WheelDiscID) { return NotYet(false); }
	static bool IsHaveFightUnit(int challengeID) { return NotYet(false); }
	static bool IsHaveFightReward(int challengeID) { return NotYet(false); }
};
