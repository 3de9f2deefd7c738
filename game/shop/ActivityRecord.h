#pragma once

/// How often something was bought today and this week, and how much of an item was made.
class ActivityRecord {
public:
	static int GetTodayShopBuyTimes(int ShopType, int ShopID);
	static int GetWeekShopBuyTimes(int ShopType, int ShopID);
	static void SetTodayShopBuyTimes(int ShopType, int ShopID, int BuyNum);
	static void SetWeekShopBuyTimes(int ShopType, int ShopID, int BuyNum);

	static int GetTodayMakePropTimes(int PropID);
	static int GetWeekMakePropTimes(int PropID);
	static void SetTodayMakePropTimes(int PropID, int MakeNum);
	static void SetWeekMakePropTimes(int PropID, int MakeNum);
};
