/*
 * Connects each store's component with the game: one table finds the component and its exit dialog
 * by platform name, and the channel methods pass wishes to the host by method name. Answers come
 * back through the listeners that each Created registers. LoginVerify reads the open id and token
 * that AndroidLoginState has stored, so a login must come before it. For stores whose payments
 * nobody checks, the host's message just ends the payment.
 */
#include "game/login/channels/Channels.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/accounts/FinalNotices.h"
#include "game/login/payment/Payment.h"
#include "game/login/title/StartUIPanel.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

using NetServices::Requests;

// Filled by Channel::Shown. It stays empty where no channel component is shown, so callers test it
// first.
Global<Ref<StoreChannel>> StoreChannel::Current;

namespace {

enum { LostOrder = 5034, RestorePurchases = 5035 };

// Type and presence are kept as functions, so the table can be built at compile time while both
// are looked up when needed.
struct Entry {
	std::string_view platform;
	const ComponentType &(*type)();
	bool (*present)();
	const char *exitMethod; ///< of the host; none where the game asks itself
};

template<class T> constexpr Entry Of(std::string_view platform, const char *exitMethod = nullptr) {
	// Reads T::Me at the time of the call, so it tells whether the component is there now.
	return {platform, TypeOf<T>, [] { return bool(T::Me); }, exitMethod};
}

// Names are compared exactly, capitals included: "Harmony" is found, "HARMONY" is not. Entries
// with one argument have no exit method, so there the game asks for itself.
constexpr Entry Entries[] = {
    Of<Android_Oppo>("OPPO", "ExitGame"), Of<Android_Vivo>("VIVO", "QuitGame"),
    Of<Android_MI>("MI", "QuitGame"),     Of<Android_YYB>("YYB"),
    Of<Android_360>("360", "doSdkQuit"),  Of<Android_Baidu>("BAIDU", "ExitGame"),
    Of<Android_UCSA>("UCSA", "QuitGame"), Of<Android_Huawei>("HUAWEI"),
    Of<Android_Honor>("HONOR"),           Of<Android_HuaweiHarmony>("Harmony"),
};

const Entry *Find(std::string_view platform) {
	for (const Entry &entry : Entries)
		if (entry.platform == platform) return &entry;
	return nullptr;
}

// Each store has its own request row, but all of them take the open id, the token and the callback
// in this order.
template<class Row> void Verify(const Row &row, StoreChannel::Callback callback) {
	row(System().AndroidOpenID, System().AndroidToken, std::move(callback));
}

/// No service could check what was paid, so nothing is given.
void EndUnchecked(const std::string &) { Payment::End(); }

void GetShopPrice(const std::string &productID) {
	// An id that cannot be read, or a missing host, gets no answer.
	if (auto product = ProductID::Read(productID); product && Host::Me) Host::Me->Call("MendOrder", {product->Price()});
}

/// Whether the player has proven his age, and else the minutes that he has played today.
void SetGameAuthInfo(const std::string &info) {
	constexpr int MostMinutes = 90;
	auto fields = Split(info, "|");
	// Everything but the exact text "false" counts as proven.
	System().IsAuth = fields[0] != "false";
	// "false|91" opens the hint and "false|90" does not. Minutes that are missing or unreadable
	// open nothing.
	if (!System().IsAuth && fields.size() > 1 && ReadInt64(fields[1]).value_or(0) > MostMinutes)
		Open<ObsessHintPanel>();
}

void ShowTitle(bool isLoggedIn) {
	// Does nothing once the title is gone, as a login message may come at any time.
	if (StartUIPanel::Me) isLoggedIn ? StartUIPanel::Me->ShowStartUI() : StartUIPanel::Me->ShowLoginUI();
}

} // namespace

const ComponentType *FindChannel(std::string_view platform) {
	const Entry *entry = Find(platform);
	return entry ? &entry->type() : nullptr;
}

bool ExitThroughChannel(std::string_view platform) {
	const Entry *entry = Find(platform);
	if (!entry || !entry->exitMethod) return false;
	// True tells that the store has an exit method, not that its dialog was shown: the host is
	// called if the component is present.
	if (entry->present()) Util::Communication(entry->exitMethod);
	return true;
}

// vivo

