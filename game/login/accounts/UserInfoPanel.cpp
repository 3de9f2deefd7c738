/*
 * Shows the account's name, holder and e-mail address, and opens the panels that change them.
 * Frame copies the saved data into the fields again and again, so a change made by another panel
 * appears without a message to this one.
 */
#include "game/login/accounts/UserInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/LoginWays.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/login/accounts/forms/CodePanel.h"
#include "game/net/requests/HttpRequest.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(UserInfoPanel)

namespace {

enum { NotConfirmed = 1260, NotBound = 1261, BoundAlready = 1293, NoAccounts = 10060, NotLoggedIn = 12420 };

const UserInformation &User() { return System().userInformation; }

// A WeChat binding comes first, then the app's own id, then LoginID. Of a prefixed LoginID only
// the third part is shown: "x_KVRNAccountPrefix_123" gives "123".
std::string AccountName() {
	if (User().bindingType == Binding::WeChat) return Login().openIDWX;
	if (!Login().androidVersionAppOpenID.empty()) return Login().androidVersionAppOpenID;
	auto parts = Split(Login().LoginID, "_");
	return Login().LoginID.find("KVRNAccountPrefix") != std::string::npos && parts.size() > 2 ? parts[2]
	                                                                                          : Login().LoginID;
}

std::string MaskedName() {
	if (!User().IsAuth) return Word(NotConfirmed);
	// One star for each character after the first: "Anna" becomes "A***".
	return Substring(User().name, 0, 1) + std::string(Length(Substring(User().name, 1)), '*');
}

std::string WhyNobody() { return Word(Stores::HasLogin() ? NotLoggedIn : NoAccounts); }

/// Tells the player when he is not: then there is no account to change.
bool IsLoggedIn() {
	// Where the store has a login the player is told that he is offline, elsewhere that there are
	// no accounts.
	if (Login().LoginID.empty()) Stores::HasLogin() ? NetServices::HttpRequest::TellOffline() : Toast(WhyNobody());
	return !Login().LoginID.empty();
}

} // namespace

void UserInfoPanel::Created() {
	OnClick("EmailBtn", [] {
		if (!IsLoggedIn()) return;
		User().OldEmail.empty() ? LoadPanel::AddPanel("BindingsEmailPanel") : Toast(BoundAlready);
	});
	OnClick("CodeBtn", [] { Open<CodePanel>(); });
	OnClick("LogOutBtn", [] {
		if (IsLoggedIn()) Open<LogOutPanel>();
	});
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (const char *part : {"EmailBtn", "CodeBtn", "PwdRepeatInputField", "T3"}) At(part)->Show(!Stores::Is({"OPPO"}));
	// Must follow the loop, which would otherwise show the button again.
	if (!LoginWays::HasPassword()) At("CodeBtn")->Show(false);
}

void UserInfoPanel::Frame() {
	// Overwritten every frame, so nothing typed here lasts.
	Find<InputField>("NameInputField")->SetQuiet(Login().LoginID.empty() ? WhyNobody() : AccountName());
	Find<InputField>("PwdInputField")->SetQuiet(MaskedName());
	Find<InputField>("PwdRepeatInputField")->SetQuiet(User().OldEmail.empty() ? Word(NotBound) : User().OldEmail);
}
