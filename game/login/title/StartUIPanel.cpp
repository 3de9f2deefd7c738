/*
 * Runs the title screen: first the work that is due before a game may begin, then the buttons that
 * lead into one. FirstFrame takes that work in a fixed order, in which language, captions and
 * layout come before the questions and notices that open over them. Frame then keeps the layout,
 * the consent boxes and the store's reward up to date. What the steps share lies in
 * FileSaveData::Me and in System(), so one step may reset or save what a later one reads.
 * Differences between the stores are decided by comparing Store() with a name such as "YYB" or
 * "VIVO".
 */
#include "game/login/title/StartUIPanel.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/ui/Layouts.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetFont.h"
#include "game/app/text/SetLanguage.h"
#include "game/app/text/TimeFormat.h"
#include "game/config/CSVManager.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/login/Asking.h"
#include "game/login/SystemPanel.h"
#include "game/login/accounts/AreaData.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/channels/Channels.h"
#include "game/login/news/StartGameRewardPanel.h"
#include "game/login/title/GameAchievementPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Unsettled.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/Notice.h"
#include "game/net/updates/Restoring.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/KeptSaves.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/offers/gifts/CompensationHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EnterGameModule.h"
#include "service/Service.h"
#include "tables/achievement_start_game_def.h"
#include "tables/place_activity.h"

#include <algorithm>

COMPONENT_NAME(StartUIPanel)
SCREEN(StartUIPanel, .isQuiet = true)

Global<Ref<StartUIPanel>> StartUIPanel::Me;

static constexpr int AccountWentBack = 12042; ///< a text

static const std::string &Store() { return FileSaveData::Me->Platform; }

// Coming up

void StartUIPanel::Created() {
	Me = this;
	if (TimeSchedule::Me) TimeSchedule::Me->SetIsGetServiceTime();
	TalkingDataMoudle::GameStartMonitor(Store());
}

// ChooseLanguage has to come before Init, which writes the captions in the language chosen.
// AskForConsent has to come before WelcomeAccount, which may offer the store's reward and holds it
// back while a consent page is shown.
void StartUIPanel::FirstFrame() {
	if (AudioPanel::Me) AudioPanel::Me->SetGSystem();
	TalkingDataMoudle::GameEventMonitorNullPara("进入开始界面");
	DeliverPurchases();
	PlayerData::Me->IsStartGame = true;
	ChooseLanguage();

	BindButtons();
	// The listener serves later changes of language; the call after it writes the first captions.
	SetLanguage::changed->Add(*this, [this] { Init(); });
	Init();
	PlaceWidgets();
	UpdateCumulative();
	BugPatch();
	if (Store() == "YYB")
		ShowLoginUI();
	else
		ShowStartUI();

	AskForConsent();
	RecoverPurchases();
	WelcomeAccount();
	TellOfKeptSaves();
	if (Service::HasGoneBack()) Asking::TellThen(Word(AccountWentBack), {});
	// The number only rises: with 7 stored and 5 in Notice, 7 stays.
	System().noticeID = std::max(System().noticeID, *Notice::NoticeID);
	ShowVersionHint();
}

/// A purchase that cannot be delivered now is tried again at the next start; the saves have nothing to do with it.
void StartUIPanel::DeliverPurchases() {
	Unsettled::CancelLeftOvers();
	PiggyBank::Introduce();
	// An error here must not keep the player from the title, so it is logged and the start goes
	// on.
	try {
		BackpackModule::ResetFunctionShopList();
	} catch (const std::exception &error) {
		Log::Error("purchases were not delivered: {0}", error.what());
	}
}

/// At the first start on a device, the one of its system.
void StartUIPanel::ChooseLanguage() {
	// Later starts end here, so a language that the player has picked since then is kept.
	if (System().IsSetLanguage) return;
	System().language = SetLanguage::GetLanguage();
	// Set before the file is saved, so that the language and the mark that it was chosen are
	// written together.
	System().IsSetLanguage = true;
	Layouts::Forget();
	try {
		FileSaveData::SaveFile();
		FileSaveData::ReLoadFile();
	} catch (const std::exception &error) {
		Log::Error("the language was not saved: {0}", error.what());
	}
	// Outside the try block, so the font is set even if saving failed.
	if (SetFont::Me) SetFont::Me->SetNowFont();
}

