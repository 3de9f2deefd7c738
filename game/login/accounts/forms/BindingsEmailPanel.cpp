/*
 * Sends the typed e-mail address to the user service to be bound to the account and keeps it in
 * the save data once the service accepts it, or else tells the player why it was refused.
 */
#include "game/login/accounts/forms/BindingsEmailPanel.h"

#include "game/login/Asking.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(BindingsEmailPanel)

using namespace NetServices;

namespace {

enum { Bound = 1256, NotBound = 1258, AboutBinding = 5024, IsAnothers = 9800 };
constexpr std::string_view IsBound = "1", IsOfAnother = "210";

std::string WhyNotBound(const Json &answer) {
	if (answer.Has("message")) return answer["message"].AsText();
	return CodeOf(answer) == IsOfAnother ? Word(IsAnothers) : Asking::CodeText(CodeOf(answer));
}

} // namespace

bool BindingsEmailPanel::IsFilledIn() const { return Asking::IsEMail(EMail()); }

Task BindingsEmailPanel::Send() {
	// Read once before the wait, so the address stored is the one sent, even if the field changes
	// meanwhile.
	std::string address = EMail();
	Json answer;
	co_await Asking::AwaitChange([=, this](Callback done) { Run(UserService::BindingMail(address, done)); }, answer);
	if (CodeOf(answer) == IsBound) {
		FileSaveData::Me->GSystem.userInformation.OldEmail = address;
		co_return Succeed(Bound);
	}
	Toast(NotBound);
	Asking::Tell(Word(AboutBinding), WhyNotBound(answer));
}
