/*
 * Leads an account through the states of its deletion, which live in the saved data and not in the
 * panel. Init draws every text and button from that state, so whatever changes the state calls
 * Init afterwards or closes the panel. Requests go through Ask, which moves on to Applied,
 * Cancelled or Deleted once the answer is in.
 */
#include "game/login/accounts/LogOutPanel.h"

#include "game/app/Words.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"
#include "game/host/Stores.h"
#include "game/login/Asking.h"
#include "game/login/LoginWays.h"
#include "game/login/accounts/LogoutAgreementPanel.h"
#include "game/login/accounts/LogoutVerificationPanel.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(LogOutPanel)

using namespace NetServices;

namespace {

enum {
	TickFirst = 2263,
	Now = 2265,
	FirstState = 2266,
	Apply = 2270,
	CancelRequest = 2271,
	SendApplication = 2272,
	DeleteForGood = 2273,
	NotAccepted = 5025,
	NotCancelled = 5026,
	NotDeleted = 5027,
	Withdrawn = 16001,
	IsDeleted = 16002,
};
constexpr double WaitingPeriod = 86400;

LogoutState &Deletion() { return System().logoutState; }
// The agreement must be ticked in all states but Ready.
bool MayGoOn() { return Deletion().StateID == LogOutPanel::Ready || Deletion().IsLookAgreement; }
// In seconds, and below zero once the day is over: 90000 seconds after the application it gives
// -3600.
double TimeLeft() { return WaitingPeriod - TimeFormat::Since(Deletion().LogoutTime); }

} // namespace

void LogOutPanel::Created() {
	OnClick("TrueBtn", &LogOutPanel::OnClickTrueBtn);
	OnClick("FalseBtn", [this] { Run(Ask(Requests::cancelPreUnregister, NotCancelled, &LogOutPanel::Cancelled)); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Agreement", [] { Open<LogoutAgreementPanel>(); });
	OnClick("ClickBox", [this] {
		Deletion().IsLookAgreement = true;
		Init();
	});
	OnClick("LoginVerificationUI/LoginBtn", [this] {
		Open<LogoutVerificationPanel>();
		At("LoginVerificationUI")->Show(false);
	});
	OnClick("LoginVerificationUI/Ret", [this] { At("LoginVerificationUI")->Show(false); });
	Init();
}

void LogOutPanel::Init() {
	int state = Deletion().StateID;
	std::string left = Countdown(TimeLeft());
	// The state is added to the number of the first text, so Waiting (2) takes text 2268. The
	// texts must stand in the order of State.
	SetText("Hint", Word(Now) + Word(FirstState + state) + (state == Waiting ? left : ""));
	SetText("TrueBtn/Text", Word(state == NotApplied ? Apply : state == Ready ? SendApplication : DeleteForGood));
	SetText("FalseBtn/Text", Word(state == Ready ? int(Words::Cancel) : CancelRequest));
	At("TrueBtn")->Show(state != Waiting);
	ShowAsReady(At("TrueBtn"), MayGoOn());
	At("FalseBtn")->Show(state != NotApplied);
	// Once the deletion is under way Ret is hidden, and FalseBtn, which withdraws it, takes its
	// place.
	At("Ret")->Show(state == NotApplied);
	At("ClickBox/Image")->Show(Deletion().IsLookAgreement);
}

void LogOutPanel::Frame() {
	if (Deletion().StateID != Waiting) return;
	// Only the clock ends Waiting. Init then runs each frame, which keeps the countdown moving and
	// brings TrueBtn back when the state turns to Due.
	if (TimeLeft() < 0) Deletion().StateID = Due;
	Init();
}

void LogOutPanel::OnClickTrueBtn() {
	int state = Deletion().StateID;
	if (!MayGoOn()) return Toast(TickFirst);
	if (state == Ready) {
		Run(Ask(Requests::preUnregister, NotAccepted, &LogOutPanel::Applied));
	} else if (state == Due) {
		Run(Ask(Requests::Unregister, NotDeleted, &LogOutPanel::Deleted));
	} else if (LoginWays::HasPassword()) {
		// With a password, LogoutVerificationPanel sets Ready after its check; without one there
		// is nothing to ask for, and the state advances here.
		At("LoginVerificationUI")->Show(true);
	} else {
		Deletion().StateID = Ready;
		Init();
	}
}

Task LogOutPanel::Ask(const Sends<> &request, int failure, void (LogOutPanel::*done)()) {
	Json answer;
	co_await Asking::AwaitChange([&](Callback answered) { request(answered); }, answer);
	// What was never sent needs no service to be taken back; without one there would be no way out of this screen.
	bool isOnlyHere = done == &LogOutPanel::Cancelled && Deletion().StateID == Ready;
	// On failure the state stays as it was, so the player can press the button again.
	CodeOf(answer) == Codes::Done || isOnlyHere ? (this->*done)() : Toast(failure);
}

void LogOutPanel::Applied() {
	// Set before Init, which reckons the countdown from it. Saving at the end lets the waiting
	// period outlast the program.
	Deletion().LogoutTime = TimeFormat::GetNowSecondsTime();
	Deletion().StateID = Waiting;
	Init();
	FileSaveData::SaveFile();
}

void LogOutPanel::Cancelled() {
	// A time of 0 means that no application was accepted, so there is nothing to report. It has to
	// be read before it is reset.
	if (Deletion().LogoutTime > 0) Toast(Withdrawn);
	Deletion().LogoutTime = 0;
	Deletion().StateID = NotApplied;
	LoadPanel::ClosePanel(node);
}

void LogOutPanel::Deleted() {
	LoginWays::Forget();
	System().userInformation.OldLoginID = System().userInformation.OldPassWorld = "";
	FileSaveData::SaveFile();
	// These panels belong to the deleted account and go before the way to a new login opens.
	for (const char *panel : {"StartUIPanel", "SelectAreaPanel", "UserInfoPanel", "AccountInformationPanel"})
		LoadPanel::ClosePanel(panel);
	Stores::HasOwnAccounts() ? LoadPanel::AddPanel("ServicesEntrancePanel") : LoginWays::Begin();
	LoadPanel::ClosePanel(node);
	Toast(IsDeleted);
}