void StartUIPanel::BindButtons() {
	// The object that talks to the store can be absent; the button does nothing then.
	OnClick("LoginUI/QQ", [] {
		if (Android_YYB::Me) Android_YYB::Me->LogInQQ();
	});
	OnClick("LoginUI/WX", [] {
		if (Android_YYB::Me) Android_YYB::Me->LogINWX();
	});
	OnClick("StartUI/Start", &StartUIPanel::OnClickStartBtn);
	OnClick("StartUI/Achievement", [] { Open<GameAchievementPanel>(); });
	OnClick("StartUI/SwitchAccounts", &StartUIPanel::OnClickDeleteLogin);
	OnClick("StartUI/FunctionBtn/AccountInfo", &StartUIPanel::OnClickAccountInfoBtn);
	OnClick("StartUI/FunctionBtn/System", [] { Open<SystemPanel>(); });
	OnClick("StartUI/StartGameRewardBtn", &StartUIPanel::OnClickStartGameRewardBtn);

	BindConsent(At("StartUI"));

	At("StartUI/SwitchAccounts")->Show(Store() == "YYB");
	At("StartUI/StartGameRewardBtn")->Show(Store() == "VIVO");
}

// This runs again at each change of language, so it sets only texts and leaves positions to
// PlaceWidgets.
void StartUIPanel::Init() {
	static constexpr std::pair<const char *, int> Captions[] = {
	    {"LoginUI/QQ/Text", 729},
	    {"LoginUI/WX/Text", 730},
	    {"StartUI/Start/Text", 183},
	    {"StartUI/Achievement/Text", 388},
	    {"StartUI/SwitchAccounts/Text", 735},
	    {"StartUI/AgreeTrueBtn/Text", 677},
	    {"StartUI/AgreeInfoBtn", 678},
	    {"StartUI/PrivacyTrueBtn/Text", 1295},
	    {"StartUI/PrivacyInfoBtn", 1295},
	    {"StartUI/FunctionBtn/AccountInfo/Text", 526},
	    {"StartUI/FunctionBtn/System/Text", 529},
	};
	for (auto [path, word] : Captions) SetText(path, Word(word));
	// One string holds simplified Chinese, traditional Chinese and English, divided by "#", for
	// GetDesc to choose from.
	SetText("Subtitle", DescFormat::GetDesc("凯德莫#凱德莫#A survival story"));
	// Without this row the button keeps the text it has.
	if (auto *privilege = CSV::place_activity::Get(1))
		SetText("StartUI/StartGameRewardBtn/Text", DescFormat::GetDesc(privilege->title()[3]));
}

/// The corners keep their buttons at the same distances on every screen.
void StartUIPanel::PlaceWidgets() {
	// Remembered so that Frame calls this again only after the canvas has changed its size.
	// Positions count from the middle, so half is the way to an edge: on a canvas of 1280 by 720
	// it is (640, 360), and "SwitchAccounts" comes to (426, -264).
	placedFor = LoadPanel::GetCanvasTrans()->Size();
	Vec2 half = placedFor / 2;
	float notch = ScreenFit::Notch();
	auto place = [&](const char *path, float x, float y) { At(path)->SetLocalPos({x, y}); };
	// The notch pushes what stands at the left edge inwards, and the reward button down from the
	// top.
	place("StartUI/FunctionBtn", -half.x + notch + 92, half.y - 384);
	place("StartUI/FunctionBtn/System", 0, 235);
	place("StartUI/SwitchAccounts", half.x - 214, 96 - half.y);
	place("StartUI/Achievement", half.x - 61, 96 - half.y);
	place("AgeHint", half.x - 141, 96 - half.y);
	place("StartUI/GameInfo", -half.x + notch + 97, 50 - half.y);
	place("StartUI/StartGameRewardBtn", half.x - 292, half.y - notch - 80);
	// Reads the position set just above, so it has to stay after it.
	if (Store() == "VIVO") ShrinkLogo(At("StartUI/StartGameRewardBtn")->LocalPos().x);
}

/// So that it ends before a button whose middle is there.
void StartUIPanel::ShrinkLogo(float buttonX) {
	constexpr float HalfLettering = 300, HalfButton = 45;
	// The room between the middle and the button's near edge, as a share of half the lettering,
	// and never above 1, so the logo is not enlarged. With the button at 308 it is (308 - 45) /
	// 300, about 0.88; at 348 it would be 1.01 and becomes 1.
	float share = std::min((buttonX - HalfButton) / HalfLettering, 1.0f);
	At("Logo")->scale = {share, share, 1};
}

