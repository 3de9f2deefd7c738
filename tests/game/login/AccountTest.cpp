/*
 * Plays the login, account and age-limit screens as a user would, by tapping, typing and looking
 * for texts, against a service whose answers can be spoiled or delayed. Accounts starts from a
 * registered player who is logged in; other tests make a Device for the channel they need, or a
 * bare Game. Steps run in order on one running app, so each relies on the screen that the step
 * before it left. Results are read from the screens, the log, LoginCallBack and FileSaveData, and
 * a Kill followed by a Start shows what outlasts a run.
 */
#include "engine/App.h"
#include "engine/base/DateTime.h"
#include "engine/ui/InputField.h"
#include "game/host/Host.h"
#include "game/login/Asking.h"
#include "game/login/ServicesModule.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/UserService.h"
#include "game/save/TimeSystem.h"
#include "game/ui/Screen.h"
#include "tests/game/login/Logins.h"

namespace {

using namespace NetServices;

/// A player who has registered as "ann", at the title.
class Accounts : public testing::Test, protected Device {
protected:
	// bob is registered straight at the service, so that the form can be refused his name: the
	// error appears, the form stays open, and the second Fill registers ann from it. A test body
	// begins with UserInfoPanel open and ann logged in with the password sardine.
	Accounts() : Device("TARVIK") {
		Start();
		Online::Await([](Callback done) {
			GameHttpService::Instance->Run(UserService::UserPwdRegister("bob", "bobs-word", done));
		});
		Do("tap ServicesEntrancePanel/Login");
		Do("tap LoginPanel/RegisterBtn");
		Fill("RegisterPanel", {"bob", "sardine", "sardine"}, "Button");
		Do("see \"注册失败：账号已经被人用了\"");
		Fill("RegisterPanel", {"ann", "sardine", "sardine"}, "Button");
		Do("tap SelectAreaPanel/Button");
		Do("tap StartUIPanel/StartUI/FunctionBtn/AccountInfo");
	}
	// Sets the fields in the order in which All finds them under the panel, then taps the button.
	// With fewer texts than fields, the remaining fields stay as they were.
	void Fill(const char *panel, std::vector<const char *> texts, const char *button) {
		auto fields = LoadPanel::GetPanelTrans(panel)->All<InputField>();
		for (size_t i = 0; i < texts.size(); i++) fields.at(i)->Set(texts[i]);
		Do(Format("tap {0}/{1}", panel, button));
	}
};

TEST_F(Accounts, AChangedPasswordRenewsTheToken) {
	Do("tap UserInfoPanel/CodeBtn");
	Do("tap CodePanel/ResetCodeBtn");
	// The repetition differs by one capital, so the form refuses it. The next try agrees with
	// itself but gives a wrong old password.
	Fill("ResetCodePanel", {"sardine", "biscuit", "Biscuit"}, "TrueBtn");
	Do("see \"请检查输入\"");
	Fill("ResetCodePanel", {"wrong", "biscuit", "biscuit"}, "TrueBtn");
	Do("see \"旧密码不对\"");
	Do("tap ShowHintInfoPanel/Button");
	Online::Do("spoil /account/vbSetPwd/newPwd garbage"); // and yet it is changed
	// The answer to this request cannot be read, and still the player must be told of success
	// after this one try.
	Fill("ResetCodePanel", {"sardine", "biscuit", "biscuit"}, "TrueBtn");
	Do("tap ServiceActiveHintPanel/Button");
	// The expired token is renewed with the password that the device keeps. The callback runs only
	// if that is already biscuit and no longer the sardine of the registration.
	Online::Do("expire");
	bool isThere = false;
	ServicesDataMethod::SpecialRequire([&] { isThere = true; });
	Settle();
	EXPECT_TRUE(isThere);
	// With a kept password that the service does not accept, the renewal fails and the player is
	// told that he is not logged in.
	Login().PassWorld = "another device has changed it";
	Online::Do("expire");
	ServicesDataMethod::SpecialRequire([] {});
	Settle();
	Do("see GameHintPanel 还没有登录");
	// Neither password may turn up in the log, whatever the failed and spoiled requests above have
	// written there.
	for (const char *password : {"sardine", "biscuit"}) EXPECT_EQ(Logged().find(password), std::string::npos);
}

TEST_F(Accounts, AnEMailAddressRecoversThePasswordAndLogsIn) {
	Do("tap UserInfoPanel/EmailBtn");
	// Code 210 is shown as an address that belongs to another account. The next Fill uses the same
	// form, so a refusal must leave it usable.
	Online::Do("spoil /account/vbBinding/Binding code 210");
	Fill("BindingsEmailPanel", {"bob@isle.org"}, "Button");
	Do("see ShowHintInfoPanel 别的账号");
	Do("tap ShowHintInfoPanel/Button");
	Fill("BindingsEmailPanel", {"ann@isle.org"}, "Button");
	Do("tap ServiceActiveHintPanel/Button");
	Do("see UserInfoPanel/PwdRepeatInputField ann@isle.org");
	Kill();
	Start();
	Do("tap LoginPanel/FindPwdBtn");
	Fill("FindPwdByEmailPanel", {"", "bob@isle.org"}, "Button");
	Do("see ShowHintInfoPanel 没有带密码的账号绑定这个邮箱");
	Do("tap ShowHintInfoPanel/Button");
	Fill("FindPwdByEmailPanel", {"", "ann@isle.org"}, "Button");
	Do("tap ServiceActiveHintPanel/Button");
	std::string letter = Files::Read(game.data.path + "/service/recovery-letter.txt").value();
	// The new password is known from the letter alone: it is the text after the phrase, up to the
	// end of that line.
	std::string password = Split(Split(letter, "with the password ").back(), "\n").front();
	Fill("LoginPanel", {"ann@isle.org", "wrong"}, "Button");
	Do("is LoginPanel/LoginFailUI/Reason 用户名或者密码错误");
	Do("tap LoginPanel/LoginFailUI/True");
	Fill("LoginPanel", {"ann@isle.org", password.c_str()}, "Button");
	Do("tap SelectAreaPanel/Button");
	// The address is a second way to name the account, but LoginID must still be the name.
	EXPECT_EQ(System().LoginCallBack.LoginID, "ann");
}

/// Else the form would do nothing more without a word, or be closed when it is told that all went well.
TEST_F(Accounts, NobodyGetsPastALateAnswer) {
	Do("tap UserInfoPanel/EmailBtn");
	// The spoilt answers are used up in turn: the first never comes and the next is 20 late. At 20
	// and again at 70 a tap must not remove LoadingPanel; at 82 the success hint is there.
	for (const char *how : {"lost", "late 20"}) Online::Do(Format("spoil /account/vbBinding/Binding {0}", how));
	Fill("BindingsEmailPanel", {"ann@isle.org"}, "Button");
	DoAll({"wait 20", "tap LoadingPanel", "see LoadingPanel", "wait 50", "tap LoadingPanel", "see LoadingPanel",
	       "wait 12", "tap ServiceActiveHintPanel/Button", "gone LoadingPanel",
	       "see UserInfoPanel/PwdRepeatInputField ann@isle.org"});
}

TEST_F(Accounts, ANameThatHoldsAMaskedWordLogsInWhereItIsTyped) {
	Online::Await([](Callback done) {
		GameHttpService::Instance->Run(UserService::UserPwdRegister("yoshito", "herring", done));
	});
	Kill();
	Start();
	Fill("LoginPanel", {"yoshito", "herring"}, "Button");
	Do("tap SelectAreaPanel/Button");
	// Had the name been masked on its way, the service would have been asked for another account,
	// and LoginID would differ from what was typed.
	EXPECT_EQ(System().LoginCallBack.LoginID, "yoshito");
}

TEST_F(Accounts, OnlyItsOwnPasswordLeadsToItsDeletion) {
	std::string token = System().LoginCallBack.access_token;
	// Until ClickBox is ticked, TrueBtn leads nowhere: the first tap must not bring up
	// LoginVerificationUI.
	for (const char *step :
	     {"tap UserInfoPanel/LogOutBtn", "tap LogOutPanel/TrueBtn", "gone LogOutPanel/LoginVerificationUI",
	      "tap LogOutPanel/Agreement", "tap LogoutAgreementPanel/True", "tap LogOutPanel/ClickBox",
	      "tap LogOutPanel/TrueBtn", "tap LogOutPanel/LoginVerificationUI/LoginBtn"})
		Do(step);
	// bob's name and password are right, but for another account. They must be refused without his
	// token taking the place of ann's.
	Fill("LogoutVerificationPanel", {"bob", "bobs-word"}, "Button");
	Do("tap LogoutVerificationPanel/LoginFailUI/True");
	EXPECT_EQ(System().LoginCallBack.access_token, token);
	Fill("LogoutVerificationPanel", {"ann", "sardine"}, "Button");
	Do("tap LogOutPanel/TrueBtn");
	// The countdown starts from 24 hours. The text stops at the tens of seconds, so a reading from
	// 23:59:50 to 23:59:59 passes.
	Do("see LogOutPanel/Hint 23:59:5");

	Kill();
	Start();
	Do("tap LoginPanel/Button");
	// The wait goes on across the restart: TrueBtn is missing until 25 hours, more than the 24
	// needed, have gone by. Afterwards ann's name and password must no longer log in.
	for (const char *step : {"gone LogOutPanel/TrueBtn", "later 25h", "wait 1", "tap LogOutPanel/TrueBtn",
	                         "tap ServicesEntrancePanel/Login"})
		Do(step);
	Fill("LoginPanel", {"ann", "sardine"}, "Button");
	Do("see LoginPanel/LoginFailUI");
}

TEST_F(Accounts, AnotherLoginFromTheDeletionLeavesNoneOfItsScreens) {
	DoAll({"tap UserInfoPanel/LogOutBtn", "tap LogOutPanel/ClickBox", "tap LogOutPanel/TrueBtn",
	       "tap LogOutPanel/LoginVerificationUI/LoginBtn", "tap LogoutVerificationPanel/OtherLoginWay",
	       "tap OtherLoginWayPanel/LoginWay/WX", "wait 0.3", "tap SelectAreaPanel/Button"});
	// The login was begun from inside these panels. Once it succeeds they must be closed, or they
	// would remain over the title of the new player.
	EXPECT_TRUE(IsOpen("StartUIPanel"));
	for (const char *panel : {"LogoutVerificationPanel", "LogOutPanel", "UserInfoPanel"})
		EXPECT_FALSE(IsOpen(panel)) << panel;
}

TEST_F(Accounts, AWeChatLoginThatIsAnsweredTooLateTakesNoneOver) {
	(*Host::Messages)("ServicesLogin", "somebody|token");
	// The message arrives while ann is logged in and no such login is under way, so neither her
	// LoginID nor openIDWX may change.
	EXPECT_EQ(System().LoginCallBack.LoginID, "ann");
	EXPECT_EQ(System().LoginCallBack.openIDWX, "");
}

TEST_F(Accounts, ANameMayLookLikeAnAddress) {
	Kill();
	Start();
	Do("tap LoginPanel/RegisterBtn");
	// The first try is refused with 212; the second registers him, but its answer is unreadable.
	// The third, with the same name and password, gets in, whereas the constructor's try for bob
	// with a different password was turned away.
	Online::Do("spoil /account/vbLogin/Register code 212");
	Online::Do("spoil /account/vbLogin/Register garbage"); // and yet he is registered
	Fill("RegisterPanel", {"cat@isle.org", "herring", "herring"}, "Button");
	DoAll({"see \"注册失败：212\"", "tap RegisterPanel/Button", "tap RegisterPanel/Ret", "tap LoginPanel/RegisterBtn"});
	Fill("RegisterPanel", {"cat@isle.org", "herring", "herring"}, "Button");
	// Tag 3 has no area to choose and so shows no button; tag 2 has one.
	DoAll({"tap SelectAreaPanel/Tags/3", "see SelectAreaPanel/Null", "gone SelectAreaPanel/Button",
	       "tap SelectAreaPanel/Tags/2", "tap SelectAreaPanel/Button"});
	EXPECT_EQ(System().LoginCallBack.LoginID, "cat@isle.org");
	// No e-mail address has been bound here, so the renewal works only if the text is sent as a
	// name.
	Online::Do("expire");
	bool isRenewed = false;
	ServicesDataMethod::ResetToken([&](bool outcome) { isRenewed = outcome; });
	Settle();
	EXPECT_TRUE(isRenewed);
}

TEST(DeskAccount, IsANewOneAfterItsDeletion) {
	Device device;
	device.Prepare();
	device.LogIn();
	std::string before = FileSaveData::UserID();
	// The first round is called off with FalseBtn. The second goes through after 25 hours,
	// although the answer to the deletion is garbage. The player then gets a new UserID, and a
	// hint says that the earlier save on this device was not deleted.
	for (const char *step :
	     {"tap StartUIPanel/StartUI/FunctionBtn/AccountInfo", "tap UserInfoPanel/LogOutBtn", "tap LogOutPanel/ClickBox",
	      "tap LogOutPanel/TrueBtn", "tap LogOutPanel/TrueBtn", "tap LogOutPanel/FalseBtn", "gone LogOutPanel",
	      "tap UserInfoPanel/LogOutBtn", "tap LogOutPanel/TrueBtn", "tap LogOutPanel/TrueBtn", "later 25h", "wait 1",
	      "service spoil /user/unregister garbage", "tap LogOutPanel/TrueBtn", "until StartUIPanel", "wait 1",
	      "gone LogOutPanel", "see SmallHintPanel 这台设备上原来的存档没有删除"})
		device.Do(step);
	EXPECT_NE(FileSaveData::UserID(), before);
	EXPECT_NE(FileSaveData::UserID(), "");
}

/// A password or WeChat would lead to an account that no later start of this build logs in.
TEST(StoreAccount, GivesWayToANewOneOfTheSameStore) {
	Device device("MI");
	device.LogIn();
	std::string before = FileSaveData::UserID();
	// After the deletion SelectAreaPanel must come up without ServicesEntrancePanel, so the player
	// is not asked for a way to log in.
	device.DoAll({"tap StartUIPanel/StartUI/FunctionBtn/AccountInfo", "tap UserInfoPanel/LogOutBtn",
	              "tap LogOutPanel/ClickBox", "tap LogOutPanel/TrueBtn", "tap LogOutPanel/TrueBtn", "later 25h",
	              "wait 1", "tap LogOutPanel/TrueBtn", "until SelectAreaPanel", "gone ServicesEntrancePanel", "wait 1",
	              "tap SelectAreaPanel/Button", "until StartUIPanel"});
	EXPECT_NE(FileSaveData::UserID(), before);
	EXPECT_NE(FileSaveData::UserID(), "");
}

TEST(AccountSheet, OffersWhatTheLoginHas) {
	for (const char *channel : {"MI", "360"}) {
		SCOPED_TRACE(channel);
		Device device(channel);
		// One side is a std::string, so the texts are compared and not the pointers.
		bool hasAccount = channel == std::string("MI");
		hasAccount ? device.LogIn() : device.Start();
		device.DoAll({"tap StartUIPanel/StartUI/FunctionBtn/AccountInfo", "gone UserInfoPanel/CodeBtn",
		              "tap UserInfoPanel/LogOutBtn"});
		// Without an account there is nothing to delete, and LogOutBtn opens no panel. The e-mail
		// button then gives the reason, which changes once TellOffline has been called.
		EXPECT_EQ(device.IsOpen("LogOutPanel"), hasAccount);
		if (hasAccount) continue;
		device.DoAll({"tap UserInfoPanel/EmailBtn", "see GameHintPanel 这个版本没有游戏账号"});
		NetServices::HttpRequest::TellOffline();
		device.Do("see GameHintPanel 这个版本没有联网功能");
	}
}

TEST(Nickname, IsCheckedAndThenChanged) {
	Device device;
	device.Prepare();
	// The order to rename comes with the answer to the login, so it is set before LogIn. A panel
	// opened by it has no Ret.
	Online::Do(R"(login resetNickName {"nickName": "rude"})");
	device.LogIn();
	device.Continue();
	device.Do("until ResetNamePanel");
	device.Do("gone ResetNamePanel/Ret");
	EXPECT_TRUE(Screen::WorldStands());
	device.Do("see ResetNamePanel/T1 rude");
	// Three letters are too few, 17 are too many, and a space inside is not allowed. 小岛 passes
	// with two characters where Ann fails with three, so length is not a plain count of
	// characters. The space at its end is cut off before the name is kept.
	for (auto [name, toast] :
	     {std::pair{"Ann", "太短"}, {"AnnAnnAnnAnnAnnAn", "太长"}, {"Ann Lee", "只能用"}, {"小岛 ", "改名成功"}}) {
		device.Do(Format("type ResetNamePanel/NameInputField {0}", name));
		device.Do("tap ResetNamePanel/Button");
		device.Do(Format("see GameHintPanel {0}", toast));
	}
	EXPECT_EQ(FileSaveData::Me->ThisBossOfWorld->MyName, "小岛");
	EXPECT_FALSE(*ResetNamePanel::forceResetNickname);
	EXPECT_FALSE(device.IsOpen("LoadingPanel"));

	// Once the forced change is done, the panel can be left with Ret, and the hint that led to it
	// closes too.
	LoadPanel::AddPanel("ResetNameHintPanel");
	device.Do("tap ResetNameHintPanel/Button");
	device.Do("tap ResetNamePanel/Ret");
	device.Do("gone ResetNameHintPanel");
}

TEST(LoginScreens, ThatNothingOpensWork) {
	Device device("TARVIK");
	LoadPanel::AddPanel("LoginListPanel");
	device.Do("tap LoginListPanel/PWLogin");
	// Going back from LoginPanel has to withdraw the consent, which is set here so that the change
	// shows.
	System().IsChoosePrivacy = true;
	device.Do("tap LoginPanel/Ret");
	EXPECT_TRUE(device.IsOpen("ServicesEntrancePanel") && !System().IsChoosePrivacy);
	ServicesDataMethod::SetIsLogOut(1);
	device.Do("see LogOutHintPanel/Desc 另一台设备");
	PlayHand().Do("tap LogOutHintPanel/Button");
	EXPECT_TRUE(App::Ending());
}

TEST(LoginScreens, OfXiaomiAddToThePrivacyPolicy) {
	for (const char *channel : {"MI", "TARVIK"}) {
		Device device(channel);
		LoadPanel::AddPanel("ServicesEntrancePanel");
		device.DoAll({"tap ServicesEntrancePanel/AgreementUI/True", "tap ServicesEntrancePanel/PrivacyTrueBtn",
		              "tap ServicesEntrancePanel/PrivacyInfoBtn"});
		// The added paragraph must be both active and filled for the one channel; for the other,
		// at least one of the two must be missing.
		auto addition = Canvas::Node()->Find<Text>("ServicesEntrancePanel/PrivacyUI/Scroll View/Viewport/Content/1");
		EXPECT_EQ(addition->Active() && !addition->text.empty(), channel == std::string("MI"));
		// Ret closes the policy and keeps the consent, while False withdraws it.
		device.Do("tap ServicesEntrancePanel/PrivacyUI/Ret");
		EXPECT_TRUE(System().IsChoosePrivacy);
		device.DoAll({"tap ServicesEntrancePanel/PrivacyInfoBtn", "tap ServicesEntrancePanel/PrivacyUI/False"});
		EXPECT_FALSE(System().IsChoosePrivacy);
	}
}

TEST(DeskHost, AsksBeforeAStoreQuits) {
	for (const char *channel : {"VIVO", "OPPO", "MI", "360", "BAIDU", "UCSA"}) {
		SCOPED_TRACE(channel);
		Device device(channel);
		// After a refusal the second back must ask again, and the app runs on until True is
		// tapped.
		device.DoAll({"back", "tap QuitPanel/False", "gone QuitPanel", "back"});
		EXPECT_FALSE(App::Ending());
		PlayHand().Do("tap QuitPanel/True");
		EXPECT_TRUE(App::Ending());
	}
}

TEST(Minors, AreSentAwayWhenTheirStoreSaysSo) {
	// Of the messages with false, 91 sends the player away, while 90 and a missing number do not;
	// true with 200 does not either. SetObsessHint does so with an empty text.
	struct {
		const char *message, *text;
		bool isSentAway;
	} const cases[] = {{"SetGameAuthInfo", "true|200", false},
	                   {"SetGameAuthInfo", "false|90", false},
	                   {"SetGameAuthInfo", "false", false},
	                   {"SetGameAuthInfo", "false|91", true},
	                   {"SetObsessHint", "", true}};
	Device device("HUAWEI");
	for (auto [message, text, isSentAway] : cases) {
		// Closes what an earlier case opened, so that each result is its own. The last case must
		// leave the panel open for the tap after the loop.
		LoadPanel::ClosePanel("ObsessHintPanel");
		(*Host::Messages)(message, text);
		Game::Pass(0.1);
		EXPECT_EQ(device.IsOpen("ObsessHintPanel"), isSentAway) << message << " " << text;
	}
	PlayHand().Do("tap ObsessHintPanel/True");
	EXPECT_TRUE(App::Ending());
}

TEST(LoginReasons, NameAMissingNetworkInThePlayersLanguage) {
	Game game;
	EXPECT_EQ(Asking::ReasonOf(std::string("no network")), "没有网络，请检查网络连接");
}

TEST(EMailAddresses, AreToldFromNames) {
	// Chinese characters may stand before the @ but not as the last part of the domain, and a
	// bracketed IP address counts as a domain.
	for (const char *address : {"a@b.org", "a.b-c@d.e.info", "a+b@c-d.museum", "小明@b.cn", "a@[10.0.0.1]"})
		EXPECT_TRUE(Asking::IsEMail(address)) << address;
	for (const char *name : {"", "ann", "a@b", "a+b", "a b@c.org", "a@b.中国"})
		EXPECT_FALSE(Asking::IsEMail(name)) << name;
}

TEST(Minors, PlayOneHourOnSomeDays) {
	Game game;
	// Play is allowed from 20:00 to 21:00. The 24th was a Friday, the 26th a Sunday, and the 21st
	// a Tuesday but the Mid-Autumn Festival. The 22nd and 27th were a Wednesday and a Monday.
	struct {
		int day, hour;
		bool may;
	} const cases[] = {{24, 20, true}, {24, 21, false}, {24, 19, false}, {22, 20, false},
	                   {21, 20, true}, {26, 20, true},  {27, 20, false}};
	for (auto [day, hour, may] : cases) {
		// The hours are China time, UTC+8, so 8 is taken off, and 900 seconds put the clock at a
		// quarter past: hour 20 becomes 12:15 UTC. The result is passed in milliseconds.
		TimeSystem::Me().SetServerTime(double(DateTime{2021, 9, day}.Seconds() + (hour - 8) * 3600 + 900) * 1000);
		EXPECT_EQ(ServicesModule::IsCanIntoGame(), may) << day << " " << hour;
		EXPECT_FALSE(ServicesModule::IsNight());
	}
	for (int hour : {22, 7}) {
		TimeSystem::Me().SetServerTime(double(DateTime{2021, 9, 24}.Seconds() + (hour - 8) * 3600) * 1000);
		EXPECT_TRUE(ServicesModule::IsNight()) << hour;
	}
	// 300000 ms are 5 minutes. Once PlayGameTime marks the start, 121 seconds more make 421000 ms,
	// and the part of a minute is dropped, which gives 7.
	FileSaveData::Me->GSystem.LoginCallBack.todayOnlineTime = "300000";
	EXPECT_EQ(ServicesModule::TodayPlayTime(), 5);
	game.Pass(1);
	TimeSystem::Me().PlayGameTime = float(Clock::Game());
	game.Pass(121);
	EXPECT_EQ(ServicesModule::TodayPlayTime(), 7);
}

} // namespace
