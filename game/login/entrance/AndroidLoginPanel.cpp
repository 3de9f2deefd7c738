/*
 * Gets the player in without a form, by steps that wait for one another. The first frame presses
 * the button for him, which restarts the bar and the clock and asks the host; the host's answer
 * leads to Login, and LogIn then takes the identity to the account service, to the store where
 * there is one, and on to the choice of an area. On the desktop a failure ends in GiveUp,
 * elsewhere in OfferRetry, which makes the button ready for another round.
 */
#include "game/login/entrance/AndroidLoginPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/Asking.h"
#include "game/login/LoginWays.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/channels/AndroidLoginState.h"
#include "game/login/channels/Channels.h"
#include "game/net/requests/UserService.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(AndroidLoginPanel)

using namespace NetServices;

namespace {

enum { NoIdentity = 5043 };
constexpr double DeskPatience = 10, StorePatience = 100; ///< real seconds
constexpr float SpeedBefore = 0.01f,
                SpeedAfter = 0.1f; ///< lengths of the bar a second, until the host has answered and then

} // namespace

void AndroidLoginPanel::Created() { OnClick("LoginBtn", &AndroidLoginPanel::OnClickLogin); }

void AndroidLoginPanel::FirstFrame() {
	// The desktop's title sees to the policy itself.
	if (!Stores::IsDesk()) System().IsLookPrivacy = true;
	OnClickLogin();
}

void AndroidLoginPanel::OnClickLogin() {
	At("LoginBtn")->Show(false);
	At("Image")->Show(true);
	Find<Image>("Image/Image")->fill.amount = 0;
	waitingSince = Clock::Real();
	AndroidLoginState::AndroidLogin();
}

void AndroidLoginPanel::Frame() {
	// The bar shows time and not progress: 50 seconds without an identity fill half of it, and
	// once LoginID is there 5 more fill the rest. Nothing depends on its being full.
	float &fill = Find<Image>("Image/Image")->fill.amount;
	fill = std::min(fill + Clock::Step() * (System().LoginCallBack.LoginID.empty() ? SpeedBefore : SpeedAfter), 1.0f);
	double waited = Clock::Real() - waitingSince;
	// Here the limit counts during a login as well, while the store's limit below leaves a running
	// one alone.
	if (Stores::IsDesk() && waited > DeskPatience) return LoginWays::GiveUp(Word(Words::NoAnswer));
	// A store that is late can still answer, and one that never does can be asked again.
	if (!isLoggingIn && waited > StorePatience && !At("LoginBtn")->Shown()) OfferRetry();
}

void AndroidLoginPanel::Login() {
	// A host that reports twice must not start two logins. OfferRetry clears the flag again.
	if (!std::exchange(isLoggingIn, true)) Run(LogIn());
}

Task AndroidLoginPanel::LogIn() {
	const LoginCallBack &login = System().LoginCallBack;
	std::string name = login.androidVersionAppOpenID.empty() ? login.LoginID : login.androidVersionAppOpenID;
	Json answer;
	co_await UserService::UserPwdLogin(name, "", "", Binding::Outside, Asking::Into(answer));
	if (CodeOf(answer) != Codes::Accepted) co_return InitLoginFailMsg(Asking::ReasonOf(answer));
	if (Stores::HasStoreLogin() && StoreChannel::Current) {
		// From here on answer holds the store's verdict, whose success is Done and not Accepted.
		co_await Asking::Await([](Callback done) { StoreChannel::Current->LoginVerify(done); }, answer);
		if (CodeOf(answer) != Codes::Done) co_return InitLoginFailMsg(Asking::ReasonOf(answer));
	}
	SelectAreaBase::SelectArea(LoginKind::Channel);
	LoadPanel::ClosePanel(node);
}

void AndroidLoginPanel::LoginFail(bool isShowHint) {
	if (Stores::IsDesk()) return LoginWays::GiveUp(Word(NoIdentity));
	if (isShowHint) Toast(Words::LoginFailed);
	// A LogIn that still waits for its answer would otherwise go on to the areas behind the retry
	// button.
	StopAll();
	OfferRetry();
}

// LogIn comes here as its own last step, so unlike LoginFail this has no task to stop.
void AndroidLoginPanel::InitLoginFailMsg(const std::string &reason) {
	if (Stores::IsDesk()) return LoginWays::GiveUp(reason);
	Asking::TellThen(reason, {});
	OfferRetry();
}

void AndroidLoginPanel::OfferRetry() {
	isLoggingIn = false;
	// The shown button also keeps Frame from coming here again, since waitingSince stays old until
	// the next click.
	At("LoginBtn")->Show(true);
	At("Image")->Show(false);
}
