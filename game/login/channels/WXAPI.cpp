/*
 * Handles WeChat logins and the payments that need an order from the game service first.
 * GetPayOrder begins the payment and runs PlaceOrder, which fetches a trade number, remembers it,
 * calls the host and waits for its answer. PayQuery then has PayCheck ask the service about that
 * order, prompted by the host or by ResetPayQuery. The remembered order in the user information
 * links these steps, so it must be stored before the host is called.
 */
#include "game/login/channels/WXAPI.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/entrance/OtherLoginWayPanel.h"
#include "game/login/payment/PayCheck.h"
#include "game/login/payment/PayStateHintPanel.h"
#include "game/login/payment/Payment.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/TokenReset.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/OrderRecords.h"

using namespace NetServices;

namespace {

constexpr double QueryPause = 2, LongestSilence = 30; ///< real seconds

UserInformation &User() { return FileSaveData::Me->GSystem.userInformation; }

/// "openid|access token"
bool TakeIdentity(const std::string &message) {
	auto fields = Split(message, "|");
	// A short message leaves the stored identity as it was, and callers stop there.
	if (fields.size() < 2) return false;
	LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	login.openIDWX = fields[0];
	login.accessTokenWX = fields[1];
	return true;
}

/// One that comes after its time-out finds no panel, and perhaps somebody who has logged in another way since.
void ServicesLogin(const std::string &message) {
	LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	// Judged before TakeIdentity writes anything. Both signs are needed: with the panel gone but
	// no access token yet, nobody else has logged in and the message is still taken.
	bool isTooLate = !OtherLoginWayPanel::Me && !login.access_token.empty();
	if (isTooLate || !TakeIdentity(message)) return;
	login.LoginID = login.openIDWX;
	if (OtherLoginWayPanel::Me) OtherLoginWayPanel::Me->SetWxIsLogin(true);
}

void LoginFail(const std::string &reason) {
	HttpRequest::ShowFailure(reason);
	LoadPanel::ClosePanel("OtherLoginWayPanel");
}

/// The hint cannot be closed, so it must not outlast a host that never answers. The order stays to be found again.
Task AwaitHost(std::string tradeNumber) {
	auto isWaiting = [&] {
		// Ends the wait as soon as the payment is over, another order has taken its place, or this
		// one can no longer be placed.
		return Payment::UnderWay() && User().OrderString == tradeNumber && OrderRecords::OrderIsCanPlace(tradeNumber);
	};
	// Time counts while the game is in front. Five minutes spent in the payment app add nothing,
	// but over 30 seconds back in the game without an answer leave the payment unconfirmed.
	for (double silence = 0; isWaiting(); silence += *Host::isInFront ? 0 : Clock::RealStep()) {
		if (silence > LongestSilence) co_return Payment::StayUnconfirmed();
		co_await NextFrame();
	}
}

} // namespace

void WXAPI::Created() {
	Hear("ServicesLogin", ServicesLogin);
	Hear("LoginFail", LoginFail);
	Hear("ResetWXTokenCallBack", [](const std::string &message) {
		// The waiting token reset goes on when a complete identity has been stored, not after a
		// broken message.
		if (TakeIdentity(message)) TokenReset::WeChatHasAnswered();
	});
	Hear("PayQuery", PayQuery);
	Hear("SetIsFailPaying", Payment::Fail);
	Hear("SetIsEndPaying", [](auto &) { Payment::End(); });
	Hear("OpenPayStateHint", [](auto &) { OpenPayStateHint(); });
	Hear("ClosePayStateHint", [](auto &) { LoadPanel::ClosePanel("PayStateHintPanel"); });
}

void WXAPI::WXLogin() { Util::Communication("Login"); }

void WXAPI::OpenPayStateHint() {
	if (!PlayerData::Me->isPaying) return;
	Open<PayStateHintPanel>();
	LoadPanel::ClosePanel("LoadingPanel"); // one notice covers the screen
}

void WXAPI::GetPayOrder(ProductID product) {
	// A second purchase during a payment shows the hint again and places no new order.
	if (Payment::UnderWay()) return OpenPayStateHint();
	if (!Requests::wxPay.CanBeSent()) return HttpRequest::TellOffline(), Payment::End();
	Payment::Begin(product);
	// Must come before OpenPayStateHint, which shows nothing while isPaying is false.
	PlayerData::Me->isPaying = true;
	LoadPanel::ClosePanel("PayStateHintPanel"); // one that still shows an earlier failure
	OpenPayStateHint();
	// Runs on the service object, since this method is done before the answer arrives.
	GameHttpService::Instance->Run(PlaceOrder(product));
}

Task WXAPI::PlaceOrder(ProductID product) {
	Json answer;
	co_await Asking::AwaitWithToken([=](Callback done) { Requests::wxPay(product.Text(), product.Name(), done); },
	                                answer);
	std::string code = CodeOf(answer), tradeNumber = answer["body"]["out_trade_no"].AsText();
	// A good code without a trade number is a failure too, told as NoAnswer, for such an order
	// could never be asked about.
	if (code != Codes::Done || tradeNumber.empty())
		co_return Payment::Fail(code == Codes::Done ? Word(Words::NoAnswer) : Asking::CodeText(code));
	// Before the host is called, so that the order can be found again if no answer comes.
	PayCheck::Remember(tradeNumber, product.Text());
	Util::Communication("Pay", answer["body"]["orderInfo"].AsText(), tradeNumber);
	co_await AwaitHost(tradeNumber);
}

// Passes the number alone, so PayQuery takes the product from OrderShopID.
void WXAPI::ResetPayQuery() { PayQuery(User().OrderString); }

void WXAPI::PayQuery(const std::string &message) {
	auto fields = Split(message, "|");
	// "T1|p" asks about product p, while "T1" falls back on the remembered product. With neither
	// there is no question to ask.
	std::string tradeNumber = fields[0], productID = fields.size() > 1 ? fields[1] : User().OrderShopID;
	if (productID.empty()) return;
	auto ask = [=](int extraDiamonds, const Json &parameters, Callback done) {
		Requests::wxPayQuery(productID, tradeNumber, extraDiamonds, parameters, std::move(done));
	};
	// The trade number serves as both message and id; the record puts the product first: "p#T1".
	PayCheck::Begin({tradeNumber, productID, tradeNumber, ask, QueryPause, productID + "#" + tradeNumber});
}
