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
	/// How often the present game has bought the goods itself.
	static int GetExpendsBuyNum(int ShopType, int ShopID) { return 0; }
	/// Takes back what the account does not own: the goods, or only the note of their purchase.
	static bool IsCanDelete(int ShopType, int ShopID) { return false; }
	static void DeletePurchaseDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {}
	static void DeleteShopNote(int ShopType, int ShopID) {}
};