void StartUIPanel::RecoverPurchases() {
	if (Store() == "OPPO" && Android_Oppo::Me) {
		Android_Oppo::Me->GetLoginID();
		// Without a kept order number there is nothing to look up.
		if (!System().OPPOOrderID.empty()) Android_Oppo::Me->FindOrder();
	}
	if (Store() == "HUAWEI" && Android_Huawei::Me) {
		Android_Huawei::Me->ResumeBuying();
		Android_Huawei::Me->GetIshasNotch();
		Android_Huawei::Me->FindReissueShop();
	}
}

void StartUIPanel::WelcomeAccount() {
	const LoginCallBack &login = System().LoginCallBack;
	// IsNowGame stays set until StoryPanel::Finish clears it, so a player who leaves before his
	// new game has begun comes through here again at the next start.
	if (login.IsNowGame) {
		FileSaveData::GetNullFile();
		// The consent was given by the former owner, so all three marks are cleared before
		// InitAgreementUI sets up the pages.
		System().IsLookAgree = System().IsChooseUserProtocol = System().IsChoosePrivacy = false;
		InitAgreementUI();
	} else {
		// They go into his games, and come again until he has one.
		if (!login.reissueList.empty() && SelectAreaBase::IsHaveFile()) Open<CompensationHintPanel>();
		if (login.LastRecTime.empty()) ServicesDataMethod::ZipFileToUp();
	}
	// Comes after the branch above, so that a consent page opened there holds the reward back.
	if (Store() == "VIVO") ShowStartRewardUI();
	if (login.isNeedAuth) ServicesDataMethod::ReportLogin();
	if (System().logoutState.LogoutTime > 0) {
		// Set before the panel opens, so that the state is there when it comes up.
		System().logoutState.StateID = LogOutPanel::Waiting;
		Open<LogOutPanel>();
	}
}

// Chooses one text for all kept places. Each place is judged by the device file in it, and if the
// judgements differ, the plain KeptIn is used, since it holds for every place. For example, one
// place that gives 16800 and another that gives 11421 lead to 5022.
void StartUIPanel::TellOfKeptSaves() {
	enum { KeptIn = 5022, KeptForTheirPlayer = 11421, KeptForTheirArea = 16800 }; // texts
	std::string places = KeptSaves::TakeUntold();
	if (places.empty()) return;
	auto textFor = [](const std::string &place) -> int {
		Json device = Restoring::DeviceFileIn(place);
		std::string owner = device["userID"].AsText();
		// A deleted account leaves no name with which he could log in.
		bool canLogIn = !device["GSystem"]["userInformation"]["OldLoginID"].AsText().empty();
		// Naming the owner helps only if he is known, can still log in and is not the one who is
		// logged in now.
		if (!canLogIn || owner.empty() || owner == FileSaveData::UserID()) return KeptIn;
		// The owner was read as text, so the values of areaDic are turned into text before they
		// are compared.
		auto isOwner = [&](const auto &area) { return AsText(area.second) == owner; };
		return std::ranges::any_of(AreaData::Instance->areaDic, isOwner) ? KeptForTheirArea : KeptForTheirPlayer;
	};
	auto lines = Split(places, "\n");
	int text = textFor(lines.front());
	if (std::ranges::any_of(lines, [&](const std::string &place) { return textFor(place) != text; })) text = KeptIn;
	Asking::TellThen(Format(Word(text), places), {});
}

void StartUIPanel::UpdateCumulative() {
	constexpr int DaysPlayed = 4;
	// Counted first, so that today is part of Cumulative when the rows are tested.
	EnterGameModule::CountStartDay();
	for (auto &row : CSV::achievement_start_game_def::ms_table)
		if (row.type() == DaysPlayed && row.para_1() <= FileSaveData::Me->GAchievement.Cumulative)
			DropModule::AddDropProp(row.award_type(), row.award_id(), row.award_num(), 1, false, DropPropWay::其他);
}

void StartUIPanel::BugPatch() {
	GameProperty &property = FileSaveData::Me->GProperty;
	// Running this at each start does no harm: once 1501 has become 2, nothing matches any more.
	auto rename = [](std::vector<int> &looks, int old, int now) { std::replace(looks.begin(), looks.end(), old, now); };
	rename(property.HeadframeList, 1501, 2);
	rename(property.HeadframeList, 1502, 3);
	rename(property.HomeSkinList, 1601, 2);
}

