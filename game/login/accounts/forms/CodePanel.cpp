/*
 * Offers two ways to deal with a password: having a letter sent to the account's e-mail address,
 * or replacing the old password with a new one. Each form waits for the service's answer in a
 * coroutine, then either reports success or shows a toast and a box with the reason. An accepted
 * new password is also written into the save data and the login cache.
 */
#include "game/login/accounts/forms/CodePanel.h"

#include "engine/base/Texts.h"
#include "game/login/Asking.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(CodePanel)
COMPONENT_NAME(FindPwdByEmailPanel)
COMPONENT_NAME(ResetCodePanel)

using namespace NetServices;

namespace {

enum {
	ChangePassword = 1252,
	LetterSent = 1254,
	Changed = 1255,
	NotChanged = 1257,
	NotRecovered = 1259,
	AboutRecovery = 5023,
	OldIsWrong = 11060,
	NotLinked = 16000
};

/// The name was not asked for.
std::string WhyNotChanged(const Json &answer) {
	constexpr std::string_view WrongPassword = "210";
	if (answer.Has("message")) return answer["message"].AsText();
	return CodeOf(answer) == WrongPassword ? Word(OldIsWrong) : Asking::ReasonOf(CodeOf(answer));
}

std::string WhyNotRecovered(const Json &answer) {
	constexpr std::string_view UnknownAddress = "213";
	// An empty desc counts as none; code 213 without one then gives the text of NotLinked.
	if (std::string why = answer["desc"].AsText(); !why.empty()) return why;
	return CodeOf(answer) == UnknownAddress ? Word(NotLinked) : Asking::ReasonOf(CodeOf(answer));
}

/// Every renewal of the access token logs in with it again.
void TakePassword(const std::string &password) {
	GameSystem &system = FileSaveData::Me->GSystem;
	// LoginData copies cachePassword into PassWorld after an own-account login, so a cache left at
	// the old password would bring that back.
	AreaData::Instance->cachePassword = system.LoginCallBack.PassWorld = system.userInformation.OldPassWorld = password;
	FileSaveData::SaveFile();
}

} // namespace

void CodePanel::Created() {
	OnClick("FindCodeBtn", [] { Open<FindPwdByEmailPanel>(); });
	OnClick("ResetCodeBtn", [] { Open<ResetCodePanel>(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

bool FindPwdByEmailPanel::IsFilledIn() const { return Asking::IsEMail(EMail()); }

Task FindPwdByEmailPanel::Send() {
	Json answer;
	auto recover = [this](Callback done) { Run(UserService::FindPwdByEmail("", EMail(), done)); };
	co_await Asking::AwaitCovered(recover, answer);
	if (CodeOf(answer) == Codes::Done) co_return Succeed(LetterSent);
	Toast(NotRecovered);
	Asking::Tell(Word(AboutRecovery), WhyNotRecovered(answer));
}

Task ResetCodePanel::Send() {
	// Holds copies of both fields and not the form, since the answer may come after the form is
	// gone.
	auto change = [old = Field("NameInputField"), password = Field("PwdInputField")](Callback done) {
		// Also when the form has been closed meanwhile.
		UserService::newPwd(old, password, [=](const Json &answer) {
			// Comes before done, so the password is stored by the time Send goes on.
			if (CodeOf(answer) == Codes::Done) TakePassword(password);
			done(answer);
		});
	};
	Json answer;
	co_await Asking::AwaitChange(change, answer);
	if (CodeOf(answer) == Codes::Done) co_return Succeed(Changed);
	Toast(NotChanged);
	Asking::Tell(Word(ChangePassword), WhyNotChanged(answer));
}
