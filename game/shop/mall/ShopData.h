#pragma once

/// The goods of the diamond shop that change every day and every week.
class ShopData {
public:
	static void ResetDayShop() {}
	static void ResetWeekShop() {}
};
