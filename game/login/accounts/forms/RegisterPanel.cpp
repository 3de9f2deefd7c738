#include "game/login/accounts/forms/RegisterPanel.h"

#include "game/login/Asking.h"
#include "game/login/entrance/LoginPanel.h"
#include "game/net/requests/UserService.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(RegisterPanel)

using namespace NetServices;

namespace {

enum { Registered = 1221, NotRegistered = 1223, NameIsTaken = 1275 };
constexpr std::string_view Taken = "210";

std::string Why(const Json &answer) {
	return CodeOf(answer) == Taken ? Word(NameIsTaken) : Asking::CodeText(CodeOf(answer));
}

} // namespace

Task RegisterPanel::Send() {
	std::string name = Field("NameInputField"), password = Field("PwdInputField");
	Json answer;
	co_await Asking::AwaitCovered([&](Callback done) { Run(UserService::UserPwdRegister(name, password, done)); },
	                              answer);
	if (CodeOf(answer) != Codes::Accepted) co_return Toast(Word(NotRegistered) + Word(Words::Colon) + Why(answer));
	Toast(Registered);
	if (LoginPanel::Me) {
		LoginPanel::Me->SetNameAndPw(name, password);
		LoginPanel::Me->OnLogin();
	}
	OnClose();
}
