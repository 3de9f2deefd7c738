/*
 * Turns the host's login messages into a stored identity, and takes a purchase from the first
 * check to the store. Each successful login message ends in GoOnToAccount, which needs the ids and
 * tokens to be written before it. A purchase passes the age check, then the settling of earlier
 * orders, then either an order through WXAPI or the channel's HostBuy. The identity lives in the
 * saved system data that the channels read later.
 */
#include "game/login/channels/AndroidLoginState.h"

#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/Asking.h"
#include "game/login/accounts/FinalNotices.h"
#include "game/login/channels/Channels.h"
#include "game/login/channels/WXAPI.h"
#include "game/login/entrance/AndroidLoginPanel.h"
#include "game/login/payment/PaidGoods.h"
#include "game/login/payment/PayCheck.h"
#include "game/login/payment/Payment.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

using namespace NetServices;

namespace {

enum { TooYoung = 1372, NoPermission = 3022, NoPaymentHere = 5036 };
constexpr int YoungestBuyer = 8, Adult = 18;

// Three places hold the login id and must agree, so logins here set it through this function.
void SetLoginID(const std::string &id) {
	System().LoginID = System().OPPOLoginID = System().LoginCallBack.LoginID = id;
}

// The flag is set even when the login panel is gone; in that case nothing more happens here.
void GoOnToAccount() {
	System().IsLogin = true;
	if (AndroidLoginPanel::Me) AndroidLoginPanel::Me->Login();
}

} // namespace

void AndroidLoginState::Created() {
	Hear("SetIsLlogin", SetIsLlogin);
	Hear("LoginCallBack", LoginCallBack);
	Hear("VerifyAuthorizationCode", [this](const std::string &code) { Run(VerifyAuthorizationCode(code)); });
	Hear("AndroidLoginFail", [](auto &) {
		if (AndroidLoginPanel::Me) AndroidLoginPanel::Me->LoginFail(true);
	});
	Hear("SetObsessHint", [](auto &) { Open<ObsessHintPanel>(); });
	Hear("ShowPermissionHint", [](const std::string &msg) {
		if (msg == "300") Toast(NoPermission);
	});
}

void AndroidLoginState::requestPermission() { Util::Communication("requestPermission"); }

// Logging in

void AndroidLoginState::AndroidLogin() {
	if (Stores::IsDesk())
		Util::Communication("Login");
	else if (StoreChannel::Current)
		StoreChannel::Current->Login();
}

// "loginID|openID|token", with an older login id as an optional fourth field.
void AndroidLoginState::SetIsLlogin(const std::string &message) {
	auto fields = Split(message, "|");
	// A short message changes nothing, so no half identity is stored.
	if (fields.size() < 3) return;
	SetLoginID(fields[0]);
	System().AndroidOpenID = fields[1];
	System().AndroidToken = fields[2];
	// The stored old id is dropped when the host names the same one: with "a|b|c|d" an OldLoginID
	// of "d" is cleared, another one stays.
	if (std::string &old = System().userInformation.OldLoginID; fields.size() > 3 && old == fields[3]) old.clear();
	GoOnToAccount();
}

void AndroidLoginState::LoginCallBack(const std::string &msg) {
	// Text that cannot be parsed becomes a null Json and is turned away by the next line. Keys
	// that are missing from an object leave the earlier values as they were, and the login still
	// goes on.
	Json player = Json::Parse(msg).value_or(Json());
	if (!player.IsObject()) return;
	if (player.Has("playerId")) SetLoginID(System().AndroidOpenID = player["playerId"].AsText());
	if (player.Has("accessToken")) System().AndroidToken = player["accessToken"].AsText();
	if (player.Has("unionId")) System().LoginCallBack.unionID = player["unionId"].AsText();
	GoOnToAccount();
}

