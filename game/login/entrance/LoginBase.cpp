/*
 * Carries an account login from the form to the choice of an area. LogIn shows the progress box
 * and waits for the service; then it either swaps that box for the failure box, or marks the
 * device's record as logged in and leaves the rest to the derived panel's LoginSuccess, which can
 * finish with SelectArea.
 */
#include "game/login/entrance/LoginBase.h"

#include "engine/base/Whim.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/WaitBoxes.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/entrance/ServicesEntrancePanel.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

using namespace NetServices;

namespace {
enum { LoggingIn = 1209 };
}

void LoginBase::Created() { OnClick("Ret", &LoginBase::OnClose); }

Task LoginBase::LogIn(std::string name, std::string password, int bindingType) {
	InitLoginProgressUI();
	bool isEMail = bindingType == Binding::EMail;
	Json answer;
	// Just one of the first two arguments is filled: with Binding::EMail the name goes second and
	// the first is empty, with another binding it is the other way round.
	co_await UserService::UserPwdLogin(isEMail ? "" : name, isEMail ? name : "", password, bindingType,
	                                   Asking::Into(answer));
	if (CodeOf(answer) != Codes::Accepted) co_return InitLoginFailMsg(Asking::ReasonOf(answer));
	FileSaveData::Me->GSystem.IsLogin = true;
	LoginSuccess();
}

void LoginBase::SelectArea(LoginKind kind) {
	SelectAreaBase::SelectArea(kind);
	LoadPanel::ClosePanel(node);
}

void LoginBase::InitLoginProgressUI() {
	At("LoginFailUI")->Show(false);
	Find<ProgressBox>("LoginProgressUI")->Begin(Word(LoggingIn), Whim::Range(0.01f, 0.05f));
}

void LoginBase::InitLoginFailMsg(const std::string &reason) {
	At("LoginProgressUI")->Show(false);
	Find<ResultBox>("LoginFailUI")->Tell(Word(Words::LoginFailed), reason, Words::Confirm);
	Toast(Words::LoginFailed);
}

void LoginBase::OnClose() {
	GameSystem &system = FileSaveData::Me->GSystem;
	system.IsChooseUserProtocol = system.IsChoosePrivacy = false;
	LoadPanel::ClosePanel(node);
	Open<ServicesEntrancePanel>();
}
