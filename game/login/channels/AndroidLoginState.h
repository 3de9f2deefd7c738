#pragma once

#include "game/app/NotYet.h"
#include "game/app/Util.h"

/// What all stores' builds share in login and payment.
class AndroidLoginState {
public:
	/// Has the host ask the player for the permissions that the game needs.
	static void requestPermission() { Util::Communication("requestPermission"); }
	/// Every purchase for real money begins here. The caller learns of it only through the delivery of the goods.
	static void IsCanBuyShop(int ShopType, int ShopID) { NotYet(); }
};
