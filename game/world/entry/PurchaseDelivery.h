#pragma once

struct ShoppingInformation;

/// Purchases belong to the account, and every game gets them once: each notes what it has received, and whoever enters
/// it is handed the rest. What the game service no longer lists is taken back. Part of EnterGameModule.
class PurchaseDelivery {
public:
	/// Delivers the drops of purchases, as often as they were bought; and packages and goods of the shops.
	static void InitPurchaseDrop();
	static void InitGiftPack();
	/// Delivers a drop that was bought just now. While the clock is stopped it waits for the next entry.
	static void PurchaseDrop(int DropID);
	/// Delivers bought goods by a drop, once for each game.
	static void ToDrop(const ShoppingInformation &shop, int DropID);

	/// Takes back what the game service does not list. Without a list from this run's login nothing is.
	static void DeleteShop();

	/// Ask the store for purchases that were never delivered, or hand on its last answer again.
	static void GetMissOrder();
	static void FindOrder();
};
