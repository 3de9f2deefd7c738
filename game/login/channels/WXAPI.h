#pragma once

#include "game/host/HostListener.h"
#include "game/login/payment/ProductID.h"

/// Login and payment through WeChat; the desktop's own channel pays the same way. The game service makes the order, the
/// host takes the money, and the service is asked until it confirms that. Its one component takes the host's messages.
class WXAPI : public HostListener {
public:
	static void WXLogin();
	/// Begins a payment, unless one is under way.
	static void GetPayOrder(ProductID product);
	/// Asks again what became of the last order.
	static void ResetPayQuery();
	/// Asks what became of an order: its trade number, and after '|' the product when it is not the last one.
	static void PayQuery(const std::string &message);

	void Created() override;

private:
	static Task PlaceOrder(ProductID product);
	static void OpenPayStateHint();
};