void StartUIPanel::ShowVersionHint() {
	// A reference, so that the assignment below changes the stored value, which SaveFile then
	// writes. Stored 120 and running 130 stores 130; stored 130 and running 120 goes on to the
	// hint, whose button quits.
	std::string &highest = System().IntoMaxVersion;
	if (highest == MainApp::Version) return;
	if (ToInt(highest) < ToInt(MainApp::Version)) {
		highest = MainApp::Version;
		FileSaveData::SaveFile();
		return;
	}
	if (auto panel = Open<SmallHintPanel>())
		panel->Init_2(Word(Words::Note), Word(2581), Word(Words::Confirm), "", [] { App::Quit(); });
}

// The buttons

void StartUIPanel::ShowStartUI() {
	At("LoginUI")->Show(false);
	At("StartUI")->Show(true);
	const std::string &user = FileSaveData::UserID();
	SetText("StartUI/GameInfo/UserID", user.empty() ? "" : Asking::Displayed(user));
	// The first six characters are left out, so "abcdef12" is shown as "12". The limit by size()
	// is needed because substr throws when it starts beyond the end; a shorter text gives nothing.
	std::string tables = HotUpdateVerify::TabVersion;
	SetText("StartUI/GameInfo/Version",
	        std::string(MainApp::Version) + "-" + tables.substr(std::min<size_t>(6, tables.size())));
}

void StartUIPanel::ShowLoginUI() {
	At("LoginUI")->Show(true);
	At("StartUI")->Show(false);
}

void StartUIPanel::OnClickStartBtn() {
	if (!HasConsent()) return;
	GameSystem &system = System();

	// Without its tables the game would damage a save.
	if (const std::string &damaged = CSVManager::DamagedFile(); !damaged.empty())
		return Toast(Format(DescFormat::GetDesc("游戏文件已损坏，请重新安装：{0}#遊戲檔案已損壞，請重新安裝：{0}"
		                                        "#A file of the game is damaged, please install it again: {0}"),
		                    damaged));

	// Done before the next line, so that IsFirstGame is read after the files have been reset.
	if (system.LoginCallBack.IsNowGame) FileSaveData::GetNullFile();
	LoadPanel::AddPanel(system.IsFirstGame ? "SelectPeoplePanel" : "ReadSavePanel");
}

void StartUIPanel::OnClickAccountInfoBtn() {
	// On VIVO and HUAWEI the plain information panel opens even when the service system is on.
	bool hasAccounts = PlayerData::Me->IsOpenServiceSystem && Store() != "VIVO" && Store() != "HUAWEI";
	LoadPanel::AddPanel(hasAccounts ? "UserInfoPanel" : "AccountInformationPanel");
}

// The store's reward for starting the game from its game centre

void StartUIPanel::OnClickStartGameRewardBtn() {
	if (auto panel = Open<StartGameRewardPanel>()) panel->Init(0);
}

// Called in every frame on VIVO, yet it acts once. IsShowStartRewardUI is set only after the day
// and the consent pages have let it through, so until then each frame tries again.
void StartUIPanel::ShowStartRewardUI() {
	if (IsShowStartRewardUI || TimeFormat::GetNowDay() < 1) return;
	if (At("AgreementUI")->Shown() || At("PrivacyUI")->Shown()) return; // they come first
	IsShowStartRewardUI = true;
	if (StartGameRewardPanel::IsTaken()) return;
	// Started in the ordinary way, the player sees the offer; started from the game centre, he
	// gets a hint instead.
	if (!System().IsStartFromGameCenter) return OnClickStartGameRewardBtn();
	if (auto panel = Open<ShowHintInfoPanel>()) panel->Init(Word(Words::Note), Word(1380), true);
}

void StartUIPanel::Frame() {
	// Catches a turned or resized screen without placing everything in each frame.
	if (placedFor != LoadPanel::GetCanvasTrans()->Size()) PlaceWidgets();
	SetAgreeState();
	if (Store() != "VIVO") return;
	ShowStartRewardUI();
	// The mark on the button stays only while the reward is neither taken nor within reach through
	// a start from the game centre.
	bool isWaiting = !System().IsStartFromGameCenter && !StartGameRewardPanel::IsTaken();
	At("StartUI/StartGameRewardBtn/Image")->Show(isWaiting);
}
