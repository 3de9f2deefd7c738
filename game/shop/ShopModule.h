#pragma once

#include <string>

/// The shops of the game that is being played.
class ShopModule {
public:
	/// One thing about goods as text: 1 name, 3 price; "0" for goods that do not exist.
	static std::string GetShopInfo(int ShopType, int ShopID, int RequestID);
	/// Their name as it is shown; empty for goods that do not exist.
	static std::string GetShopName(int ShopType, int ShopID);
	/// Chooses the first offer for a limited time.
	static void InitShopInfo() {}
	/// Goods with a limit for a day or a week can be bought again once that is over.
	static void UpdateDayShop() {}
	static void UpdateWeekShop() {}
	static void ClearWeekShopNum() {}
};
