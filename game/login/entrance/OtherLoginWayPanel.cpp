/*
 * Logs in with an identity that the host fetches. WaitLogin notes the binding, shows the progress
 * box and asks the host; the reply comes in its own time, and OnLogin then sends LoginID to the
 * account service without a password. The flag isWaiting joins the two halves, so that a reply
 * counts only while one is expected.
 */
#include "game/login/entrance/OtherLoginWayPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/login/Asking.h"
#include "game/login/WaitBoxes.h"
#include "game/login/channels/DouYinEvent.h"
#include "game/login/channels/WXAPI.h"
#include "game/save/FileSaveData.h"

COMPONENT_NAME(OtherLoginWayPanel)
COMPONENT_NAME(AppleIDLoginWayPanel)

void OutsideLogin::Created() {
	LoginBase::Created();
	OnClick("LoginWay/WX", [this] { Run(WaitLogin()); });
}

void OutsideLogin::FirstFrame() {
	if (System().IsClickBtnLogin) Run(WaitLogin());
}

Task OutsideLogin::WaitLogin() {
	isWaiting = true;
	Login().bindingType = BindingType();
	InitLoginProgressUI();
	co_await Seconds(0.2);
	AskHost();
}

void OutsideLogin::OnLogin() {
	// A second reply, or one that comes after a failure, finds the flag cleared and is dropped.
	if (!std::exchange(isWaiting, false)) return;
	if (Asking::HasNetwork())
		Run(LogIn(Login().LoginID, "", BindingType()));
	else
		At("LoginProgressUI")->Show(false);
}

void OutsideLogin::SetFailMsg(const std::string &msg) {
	isWaiting = false;
	// The host may send a number or a sentence: "12" or an empty message is looked up by ReasonOf,
	// "Cancelled" is shown as it stands.
	bool isCode = msg.empty() || ReadInt(msg);
	InitLoginFailMsg(isCode ? Asking::ReasonOf(msg) : msg);
}

// WeChat

void OtherLoginWayPanel::AskHost() { WXAPI::WXLogin(); }

void OtherLoginWayPanel::Frame() {
	constexpr float TimeOut = 0.5f; // of the bar
	// OnLogin clears isWaiting, so this limit is for the host alone and not for the account
	// service's answer.
	if (!isWaiting || Find<ProgressBox>("LoginProgressUI")->Fill() < TimeOut) return;
	Asking::Tell(Word(Words::Note), Word(Words::UnknownError));
	LoadPanel::ClosePanel(node);
}

void OtherLoginWayPanel::LoginSuccess() {
	DouYinEvent::onEventRegister("WX");
	// The player may have come by way of the password form, which would otherwise stay open.
	LoadPanel::ClosePanel("LoginPanel");
	SelectArea(LoginKind::OtherWay);
}

// Apple

void AppleIDLoginWayPanel::Created() {
	OutsideLogin::Created();
	Host::Messages->Add([self = Ref(this)](std::string_view message, std::string_view text) {
		// The message may arrive when the panel is gone, and self is then empty.
		if (!self || !self->isWaiting) return;
		if (message == "AppleSignInFail") self->SetFailMsg(std::string(text));
		if (message != "AppleSignedIn" || text.empty()) return;
		// This has to come first, because OnLogin reads the identity from the record.
		Login().LoginID = text;
		self->SetAppIDIsLogin(true);
	});
}

void AppleIDLoginWayPanel::AskHost() { Util::Communication("AppleSignIn"); }

void AppleIDLoginWayPanel::LoginSuccess() {
	LoadPanel::ClosePanel("LoginPanel");
	SelectArea(LoginKind::AppleID);
}
