/*
 * Checks which shops and offers the main screen shows, and which offer opens by itself. The login
 * data and payments live in FileSaveData and are set before a game is entered, while the day, the
 * login count and the like belong to the new game and are set after Enter. Since much is decided
 * when the main panel is built, tests either open it again with Reopen or call its own methods to
 * refresh it.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Layouts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/FirstChargeData.h"
#include "game/shop/offers/FirstChargePanel.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/shop/offers/OfferPanel.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The main screen of a player who is logged in, so that he can buy something.
class OfferButtons : public MainScreen {
protected:
	static constexpr const char *Panels[] = {"RecommendPanel", "FixedRecommendPanel", "LoginRecommendPanel"};

	// Enter is not called here, unlike in the base class: each test first sets what the service or
	// the save says and then enters by itself.
	void SetUp() override {
		Login().userID = "7";
		// The three offer panels get a bare layout, as the tests only ask whether they open.
		for (const char *panel : Panels) Layouts::Define(std::string("UIPanel/") + panel, "<node/>");
	}
	static LoginCallBack &Login() { return FileSaveData::Me->GSystem.LoginCallBack; }
	/// The world clock stands still on that day.
	void OpenOnDay(int day) {
		Enter();
		World().TheWorldTimeLong = day * 86400;
		// The panel opened by Enter was built on the first day, so it has to be built again to see
		// the new one.
		Reopen();
	}
	void Reopen() {
		LoadPanel::ClosePanel("MainPanel");
		game.Pass(0.1);
		LoadPanel::AddPanel("MainPanel");
		game.Pass(0.5);
	}
	static std::vector<std::string> Shown(const char *group) {
		std::vector<std::string> names;
		for (const NodeRef &button : Widget(group)->Children())
			if (button->Shown() && button->Get<Button>()) names.push_back(button->name);
		return names;
	}
	// One pack with the ids 9 and 1. The tests use the same pair when they mark it as bought.
	static Records<recommendUnit> SomePack() { return {std::make_shared<recommendUnit>(recommendUnit{9, 1})}; }
	/// Milliseconds of UTC in so many seconds.
	static std::string In(int64_t seconds) {
		// Local time runs eight hours ahead of UTC, so these are taken off. In(60) is a minute
		// from now and In(-1) has just passed.
		return AsText((TimeFormat::GetLocalTimeStamp() - 8 * 3600 + seconds) * 1000);
	}
};

TEST_F(OfferButtons, OffersOfTheServiceHaveTheirButtonsAndOpenByThemselves) {
	std::vector<std::string> events;
	TalkingDataMoudle::Events->Add([&](auto &event) {
		if (event.Action() == "开机_推送") events.push_back(event.name);
	});
	Enter();
	// The offer at login goes before the others. Without it, state 0 opens the random one and
	// state 2 the fixed one. If the random one has run out, the fixed one takes its turn even at
	// state 0.
	const struct {
		bool atLogin;
		int hours, days; ///< seconds until the offers end
		const char *state, *buttons, *event;
	} cases[] = {
	    {true, 60, 60, "0", "Recommend FixedRecommend LoginRecommend ", "推送_限定推送"},
	    {false, 60, 60, "0", "Recommend FixedRecommend ", "推送_随机推送"},
	    {false, 60, 60, "2", "Recommend FixedRecommend ", "推送_固定推送"},
	    {false, 60, -1, "1", "", ""},
	    {false, -1, 60, "0", "FixedRecommend ", "推送_固定推送"},
	};
	for (auto &[atLogin, hours, days, state, buttons, event] : cases) {
		SCOPED_TRACE(std::string(buttons) + event);
		Login().loginRecommendMsg.recommendPack = atLogin ? SomePack() : Records<recommendUnit>();
		Login().recommend = {SomePack(), In(hours), state};
		// Given by its start and its length in milliseconds. With days at 60 it began 3540 seconds
		// ago and lasts 3600, so a minute is left; with -1 it ended a second ago.
		Login().fixedRecommend = {In(days - 3600), "3600000", SomePack(), "1"};
		events.clear();
		Reopen();
		std::string shown;
		for (const char *button : {"Recommend", "FixedRecommend", "LoginRecommend"})
			if (Widget("UpRight")->At(button)->Shown()) shown += std::string(button) + " ";
		EXPECT_EQ(shown, buttons);
		game.Pass(0.5);
		EXPECT_EQ(events, *event ? std::vector<std::string>{event} : std::vector<std::string>());
		// Whatever opened by itself is closed, so the next case starts with no offer on the
		// screen.
		for (const char *panel : Panels)
			if (NodeRef open = LoadPanel::GetPanelTrans(panel)) LoadPanel::ClosePanel(open);
	}
	// The service says where a button stands. A shown one stays there.
	EXPECT_EQ(Widget("UpRight/FixedRecommend")->LocalPos(), Vec3(-71, -96));
	EXPECT_TRUE(Widget("UpRight/FixedRecommend/Effect")->Shown());
	// A place that is not in the table changes nothing while the button is shown. Only after it
	// has been closed does the next call put it at -178.
	Login().fixedRecommend.positionID = "no row";
	MainPanel::Me->SetRecommendButton();
	EXPECT_EQ(Widget("UpRight/FixedRecommend")->LocalPos(), Vec3(-71, -96));
	MainPanel::Me->CloseRecommendButton(1);
	MainPanel::Me->SetRecommendButton();
	EXPECT_EQ(Widget("UpRight/FixedRecommend")->LocalPos(), Vec3(-71, -178));
	game.Pass(11);
	EXPECT_FALSE(Widget("UpRight/FixedRecommend/Effect")->Shown());
	Do("tap MainPanel/UpRight/FixedRecommend");
	EXPECT_TRUE(IsOpen("FixedRecommendPanel"));

	// What the player can buy no more is not offered to him.
	Login().loginRecommendMsg.recommendPack = SomePack();
	PurchaseDropModule::SetShopInfo(9, 1, 99);
	MainPanel::Me->SetRecommendButton();
	EXPECT_FALSE(Widget("UpRight/LoginRecommend")->Shown());
}

TEST_F(OfferButtons, TheShopComesWithTimeOrMoney) {
	GameSystem &system = FileSaveData::Me->GSystem;
	// Day 14 is too early and day 15 is enough. A payment of 3 brings the shops on day 3 already,
	// and so does the event, with a button of its own.
	const struct {
		int day, paid, event;
		const char *user;
		std::vector<std::string> shown;
	} cases[] = {
	    {14, 0, -1, "7", {}},
	    {15, 0, -1, "7", {"Shop", "DayTask", "LimitShop"}},
	    {15, 0, -1, "", {"Shop", "DayTask"}}, // who cannot buy anything needs no further shops
	    {3, 3, -1, "7", {"Shop", "DayTask", "LimitShop"}},
	    {3, 0, 6, "7", {"Shop", "DayTask", "AccumulatedRecharge", "LimitShop"}},
	};
	for (auto &[day, paid, event, user, shown] : cases) {
		system.RechargeAmount = paid;
		system.accumulatedRecharge = event;
		Login().userID = user;
		OpenOnDay(day);
		std::vector<std::string> buttons = Shown("UpLeft");
		// The bars, and below them the buttons that are there in every case, are taken out, so
		// only what the case decides is compared.
		std::erase_if(buttons, [](auto &name) { return name.starts_with("Hp") || name == "Vigor" || name == "Food"; });
		for (const char *always : {"ExpandButton", "Codex", "Festival"}) std::erase(buttons, always);
		EXPECT_EQ(buttons, shown) << day << " " << paid << " " << event;
	}
}

TEST_F(OfferButtons, PacksAreOfferedBesideTheBars) {
	OpenOnDay(1);
	EXPECT_THAT(Shown("UpLeft/RightArray"), ElementsAre("NoviceBenefit", "NewRecommend_1"));
	// Two days are 48 hours, so 62 hours become 14. The text read right after the leap is still
	// the old one, as the panel has had no time to renew it.
	TimeSystem::Me().RealTime += 2 * 86400;
	PlayerData::Me->eventHappenTimes->logineDays = 2;
	EXPECT_EQ(Read("MainPanel/UpLeft/RightArray/NewRecommend_1/Text").substr(0, 3), "62:");
	game.Pass(0.5);
	EXPECT_THAT(Shown("UpLeft/RightArray"), ElementsAre("NoviceBenefit", "NewRecommend_1", "NewRecommend_2"));
	EXPECT_EQ(Read("MainPanel/UpLeft/RightArray/NewRecommend_1/Text").substr(0, 3), "14:");

	GameInfoData::Me->newRecommendModule->UpdatePurchaseState(9, 1);
	MainPanel::Me->InitNewRecommend();
	EXPECT_THAT(Shown("UpLeft/RightArray"), ElementsAre("NoviceBenefit", "NewRecommend_2"));

	Login().userID = "";
	Reopen();
	EXPECT_THAT(Shown("UpLeft/RightArray"), IsEmpty());
}

TEST_F(OfferButtons, NothingIsOfferedWhereATutorialsHandPoints) {
	OpenOnDay(1);
	EXPECT_TRUE(Widget("UpLeft/RightArray")->Shown());
	// The panel is told nothing: it must notice by itself that the tutorial has begun, and later
	// that it is over.
	GuidePanel::Begin(2002);
	game.Pass(0.5);
	EXPECT_FALSE(Widget("UpLeft/RightArray")->Shown());
	LoadPanel::ClosePanel("GuidePanel");
	game.Pass(0.5);
	EXPECT_TRUE(Widget("UpLeft/RightArray")->Shown());
}

TEST_F(OfferButtons, TheFirstPaymentIsRewardedForThreeDays) {
	// Set before entering, because the start of the three days is written down then.
	FirstChargePanel::isOffered = true;
	Enter();
	double &start = PlayerData::Me->firstChargeData->firstChargeStartTime;
	EXPECT_NEAR(start, TimeFormat::GetNowSecondsTime(), 5);
	// This leaves 255903.9 seconds: 71 hours are 255600, and the rest is 5 minutes and 3.9
	// seconds. The fraction leaves room for the half second that passes before the text is read as
	// 71:5:3.
	start = TimeFormat::GetNowSecondsTime() + 255903.9 - 3 * 86400;
	game.Pass(0.5);
	EXPECT_EQ(Read("MainPanel/UpLeft/RightArray/FirstCharge/Text"), "71:5:3");
}

TEST_F(OfferButtons, AllFindRoomOnASmallScreen) {
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		Login().loginRecommendMsg.recommendPack = SomePack();
		Login().recommend = {SomePack(), In(6000), "2"};
		Login().fixedRecommend = {In(0), "3600000", SomePack()};
		FileSaveData::Me->GSystem.accumulatedRecharge = 6;
		OpenOnDay(20);
		// Set after the new game has begun, as it belongs to the player. The packs are then filled
		// in again to take note of it.
		PlayerData::Me->eventHappenTimes->logineDays = 2;
		MainPanel::Me->InitNewRecommend();
		// This one opens by itself at login and would lie over the buttons in the picture.
		LoadPanel::ClosePanel("LoginRecommendPanel");
		game.Pass(1);
		TakePicture(language ? "main-offers-en" : "main-offers");
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainPanel")), IsEmpty());
	}
}

} // namespace
