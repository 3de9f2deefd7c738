#pragma once

/// The shops and tasks of the holidays.
class FestivalModule {
public:
	/// Takes over how often the account has bought what can be bought only once.
	static void UpdateBuyProductNum() {}
	/// Exchanges with a daily limit can be made again.
	static void ClearTodayShop() {}

	/// The present festival's activity of a kind (1 challenge, 2 tasks, 3 wheel), a row of that kind's table; 0 for none.
	static int GetHolidyActShopID(int ShopType) { return 0; }
	/// Whether there is something to take or to do: in a shop (0 for all of the present festival), or in an activity.
	static bool IsHaveFreeShop(int ShopID) { return false; }
	static bool IsHaveExShop(int ShopID) { return false; }
	static bool IsHaveFinishTask() { return false; }
	static bool IsHaveTaskReward(int TaskID) { return false; }
	static bool IsHaveWheelDiscDraw(int WheelDiscID) { return false; }
	static bool IsHaveFightUnit(int challengeID) { return false; }
	static bool IsHaveFightReward(int challengeID) { return false; }
};
