/*
 * Uses the password form for a check instead of a login: Send compares the account that the
 * service names with the one in use, and LoginSuccess only moves the deletion on to Ready.
 */
#include "game/login/accounts/LogoutVerificationPanel.h"

#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/accounts/AreaData.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/net/requests/UserService.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"

COMPONENT_NAME(LogoutVerificationPanel)

using namespace NetServices;

static constexpr int AnotherAccount = 5028; // a text

void LogoutVerificationPanel::Created() {
	PasswordForm::Created();
	const UserInformation &user = FileSaveData::Me->GSystem.userInformation;
	// The name is filled in, but the password must be typed again.
	if (!user.OldPassWorld.empty()) SetNameAndPw(user.OldLoginID, "");
}

Task LogoutVerificationPanel::Send(std::string name, std::string password, int bindingType) {
	InitLoginProgressUI();
	Json answer;
	co_await UserService::CheckPassword(name, password, bindingType, Asking::Into(answer));
	if (CodeOf(answer) != Codes::Accepted) co_return InitLoginFailMsg(Asking::ReasonOf(answer));
	std::string account = answer["userInfo"]["openid"].AsText();
	// An empty id is refused separately, since it would match an openID that is empty too.
	if (account.empty() || account != AreaData::Instance->openID) co_return InitLoginFailMsg(Word(AnotherAccount));
	LoginSuccess();
}

void LogoutVerificationPanel::LoginSuccess() {
	FileSaveData::Me->GSystem.logoutState.StateID = LogOutPanel::Ready;
	// Init draws from the state, so that is set first.
	if (LogOutPanel::Me) LogOutPanel::Me->Init();
	GameServerService::CloseClient();
	LoadPanel::ClosePanel(node);
}
