#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"

#include <string>

/// What was bought, and its delivery (docs/shop.md).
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
	/// Whether the present game has got them without money.
	static bool IsHaveSameShopByOtherWay(int ShopType, int ShopID);
	/// Forgets the account's purchase.
	static void DeleteShopNote(int ShopType, int ShopID);

	// Delivery.cpp

	/// Whether buying the goods now would give anything. Nothing is paid for others.
	static bool CanDeliver(int ShopType, int ShopID);
	/// The next order of these goods is a new one, and not that of those which came with the login.
	static void ExpectOrder(int ShopType, int ShopID);
	/// Delivers an order for money that the game service has confirmed, once. Goods and order are saved together.
	static void PurchaseDrop(int ShopType, int ShopID, const std::string &transactionID, int BuyNum, bool isCallBcak);
	/// Delivers goods that were paid with anything but money.
	static void PurchaseDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak);
	/// Grants and counts the goods, with all goods inside them, tells the screens if `isCallBcak`, and saves once.
	static void ToDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak);
	/// Goods have come, with their type and id.
	static Global<Signal<int, int>> delivered;
	/// Raises it, and lets all open screens look again: what has come can be spent on what they show.
	static void TellDelivered(int ShopType, int ShopID);
	/// Begins a save with all that has changed up to now, also when another one is just being written.
	static void SaveNow();

	// Unlocks.cpp

	/// Gives a right, a role, a talent, a skin or a decoration: for good, or to the present game only. Their types are
	/// those of items.
	static void DispensedPurchaseShop(int ShopType, int ShopID);
	/// Takes back one that was given for good.
	static void DeletePurchaseShop(int ShopType, int ShopID);
	/// Whether goods are taken back when the game service does not list them any more.
	static bool IsCanDelete(int ShopType, int ShopID);
	/// Takes back what they have unlocked. Items stay.
	static void DeletePurchaseDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak);
};
