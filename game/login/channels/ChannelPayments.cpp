// What each store is told to begin a payment, and what it reports of one.

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/login/channels/Channels.h"
#include "game/login/payment/PayCheck.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"

using NetServices::Requests;

namespace {

using Fields = std::vector<std::string>;
// Handed to PayCheck in the same place as QueryPause in WXAPI.cpp, which is in real seconds.
// Orders that leave it out keep the default of PaidOrder.
constexpr double OppoPatience = 6, XiaomiPatience = 3;

// True means that the host has been asked, not that anything was paid. The outcome comes later as
// a message.
bool Pay(const char *method, const Fields &fields) {
	Util::Communication(method, Join(fields, "|"));
	return true;
}

// Joined by Pay this reads "productID|name|description|price", so the order of the fields is part
// of the agreement with the host.
Fields Described(ProductID product) {
	return {product.Text(), product.Name(), product.Description(), AsText(product.Price())};
}

/// "transactionID|productID|purchaseToken", which three stores share. Without an id when the message is too short.
template<class Ask> PaidOrder WithPurchaseToken(const std::string &message, const Ask &ask) {
	Fields fields = Split(message, "|");
	if (fields.size() < 3) return {};
	// The message begins with the transaction, while PaidOrder takes the product first, hence
	// fields 1 and 0. The fields and the store's request are captured by value, because the
	// question is asked after this function has returned.
	return {message, fields[1], fields[0], [=](int extraDiamonds, const Json &parameters, NetServices::Callback done) {
		        ask(fields[0], fields[1], fields[2], extraDiamonds, parameters, std::move(done));
	        }};
}

// Builds the request by hand from the same values that the other two stores pass as arguments. The
// token goes out twice: inside the parameters and beside them.
void AskHarmony(const std::string &id, const std::string &productID, const std::string &purchaseToken,
                int extraDiamonds, const Json &parameters, NetServices::Callback done) {
	Json request = NetServices::Payload::Filler();
	request.Set("transactionID", id).Set("productID", productID).Set("purchaseToken", purchaseToken);
	request.Set("extraDiamonds", extraDiamonds).Set("parameters", parameters).Set("token", parameters["token"]);
	Requests::HuaweiHarmonyPay(request, std::move(done));
}

} // namespace

// BuyCallBack is virtual, so one registration here reaches the reader of whichever store is
// running.
void StoreChannel::HearPayments(const char *name) {
	Hear(name, [this](const std::string &message) { BuyCallBack(message); });
}

bool Android_Vivo::HostBuy(ProductID product) { return Pay("Pay", Described(product)); }
bool Android_MI::HostBuy(ProductID product) { return Pay("MiPay", {product.Text()}); }
bool Android_Huawei::HostBuy(ProductID product) { return Pay("Pay", {product.Text(), AsText(product.Kind())}); }
bool Android_Honor::HostBuy(ProductID product) { return Pay("Pay", {product.Text(), AsText(product.Kind())}); }
bool Android_360::HostBuy(ProductID product) { return Pay("doSdkPay", Described(product)); }
bool Android_Baidu::HostBuy(ProductID product) { return Pay("doSdkPay", Described(product)); }
bool Android_UCSA::HostBuy(ProductID product) { return Pay("Pay", Described(product)); }

bool Android_Oppo::HostBuy(ProductID product) {
	// The order number and the product are saved before the host is called, so that FindOrder can
	// still name the purchase if the game is closed while paying.
	System().OPPOOrderID = TalkingDataMoudle::CreateOrderID();
	System().OPPOShopID = product.Text();
	FileSaveData::SaveFile();
	// The description is already joined, so the host gets five fields:
	// "productID|name|description|price|orderID".
	return Pay("doPay", {Join(Described(product), "|"), System().OPPOOrderID});
}

bool Android_YYB::HostBuy(ProductID product) {
	// Set before the call, so that an ending message finds it set and can clear it.
	IsPay = true;
	// Names and values take turns, as in "amount|6|productName|...", and extReserved carries the
	// product id.
	return Pay("Pay", {"amount", AsText(product.Price()), "productName", product.Name(), "productDesc",
	                   product.Description(), "extReserved", product.Text(), ""});
}

/// "productID|cpOrderNumbe|orderNumbe|appId|cpId|orderAmount|signature"
void Android_Vivo::BuyCallBack(const std::string &message) {
	Fields fields = Split(message, "|"), parts = Split(fields[0], "_");
	if (fields.size() < 7) return;
	// Keeps at most four parts of the id: "a_b_c_d_e" becomes "a_b_c_d", and "a_b" stays as it is.
	// Without the minimum, resize would add empty parts to a short id.
	parts.resize(std::min<size_t>(parts.size(), 4));
	std::string productID = Join(parts, "_");
	auto ask = [=](int extraDiamonds, const Json &parameters, Callback done) {
		Requests::vivoPay(productID, extraDiamonds, fields[1], fields[2], fields[3], fields[4], ToInt(fields[5]),
		                  fields[6], parameters, std::move(done));
	};
	// Two numbers travel on: orderNumbe as the id of the order, and cpOrderNumbe as its
	// transaction id.
	PayCheck::Begin(
	    {.message = message, .productID = productID, .id = fields[2], .ask = ask, .transactionID = fields[1]});
}

/// "productID|transactionID|orderAmount"
void Android_Oppo::BuyCallBack(const std::string &message) {
	Fields fields = Split(message, "|");
	if (fields.size() < 3) return;
	// The amount is the one that the store reported, not the product's price.
	auto ask = [=](int extraDiamonds, const Json &parameters, Callback done) {
		Requests::oppoPay(fields[0], extraDiamonds, fields[1], ToInt(fields[2]), parameters, std::move(done));
	};
	PayCheck::Begin({message, fields[0], fields[1], ask, OppoPatience});
}

/// "productID|transactionID"
void Android_MI::BuyCallBack(const std::string &message) {
	Fields fields = Split(message, "|");
	if (fields.size() < 2) return;
	auto ask = [=](int extraDiamonds, const Json &parameters, Callback done) {
		auto product = ProductID::Read(fields[0]);
		// The message names no amount, so it is worked out from the product: a price of 6 is sent
		// as 600. A product id that cannot be read sends 0.
		Requests::XMPay(fields[0], extraDiamonds, fields[1], product ? product->Price() * 100 : 0, parameters,
		                std::move(done));
	};
	// The record adds the player's open id to the message: "p|t" of player "x" is kept as "p|t#x".
	PayCheck::Begin({message, fields[0], fields[1], ask, XiaomiPatience, message + "#" + System().AndroidOpenID});
}

void Android_Huawei::BuyCallBack(const std::string &message) {
	PayCheck::Begin(WithPurchaseToken(message, Requests::huaweiPay));
}
void Android_Honor::BuyCallBack(const std::string &message) {
	PayCheck::Begin(WithPurchaseToken(message, Requests::HonoriPay));
}

void Android_HuaweiHarmony::BuyCallBack(const std::string &message) {
	PaidOrder order = WithPurchaseToken(message, &AskHarmony);
	// Huawei and Honor leave the record at its default; here the prefix sets these orders apart. A
	// message that is too short gets a record too, but still has no id.
	order.record = "鸿蒙#" + message;
	PayCheck::Begin(std::move(order));
}
