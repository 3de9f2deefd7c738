/*
 * Photographs the panels and message boxes of login, account, payment and sharing in two
 * languages, and fails where a box shows blemishes. Exhibits() pairs panels with the code that
 * fills them, Boxes() pairs parts that come up over a panel with the code that shows them. The
 * test logs one device in, sets screen and language, then walks the first list and after it the
 * second. System() and the open panels are shared by the entries, so their order matters, and both
 * lists are built only once the language is set.
 */
#include "engine/draw/Pictures.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/host/stores/PracticePaymentPanel.h"
#include "game/login/DataExceptionPanel.h"
#include "game/login/WaitBoxes.h"
#include "game/login/accounts/FinalNotices.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/login/accounts/forms/AccountForm.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/entrance/ServicesEntrancePanel.h"
#include "game/login/news/StartGameRewardPanel.h"
#include "game/login/payment/PayStateHintPanel.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/shop/sharing/pictures/ShareImagePanel.h"
#include "tests/game/login/Logins.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

namespace {

// The image is created first because the panel is handed the picture that is then fetched under
// the same name.
void ShowSharePicture() {
	SharingModule::CreateShareImage("IOS", "IslandsShare");
	ShareImagePanel::Instance->Init(Pictures::Make(SharingModule::GetPicture(SharingModule::FileOf("IslandsShare"))),
	                                "");
}

// The state must be in place before Init, which is given no arguments. LogoutTime is the present
// moment in each of the three states.
void ShowDeletion(LogOutPanel::State state) {
	System().logoutState.StateID = state;
	System().logoutState.LogoutTime = TimeFormat::GetNowSecondsTime();
	LogOutPanel::Me->Init();
	// Due is the last of the three states in Exhibits(). Resetting here lets the plain LogOutPanel
	// further down the list open without a deletion under way.
	if (state == LogOutPanel::Due) System().logoutState = {};
}

// A panel may be listed more than once, but then its second text must differ: panel and text
// together name the picture, as in login-0-LogOutPanelready and login-0-LogOutPaneldue.
std::vector<Exhibit> Exhibits() {
	std::vector<Exhibit> all = {
	    {"SelectAreaPanel", "", [] { SelectAreaBase::SelectArea(LoginKind::OwnAccount); }},
	    {"AntiAddictionPanel", "", [] { AntiAddictionPanel::Me->Init(2); }},
	    {"ServiceActiveHintPanel", "", [] { Open<ServiceActiveHintPanel>()->Init(Word(1254)); }},
	    {"StartGameRewardPanel", "", [] { StartGameRewardPanel::Me->Init(0); }},
	    {"PayStateHintPanel", "", [] { PayStateHintPanel::Me->SetIsUnconfirmed(); }},
	    {"PracticePaymentPanel", "", [] { PracticePaymentPanel::Ask(6, 1, 6, [](bool) {}); }},
	    {"ShareImagePanel", "", ShowSharePicture},
	    {"DataExceptionPanel", "", [] { DataExceptionPanel::Me->Init(1000016, ""); }},
	    {"PayStateHintPanel", "waiting", [] {}},
	    {"StartGameRewardPanel", "claim", [] { StartGameRewardPanel::Me->Init(2); }},
	    {"AntiAddictionPanel", "limited", [] { AntiAddictionPanel::Me->Init(1); }},
	    {"LogOutPanel", "ready", [] { ShowDeletion(LogOutPanel::Ready); }},
	    {"LogOutPanel", "waiting", [] { ShowDeletion(LogOutPanel::Waiting); }},
	    {"LogOutPanel", "due", [] { ShowDeletion(LogOutPanel::Due); }},
	};
	// These panels are handed nothing. They come after the entries above, so whatever those leave
	// in System() is still there when these open.
	for (const char *panel : {"ServicesEntrancePanel",
	                          "LoginPanel",
	                          "LoginListPanel",
	                          "OtherLoginWayPanel",
	                          "AppleIDLoginWayPanel",
	                          "AndroidLoginPanel",
	                          "RegisterPanel",
	                          "CodePanel",
	                          "FindPwdByEmailPanel",
	                          "ResetCodePanel",
	                          "BindingsEmailPanel",
	                          "AuthPanel",
	                          "ObsessHintPanel",
	                          "LogOutHintPanel",
	                          "LogOutPanel",
	                          "LogoutAgreementPanel",
	                          "LogoutVerificationPanel",
	                          "ResetNamePanel",
	                          "ResetNameHintPanel",
	                          "UserInfoPanel",
	                          "AccountInformationPanel",
	                          "UpdateClientPanel",
	                          "UpdateTabPanel",
	                          "DataSynchronizationPanel",
	                          "AssetSynchronizationPanel",
	                          "EvaluatePanel",
	                          "EvaluateRewardPanel",
	                          "AnnouncementPanel",
	                          "ActivityAnnouncementPanel",
	                          "GameAchievementPanel",
	                          "QuitPanel",
	                          "PrivacyPanel",
	                          "AgreementPanel",
	                          "BugPanel"})
		all.push_back({panel, "", [] {}, 0.1});
	return all;
}

/// A box that comes up over its panel.
struct Box {
	// The panel is loaded by its name; the path is looked up below that panel's node.
	const char *panel, *path;
	std::function<void(NodeRef)> show;
};

std::vector<Box> Boxes() {
	// The inner function runs long after this one has returned, so it must hold the word number by
	// value. The caption is looked up when the box is shown, the reason texts below already while
	// the list is built.
	auto progress = [](int word) { return [=](NodeRef box) { box->Get<ProgressBox>()->Begin(Word(word), 0.4f); }; };
	auto result = [](int word, std::string reason) {
		return [=](NodeRef box) { box->Get<ResultBox>()->Tell(Word(word), reason, Words::Confirm); };
	};
	// Opens the panel when the box is shown, not while the list is being built.
	auto entrance = [] { return Open<ServicesEntrancePanel>(); };
	return {
	    {"LoginPanel", "LoginProgressUI", progress(1209)},
	    {"LoginPanel", "LoginFailUI", result(1222, Word(5007))},
	    {"DataSynchronizationPanel", "ProgressUI", progress(1211)},
	    {"DataSynchronizationPanel", "FinishUI", result(516, Word(1213) + "504" + Word(Words::Colon) + Word(5033))},
	    {"BugPanel", "EMailUI", [](NodeRef) { PlayHand().Do("tap BugPanel/Button"); }},
	    {"LogOutPanel", "LoginVerificationUI", [](NodeRef box) { box->Show(true); }},
	    {"ServicesEntrancePanel", "AgreementUI", [=](NodeRef) { entrance()->InitAgreementUI(); }},
	    {"ServicesEntrancePanel", "PrivacyUI", [=](NodeRef) { entrance()->InitPrivacy(); }},
	    {"GameAchievementPanel", "AchievementTypeList",
	     [](NodeRef) { PlayHand().Do("tap GameAchievementPanel/AchievementList/Viewport/Content/1"); }},
	};
}

// Hides the function of the same name outside this namespace, which takes an Exhibit; the test
// therefore calls that one with a leading ::.
void LookAt(const Box &box, const std::string &picture) {
	LoadPanel::AddPanel(box.panel);
	Game::Pass(0.1);
	NodeRef shown = LoadPanel::GetPanelTrans(box.panel)->At(box.path);
	box.show(shown);
	Game::Pass(0.1);
	// The picture is taken before the check, so that there is one to look at when the check fails.
	// A failure does not stop the walk.
	TakePicture(picture);
	EXPECT_THAT(Blemishes(shown), testing::IsEmpty()) << picture;
	// Some panels have two boxes in a row, such as LoginPanel. Closing it keeps the first box out
	// of the second picture.
	LoadPanel::ClosePanel(box.panel);
}

class LoginLooks : public testing::TestWithParam<int> {};
// The parameter is the language number, so the whole walk runs twice, with pictures named
// login-0-... and login-2-...
INSTANTIATE_TEST_SUITE_P(Languages, LoginLooks, testing::Values(0, 2));

TEST_P(LoginLooks, HaveNoBlemishes) {
	int language = GetParam();
	Device device("IOS");
	device.Prepare();
	LoadPanel::ClosePanel("StatementPanel");
	Online::LogIn(device.game);
	// The pointer can be null after a login that names no version. An empty object stands in for
	// the panels that are opened here without such a login.
	System().LoginCallBack.versionInfo = std::make_shared<VersionInfo>();
	// Has to come before both lists are built, since their entries look words up at once.
	UseScreen(1024, 768, language);
	std::string name = Format("login-{0}-", language);
	for (const Exhibit &exhibit : Exhibits()) ::LookAt(exhibit, name + exhibit.panel + exhibit.name);
	for (const Box &box : Boxes()) LookAt(box, name + box.panel + box.path);
}

} // namespace
