#pragma once

#include "game/shop/ShoppingInformation.h"

#include <functional>

/// The goods of the diamond shop that change every day and every week. Belongs to one game.
class ShopData {
public:
	enum Kind { Day = 2, Week, Normal }; ///< goods_type of their rows
	using Shops = Records<ShoppingInformation>;

	Shops DayShops, WeekShops;
	int DayShopUpdateTimes = 0, WeekShopUpdateTimes = 0; ///< refreshes that were paid at the growing price

	SAVED(DayShops, WeekShops, DayShopUpdateTimes, WeekShopUpdateTimes)

	/// Draws a list that is empty, and adds the goods that are always on sale.
	void Init();
	static Shops NormalShops(int type);
	static int GetRefreshPrice(int Times);
	int GetRefreshPriceByType(int Type) const {
		return GetRefreshPrice(Type == Day ? DayShopUpdateTimes : WeekShopUpdateTimes);
	}

	// Of the present game
	static void ResetDayShop();
	static void ResetWeekShop();
	/// Whether there are any that are neither listed nor sold out.
	static bool HasOthers(int type);
	/// For who has paid to see others: what was not listed comes first, and what is sold out last.
	static void BringOthers(int type);
	static void ResetDayShopByDiamond(std::function<void()> callback) { ResetByDiamond(Day, std::move(callback)); }
	static void ResetWeekShopByDiamond(std::function<void()> callback) { ResetByDiamond(Week, std::move(callback)); }

private:
	static void ResetShop(Shops &shops, int type, const Shops &before = {});
	static void CheckShop(Shops &shops, int type);
	static void ResetByDiamond(int type, std::function<void()> callback);
};
