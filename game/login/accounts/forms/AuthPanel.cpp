/*
 * Sends name and number together with the account's tokens, and on success stores the confirmation
 * and age before it opens the next screen. A failure leaves the form open for another try.
 */
#include "game/login/accounts/forms/AuthPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/LoginWays.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(AuthPanel)

using namespace NetServices;

namespace {

enum { Confirmed = 1224, NotConfirmed = 1225, CheckNumber = 18060 };
constexpr size_t NumberLength = 18;

std::string WhyNotConfirmed(const std::string &code) {
	constexpr std::string_view WrongNumber = "10001";
	// A code that is not a number has a text of its own; a number is shown as it is, and 10001
	// adds the advice to check the identity number.
	if (!ReadInt(code)) return Asking::CodeText(code);
	return Word(Words::ErrorCode) + code + (code == WrongNumber ? "\n" + Word(CheckNumber) : "");
}

} // namespace

bool AuthPanel::IsFilledIn() const {
	return !Trim(Field("NameInputField")).empty() && Length(Field("IdNoInputField")) == NumberLength;
}

Task AuthPanel::Send() {
	GameSystem &system = FileSaveData::Me->GSystem;
	std::string name = Field("NameInputField"), number = Field("IdNoInputField");
	auto confirm = [&](Callback done) {
		const LoginCallBack &login = system.LoginCallBack;
		Run(Requests::AuthUser(name, number, login.openID, login.access_token, done));
	};
	Json answer;
	co_await Asking::AwaitChange(confirm, answer);
	if (CodeOf(answer) != Codes::Done) {
		Toast(NotConfirmed);
		co_return Asking::Tell(Word(Words::Note), WhyNotConfirmed(CodeOf(answer)));
	}
	UserInformation &user = system.userInformation;
	// The flag is kept in two places, which must agree.
	system.IsAuth = user.IsAuth = true;
	user.name = name;
	user.age = answer["age"].Int();
	Toast(Confirmed);
	// Players with a password go back to the login panel, others straight to the title.
	LoginWays::HasPassword() ? LoadPanel::AddPanel("LoginPanel") : LoginWays::ToTitle();
	LoadPanel::ClosePanel(node);
}

void AuthPanel::OnClose() {
	LoginWays::Forget();
	// If the entrance panel is still open, closing this one is enough; otherwise the login has to
	// be started afresh.
	if (!LoadPanel::PanelIsActive("ServicesEntrancePanel")) LoginWays::Begin();
	LoadPanel::ClosePanel(node);
}
