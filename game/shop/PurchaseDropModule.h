#pragma once

/// What was bought, and its delivery.
class PurchaseDropModule {
public:
	/// How often the goods were bought, by this account.
	static int GetBuyNum(int ShopType, int ShopID) { return 0; }
	/// Whether they never were.
	static bool IsFirstBuyShop(int ShopType, int ShopID) { return GetBuyNum(ShopType, ShopID) < 1; }
	/// Delivers bought goods.
	static void ToDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {}
	/// Gives a role, a talent, a skin or a decoration: for good, or to the present game only. Their types are those of
	/// items.
	static void DispensedPurchaseShop(int ShopType, int ShopID);
};
