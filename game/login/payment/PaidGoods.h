#pragma once

#include "engine/base/Json.h"
#include "game/login/payment/ProductID.h"

/// What a confirmed payment means for the shops, for the account's sums and for the reports.
class PaidGoods {
public:
	static void ReportStart(ProductID product);
	/// The goods of the limited store's page, which go along with every question about a payment.
	static std::string IncludeGoodsArr();
	/// `answer` is the game service's, checked and unpacked. False when it lacks what the goods need.
	static bool Deliver(ProductID product, const std::string &orderID, const std::string &transactionID,
	                    const Json &answer);
};
