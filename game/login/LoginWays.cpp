/*
 * Decides which panel comes next between the start of the program and the title. Begin picks the
 * login; after it, IntoGame, PastSynchronization and ToTitle form a chain in which a step either
 * opens a panel and stops there, or passes on to the next. The choices rest on the login answer
 * and the user information in the system data, so these must be filled in before IntoGame is
 * called.
 */
#include "game/login/LoginWays.h"

#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/Asking.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/channels/Channels.h"
#include "game/login/entrance/LoginPanel.h"
#include "game/login/entrance/OtherLoginWayPanel.h"
#include "game/login/entrance/ServicesEntrancePanel.h"
#include "game/login/title/StartUIPanel.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"

namespace {

enum { PlayOffline = 5021 };
constexpr int ReportAssets = 1; ///< a type of report

void OpenTitle() {
	if (auto title = Open<StartUIPanel>()) title->ShowStartUI();
}

/// The entrance, and over it the way in which the player logged in before.
void OpenAccountLogin() {
	const UserInformation &user = System().userInformation;
	Open<ServicesEntrancePanel>();
	if (user.bindingType == Binding::Outside)
		Open<AppleIDLoginWayPanel>();
	else if (user.bindingType == Binding::WeChat) {
		// Without the app the entrance stays open alone. The braces are needed: without them the
		// else below would belong to this inner if.
		if (System().IsHaveWXAPP) Open<OtherLoginWayPanel>();
	} else if (!user.OldLoginID.empty())
		Open<LoginPanel>();
}

} // namespace

void LoginWays::Begin() {
	bool isDeskOnline = Stores::IsDesk() && NetServices::GameHttpService::Exists();
	// Tested first, so a channel with its own accounts never reaches the store login while the
	// service system is open. On the desktop, a device that already knows its user id skips the
	// login and goes to the title.
	if (Stores::HasOwnAccounts() && PlayerData::Me->IsOpenServiceSystem) return OpenAccountLogin();
	if (Stores::HasStoreLogin() || (isDeskOnline && FileSaveData::UserID().empty()))
		return LoadPanel::AddPanel("AndroidLoginPanel");
	OpenTitle();
	// That store's build may be logged in already; its answer decides what the title shows.
	if (Android_YYB::Me) Android_YYB::Me->GetIsLogIN();
}

// A backup, known by its LastRecTime, rules out the asset report, even when nothing has to be
// downloaded: with LastRecTime set and IsNeedDownFile false, both conditions fail and the way
// leads straight on.
void LoginWays::IntoGame() {
	const LoginCallBack &login = System().LoginCallBack;
	bool hasBackup = !login.LastRecTime.empty();
	if (hasBackup && login.IsNeedDownFile && !login.FileID.empty())
		return LoadPanel::AddPanel("DataSynchronizationPanel");
	if (!hasBackup && login.needReport && login.reportType == ReportAssets && SelectAreaBase::IsHaveFile())
		return LoadPanel::AddPanel("AssetSynchronizationPanel");
	PastSynchronization();
}

void LoginWays::PastSynchronization() {
	if (System().LoginCallBack.isNeedAuth && !System().userInformation.IsAuth) return LoadPanel::AddPanel("AuthPanel");
	ToTitle();
}

void LoginWays::ToTitle() {
	for (const char *panel : {"ServicesEntrancePanel", "LoginListPanel", "LoginPanel", "OtherLoginWayPanel"})
		LoadPanel::ClosePanel(panel);
	// The form that asks for the password before a deletion leads to a login too. What lies under it is of the one
	// before.
	for (const char *panel : {"LogoutVerificationPanel", "LogOutPanel", "UserInfoPanel", "StartUIPanel"})
		LoadPanel::ClosePanel(panel);
	// Comes after the loops, because StartUIPanel is itself among the panels they close.
	OpenTitle();
	MainApp::Me->SetCheckFile();
}

// The login is cleared before the title opens, so the title already finds IsLogin false.
void LoginWays::GiveUp(const std::string &reason) {
	Forget();
	OpenTitle();
	Asking::Tell(Word(Words::LoginFailed), Format(Word(PlayOffline), reason));
	for (const char *panel : {"AndroidLoginPanel", "SelectAreaPanel"}) LoadPanel::ClosePanel(panel);
}

bool LoginWays::HasPassword() {
	int binding = System().userInformation.bindingType;
	return Stores::HasOwnAccounts() && (binding == Binding::Name || binding == Binding::EMail);
}

// userInformation is left alone, so OpenAccountLogin can still offer the way in which the player
// logged in before.
void LoginWays::Forget() {
	NetServices::GameServerService::CloseClient();
	System().LoginCallBack = {};
	System().logoutState.StateID = 0;
	System().logoutState.LogoutTime = 0;
	System().IsLogin = false;
}
