#pragma once

/// The shops of the game that is being played.
class ShopModule {
public:
	/// Chooses the first offer for a limited time.
	static void InitShopInfo() {}
	/// Goods with a limit for a day or a week can be bought again once that is over.
	static void UpdateDayShop() {}
	static void UpdateWeekShop() {}
	static void ClearWeekShopNum() {}
};
