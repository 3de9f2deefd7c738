#include "engine/draw/Pictures.h"
#include "game/app/Words.h"
#include "game/host/stores/PracticePaymentPanel.h"
#include "game/login/WaitBoxes.h"
#include "game/login/accounts/FinalNotices.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/login/accounts/forms/AccountForm.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/news/StartGameRewardPanel.h"
#include "game/login/payment/PayStateHintPanel.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/shop/sharing/pictures/ShareImagePanel.h"
#include "tests/game/login/Logins.h"
#include "tests/game/ui/Looks.h"

namespace {

void ShowSharePicture() {
	SharingModule::CreateShareImage("IOS", "IslandsShare");
	ShareImagePanel::Instance->Init(Pictures::Make(SharingModule::GetPicture(SharingModule::FileOf("IslandsShare"))),
	                                "");
}

std::vector<Exhibit> Exhibits() {
	std::vector<Exhibit> all = {
	    {"SelectAreaPanel", "", [] { SelectAreaBase::SelectArea(LoginKind::OwnAccount); }},
	    {"AntiAddictionPanel", "", [] { AntiAddictionPanel::Me->Init(2); }},
	    {"ServiceActiveHintPanel", "", [] { Open<ServiceActiveHintPanel>()->Init(Word(1254)); }},
	    {"StartGameRewardPanel", "", [] { StartGameRewardPanel::Me->Init(0); }},
	    {"PayStateHintPanel", "", [] { PayStateHintPanel::Me->SetIsPayFail(Word(5040)); }},
	    {"PracticePaymentPanel", "", [] { PracticePaymentPanel::Ask(6, 1, 6, [](bool) {}); }},
	    {"ShareImagePanel", "", ShowSharePicture},
	};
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
	                          "GameAchievementPanel"})
		all.push_back({panel, "", [] {}, 0.1});
	return all;
}

class LoginLooks : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Languages, LoginLooks, testing::Values(0, 2));

TEST_P(LoginLooks, HaveNoBlemishes) {
	int language = GetParam();
	Device device("IOS");
	device.Prepare();
	LoadPanel::ClosePanel("StatementPanel");
	Online::LogIn(device.game);
	System().LoginCallBack.versionInfo = std::make_shared<VersionInfo>();
	UseScreen(1024, 768, language);
	for (const Exhibit &exhibit : Exhibits()) LookAt(exhibit, Format("login-{0}-{1}", language, exhibit.panel));
}

} // namespace
