#include "game/login/accounts/UserInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/InputField.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/LoginWays.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/login/accounts/forms/CodePanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(UserInfoPanel)

namespace {

enum { NotConfirmed = 1260, NotBound = 1261, BoundAlready = 1293 };

const UserInformation &User() { return System().userInformation; }

std::string AccountName() {
	if (User().bindingType == Binding::WeChat) return Login().openIDWX;
	if (!Login().androidVersionAppOpenID.empty()) return Login().androidVersionAppOpenID;
	auto parts = Split(Login().LoginID, "_");
	return Login().LoginID.find("KVRNAccountPrefix") != std::string::npos && parts.size() > 2 ? parts[2]
	                                                                                          : Login().LoginID;
}

std::string MaskedName() {
	if (!User().IsAuth) return Word(NotConfirmed);
	return Substring(User().name, 0, 1) + std::string(Length(Substring(User().name, 1)), '*');
}

} // namespace

void UserInfoPanel::Created() {
	Find<InputField>("NameInputField")->SetQuiet(Login().LoginID.empty() ? Word(Words::LogInFirst) : AccountName());
	Find<InputField>("PwdInputField")->SetQuiet(MaskedName());
	OnClick("EmailBtn",
	        [] { User().OldEmail.empty() ? LoadPanel::AddPanel("BindingsEmailPanel") : Toast(BoundAlready); });
	OnClick("CodeBtn", [] { Open<CodePanel>(); });
	OnClick("LogOutBtn", [] { Open<LogOutPanel>(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (const char *part : {"EmailBtn", "CodeBtn", "PwdRepeatInputField", "T3"}) At(part)->Show(!Stores::Is({"OPPO"}));
	if (Stores::IsDesk()) At("CodeBtn")->Show(false); // that account has no password
}

void UserInfoPanel::Frame() {
	Find<InputField>("PwdRepeatInputField")->SetQuiet(User().OldEmail.empty() ? Word(NotBound) : User().OldEmail);
}
