#include "game/login/accounts/forms/RegisterPanel.h"

#include "engine/base/Texts.h"
#include "game/login/Asking.h"
#include "game/login/entrance/LoginPanel.h"
#include "game/net/requests/UserService.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(RegisterPanel)

using namespace NetServices;

namespace {

enum { Registered = 1221, NotRegistered = 1223, NameIsTaken = 1275 };
constexpr std::string_view Taken = "210";

/// The name that was sent last, if nobody has answered. He may close the form and open it again.
Global<std::string> unheard;

std::string Why(const Json &answer) {
	return CodeOf(answer) == Taken ? Word(NameIsTaken) : Asking::CodeText(CodeOf(answer));
}

} // namespace

Task RegisterPanel::Send() {
	std::string name = Field("NameInputField"), password = Field("PwdInputField");
	Json answer;
	co_await Asking::AwaitCovered([&](Callback done) { Run(UserService::UserPwdRegister(name, password, done)); },
	                              answer);
	// It was his own first try that took the name, if nobody had answered that. The login shows it.
	bool isHis = CodeOf(answer) == Taken && name == *unheard;
	unheard = ReadInt(CodeOf(answer)) ? "" : name;
	if (CodeOf(answer) != Codes::Accepted && !isHis)
		co_return Toast(Word(NotRegistered) + Word(Words::Colon) + Why(answer));
	if (!isHis) Toast(Registered);
	if (LoginPanel::Me) {
		LoginPanel::Me->SetNameAndPw(name, password);
		LoginPanel::Me->OnLogin();
	}
	OnClose();
}
