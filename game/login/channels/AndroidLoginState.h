#pragma once

#include "game/host/HostListener.h"
#include "game/login/payment/ProductID.h"

/// What all stores' builds share in login and payment. Its one component takes the host's messages about logins.
class AndroidLoginState : public HostListener {
public:
	/// Every purchase for real money begins here. The caller learns of it only through the delivery of the goods.
	static void IsCanBuyShop(int ShopType, int ShopID);
	/// Has the store log its player in; the login panel hears how that went.
	static void AndroidLogin();
	/// Has the host ask the player for the permissions that the game needs.
	static void requestPermission();

	void Created() override;

private:
	static void BuyShop(int ShopType, int ShopID);
	static void Order(ProductID product);
	static void BuyAsMinor(int ShopType, int ShopID);

	static void SetIsLlogin(const std::string &message);
	static void LoginCallBack(const std::string &msg);
	static Task VerifyAuthorizationCode(std::string authorizationCode);
};