void Android_Vivo::Created() {
	HearPayments("VIVOBuyCallBack");
	Hear("GetShopPrice", GetShopPrice);
	Hear("SetIsStartFromGameCenter", [](const std::string &text) {
		// "TRUE" and "true" are alike; any other text leaves the earlier value.
		if (std::string value = ToLower(text); value == "true" || value == "false")
			System().IsStartFromGameCenter = value == "true";
	});
}

void Android_Vivo::Login() { Util::Communication("Login"); }
void Android_Vivo::LoginVerify(Callback callback) { Verify(Requests::accessTokenVIV0, std::move(callback)); }
// The host looks for orders under the id of the last login, so that id must have been stored.
void Android_Vivo::GetMissOrder() { Util::Communication("GetMissOrder", System().LoginID); }
void Android_Vivo::GetIsStartFromGameCenter() { Util::Communication("GetIsStartFromGameCenter"); }
void Android_Vivo::JumpToVivoGameCenter() { Util::Communication("JumpToVivoGameCenter"); }

// OPPO

void Android_Oppo::Login() { Util::Communication("Login"); }
void Android_Oppo::LoginVerify(Callback callback) { Verify(Requests::accessTokenOPPO, std::move(callback)); }
void Android_Oppo::GetLoginID() { Util::Communication("GetLoginID", System().OPPOLoginID); }
// Both values come from the last HostBuy, which saved them: order "o" of product "p" is asked for
// as "o|p".
void Android_Oppo::FindOrder() { Util::Communication("FindOrder", System().OPPOOrderID + "|" + System().OPPOShopID); }

// Xiaomi

void Android_MI::Login() { Util::Communication("Login"); }
void Android_MI::LoginVerify(Callback callback) { Verify(Requests::accessTokenXM, std::move(callback)); }

// Huawei

void Android_Huawei::Created() {
	HearPayments("HuaweiBuyCallBack");
	Hear("SetGameAuthInfo", SetGameAuthInfo);
	Hear("FindReissueShopCallBack", [](auto &) { Asking::Tell(Word(LostOrder), Word(RestorePurchases)); });
	// Once a notch has been reported, a later "false" does not take it back.
	Hear("SetIsHasNotch", [](const std::string &text) { System().IsHasNotic |= text == "true"; });
}

void Android_Huawei::Login() { Util::Communication("signIn"); }
void Android_Huawei::LoginVerify(Callback callback) { Verify(Requests::accessTokenHW, std::move(callback)); }
void Android_Huawei::ResumeBuying() { Util::Communication("ResumeBuying"); }
void Android_Huawei::ReissueShop() { Util::Communication("ReissueShop"); }
void Android_Huawei::FindReissueShop() { Util::Communication("FindReissueShop"); }
void Android_Huawei::GetIshasNotch() { Util::Communication("GetIshasNotch"); }

// Honor

void Android_Honor::Login() { Util::Communication("Login"); }
void Android_Honor::LoginVerify(Callback callback) { Verify(Requests::AccessTokenHonor, std::move(callback)); }
void Android_Honor::CheckLoseOrder() { Util::Communication("CheckLoseOrder"); }

// Tencent

void Android_YYB::Created() {
	// "true" shows the start view of the title and any other text its login view; AfterLogIN means
	// the same as "true".
	Hear("SetIsLogIN", [](const std::string &text) { ShowTitle(text == "true"); });
	Hear("AfterLogIN", [](auto &) { ShowTitle(true); });
	Hear("Messgae", EndUnchecked);
	// Messgae is registered a second time here: above to end the payment, here to clear IsPay.
	// This relies on Hear keeping several listeners for one name.
	for (const char *ending : {"Messgae", "SetIsFailPaying", "SetIsEndPaying"})
		Hear(ending, [this](auto &) { IsPay = false; });
}

void Android_YYB::LogInQQ() { Util::Communication("LogINQQ"); }
void Android_YYB::LogINWX() { Util::Communication("LogINWX"); }
void Android_YYB::GetIsLogIN() { Util::Communication("GetIsLogIN"); }

// 360, Baidu and UC

void Android_360::Created() { Hear("Buy360CallBack", EndUnchecked); }
void Android_Baidu::Created() { Hear("BaiduCallBack", EndUnchecked); }
void Android_UCSA::Created() { Hear("UCSABuyCallBack", EndUnchecked); }
