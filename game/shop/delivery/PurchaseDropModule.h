#pragma once

#include "game/app/NotYet.h"

#include <string>

/// What was bought, and its delivery.
class PurchaseDropModule {
public:
	/// How often the goods were bought by this account; 1 for those that came in a package only.
	static int GetBuyNum(int ShopType, int ShopID);
	/// Whether they never were, except in a package.
	static bool IsFirstBuyShop(int ShopType, int ShopID);
	/// How often the present game has bought them itself, and how often today.
	static int GetExpendsBuyNum(int ShopType, int ShopID);
	static int GetToDayBuyNum(int ShopType, int ShopID);
	/// Count a purchase: for the account, for the present game, for today.
	static void SetShopInfo(int ShopType, int ShopID, int ShopNum);
	static void SetExpendsShopInfo(int ShopType, int ShopID, int ShopNum);
	static void SetDayBuyShopData(int ShopType, int ShopID, int ShopNum);
	/// Forgets the account's purchase.
	static void DeleteShopNote(int ShopType, int ShopID);
	/// Delivers an order for money that the game service has confirmed, once. Goods and order are saved together.
	static void PurchaseDrop(int ShopType, int ShopID, const std::string &transactionID, int BuyNum, bool isCallBcak);
	/// Delivers bought goods.
	static void ToDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak);
	/// Gives a role, a talent, a skin or a decoration: for good, or to the present game only. Their types are those of
	/// items.
	static void DispensedPurchaseShop(int ShopType, int ShopID);
	/// Takes back goods that the account does not own any more, if that can be done.
	static bool IsCanDelete(int ShopType, int ShopID) { return NotYet(false); }
	static void DeletePurchaseDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) { NotYet(); }
};
