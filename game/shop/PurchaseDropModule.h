#pragma once

/// What was bought, and its delivery.
class PurchaseDropModule {
public:
	/// How often the goods were bought, by this account.
	static int GetBuyNum(int ShopType, int ShopID) { return 0; }
};