Task AndroidLoginState::VerifyAuthorizationCode(std::string authorizationCode) {
	// Set on every platform, before anything is confirmed. Elsewhere than on Harmony this is all
	// that the message does.
	System().IsLogin = true;
	if (!Stores::Is({MainApp::PlatformName_Harmony})) co_return;
	RequstToken token;
	Json request = ServicesDataMethod::GetDefaultReqData(), answer;
	// The token sent here is also the one that the answer's signature is checked against, so both
	// must use the same object.
	request.Set("authorizationCode", authorizationCode).Set("token", token.Token());
	co_await Asking::Await([&](Callback done) { GameHttpService::VerifyAuthorizationCode(request, done); }, answer);
	if (CodeOf(answer) != Codes::Done) co_return;
	if (!ServicesDataMethod::VerifySignatureData_1(token, answer)) co_return Toast(Words::NotVerified);

	const Json &player = answer["data"];
	auto &login = System().LoginCallBack;
	System().AndroidOpenID = player["openID"].AsText();
	// Platform type 7 and open id "abc" give "KVRNAccountPrefix_7_abc".
	SetLoginID(Format("KVRNAccountPrefix_{0}_{1}", MainApp::Me->GetPlatformType(), System().AndroidOpenID));
	if (player.Has("unionID")) login.unionID = player["unionID"].AsText();
	// Comes after the id built above, because the id from the Android version replaces it where
	// there is one.
	if (player.Has("androidVersionOpenID"))
		SetLoginID(login.androidVersionAppOpenID = player["androidVersionOpenID"].AsText());
	GoOnToAccount();
}

// Paying

void AndroidLoginState::IsCanBuyShop(int ShopType, int ShopID) {
	if (ServicesDataMethod::HasGoneOnElsewhere()) return ServicesDataMethod::TellGoneOnElsewhere();
	int age = System().userInformation.age;
	// Where proof of age is needed, 7 is refused, 8 to 17 go through BuyAsMinor, and 18 buys
	// directly. Where it is not needed, age plays no part.
	if (!System().LoginCallBack.isNeedAuth || age >= Adult) return BuyShop(ShopType, ShopID);
	if (age < YoungestBuyer) return HttpRequest::ShowFailure(Word(TooYoung));
	BuyAsMinor(ShopType, ShopID);
}

/// Whoever tires of waiting buys nothing.
void AndroidLoginState::BuyAsMinor(int ShopType, int ShopID) {
	auto answered = [=](const Json &answer) {
		if (answer.IsNull()) return; // he has been told
		if (CodeOf(answer) != Codes::Done) return HttpRequest::ShowFailure(CodeOf(answer));
		// RefusalFor weighs the price together with the "money" of the answer. An empty text means
		// that the purchase may go on; otherwise the text is shown.
		std::string refusal = Payment::RefusalFor(System().userInformation.age, ProductID{ShopType, ShopID}.Price(),
		                                          answer["money"].Int64());
		refusal.empty() ? BuyShop(ShopType, ShopID) : HttpRequest::ShowFailure(refusal);
	};
	HttpRequest call{.row = Requests::getMonRecharge, .callback = answered};
	call.row.cover = Request::Opens;
	call.row.expiry = Request::Repeated;
	call.row.effect = Request::OnlyAsks;
	std::move(call).Start();
}

void AndroidLoginState::BuyShop(int ShopType, int ShopID) {
	ProductID product{ShopType, ShopID};
	// Order runs when SettleEarlier calls it back, perhaps after this method has returned, so the
	// product is captured by value.
	PayCheck::SettleEarlier(product, [product] { Order(product); });
}

void AndroidLoginState::Order(ProductID product) {
	PaidGoods::ReportStart(product);
	// Returns before Payment::Begin, since GetPayOrder begins the payment itself.
	if (Stores::PaysByOrder()) return WXAPI::GetPayOrder(product);
	Payment::Begin(product);
	// The payment has begun by now, so a build without a channel, or one whose HostBuy returns
	// false, must report a failure.
	if (!StoreChannel::Current || !StoreChannel::Current->HostBuy(product)) Payment::Fail(Word(NoPaymentHere));
}
