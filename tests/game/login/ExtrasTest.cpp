/*
 * Checks what surrounds the game proper: daily rewards, ratings, store pages, records, notices,
 * leaderboards and shared pictures. Many tests tap through the screens of a Device and then look
 * at the bag, the log or a written file. Where calls to the host or to GameCentre matter, a small
 * class replaces the shared Me pointer and notes them. The picture tests compare pixels with the
 * packaged images or with the matrix of the code.
 */
#include "engine/draw/Pictures.h"
#include "engine/draw/Texture.h"
#include "game/app/BuildSettings.h"
#include "game/host/Host.h"
#include "game/items/BackpackModule.h"
#include "game/login/rating/EvaluatePanel.h"
#include "game/login/rating/JumpAppStoreWebModule.h"
#include "game/modes/ranks/GameCenterManager.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/modes/ranks/MyIntegralPanel.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/net/updates/Notice.h"
#include "game/save/PlayerData.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/shop/sharing/pictures/ShareImagePanel.h"
#include "game/shop/sharing/pictures/TextToImageConverter.h"
#include "tests/game/login/Logins.h"

#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

TEST(StartGameReward, IsClaimedOnceADayAfterAVisitToTheGameCentre) {
	Device device("VIVO");
	device.Prepare();
	device.LogIn();
	// At the title the first tap sends the player to the game centre and gives nothing yet. After
	// that the panel tells him to go ashore, and the same button just closes it.
	device.Do("tap StartGameRewardPanel/True");
	device.Do("see ShowHintInfoPanel 游戏中心");
	// From then on nothing sends him there again.
	device.DoAll({"back", "tap StartUIPanel/StartUI/StartGameRewardBtn", "see StartGameRewardPanel/Desc 上岛",
	              "tap StartGameRewardPanel/True", "gone StartGameRewardPanel"});
	device.Continue();
	auto biscuits = [] { return BackpackModule::GetPropNum(100, 10); };
	auto before = biscuits();
	device.DoAll({"tap StartGameRewardPanel/Reward/Slots/0", "see PropInfoPanel"});
	// The details open from a slot of the reward panel and would be hidden behind it if their
	// order were not higher.
	EXPECT_GT(Canvas::Node()->At("PropInfoPanel")->Order(), Canvas::Node()->At("StartGameRewardPanel")->Order());
	LoadPanel::ClosePanel("PropInfoPanel");
	device.Do("tap StartGameRewardPanel/True");
	EXPECT_EQ(biscuits(), before + 2);
	device.Do("later 1s");
	device.Kill();
	device.LogIn();
	// Even a start from the game centre must not bring the panel back on the day of the claim.
	System().IsStartFromGameCenter = true;
	device.Continue();
	device.Do("gone StartGameRewardPanel");
}

TEST(Rating, IsRewardedOnceInAGame) {
	Device device;
	device.game.Begin("ashore");
	BuildSettings::Set("StorePageAddress", "https://example.org/keldmoor");
	auto draughts = [] { return BackpackModule::GetPropNum(1, 10081); };
	auto before = draughts();
	for (const char *step : {"tap MainPanel/UpRight/Set", "tap SystemPanel/Game/Evaluate", "tap EvaluatePanel/Button",
	                         "wait 0.2", "tap EvaluateRewardPanel/Button", "tap EvaluatePanel/Ret",
	                         "tap SystemPanel/Game/Evaluate", "see EvaluateRewardPanel/Desc 已经评价过"})
		device.Do(step);
	// The second tap on Evaluate leads to the text that he has rated already. A gain of 5, not 10,
	// shows that it gives nothing more.
	EXPECT_EQ(draughts(), before + 5);
	EXPECT_THAT(device.Logged(), HasSubstr("https://example.org/keldmoor?action=write-review"));
}

TEST(Rating, IsRewardedThoughThePlayerLeavesAtOnce) {
	Device device;
	device.game.Begin("ashore");
	auto draughts = [] { return BackpackModule::GetPropNum(1, 10081); };
	auto before = draughts();
	auto panel = Open<EvaluatePanel>();
	// Both clicks come with no game time between them. The reward is checked a second later, when
	// EvaluatePanel is closed, so it must not depend on that panel staying open.
	for (const char *button : {"Button", "Ret"}) panel->node->Find<Button>(button)->click();
	Game::Pass(1);
	EXPECT_FALSE(LoadPanel::PanelIsActive("EvaluatePanel"));
	EXPECT_TRUE(LoadPanel::PanelIsActive("EvaluateRewardPanel"));
	EXPECT_EQ(draughts(), before + 5);
}

TEST(StorePages, OpenInTheAppWhereThereIsOne) {
	// Claims to have whatever app it is asked for and keeps the second argument of a call, here
	// the package to open. That argument must be a string, or std::get throws.
	struct Phone : Host {
		std::string opened;
		bool HasApp(std::string_view) const override { return true; }
		void Call(std::string_view, const std::vector<Argument> &given) override {
			opened = std::get<std::string>(given.at(1));
		}
	};
	// HasApp says yes on each of the three channels, yet just the first opens an app. On the
	// others opened stays empty and the web page is used.
	for (auto [channel, package] : {std::pair{"OPPO", "com.heytap.market"}, {"MI", ""}, {"TARVIK", ""}}) {
		Device device(channel);
		auto phone = std::make_shared<Phone>();
		Host::Me = phone;
		JumpAppStoreWebModule::JumpAppStoreOrWeb("https://example.org/new");
		EXPECT_EQ(phone->opened, package);
		// Exactly one of the two ways may be taken: the address is in the log if no app was
		// opened, and is missing from it otherwise.
		EXPECT_EQ(device.Logged().find("example.org/new") != std::string::npos, phone->opened.empty());
	}
}

TEST(GameRecords, ShowTheNextGoalOfEachKind) {
	Device device;
	// 500 days are beyond the goal of 200, so that entry is marked as finished. 100 animals fall
	// short of 400, so the other is not, although an entry in the list checked last is.
	FileSaveData::Me->GAchievement.SurvivalDays = 500;
	FileSaveData::Me->GAchievement.KillAnimal = 100;
	LoadPanel::AddPanel("GameAchievementPanel");
	const std::string list = "GameAchievementPanel/AchievementList/Viewport/Content/",
	                  kind = "GameAchievementPanel/AchievementTypeList/";
	for (const std::string &step :
	     {"is " + list + "1/Progress 500/200", "see " + list + "1/FinishTags", "is " + list + "3/Progress 100/400",
	      "gone " + list + "3/FinishTags", "tap " + list + "1", "tap " + kind + "True", "tap " + list + "3",
	      "see " + kind + "List/Viewport/Content/7/FinishTags"})
		device.Do(step);
	EXPECT_EQ(Canvas::Node()->At(kind + "List/Viewport/Content")->Count(), 3);
}

TEST(Announcement, ShowsTheDownloadedNoticeInItsMiddle) {
	Device device;
	// The same text is saved under both ids. For 1 the panel shows words that were not in it; for
	// 2 it shows the saved text with dashes in place of its end. The closing line is there both
	// times.
	for (auto [id, body] : {std::pair{1, "蓝蘑菇"}, {2, "New-----"}}) {
		Notice::SaveNotice(id, "Newline");
		LoadPanel::AddPanel("AnnouncementPanel");
		device.Do(Format("see [AnnouncementPanel/1/Scroll View] {0}", body));
		device.Do("see AnnouncementPanel/1/End 乌龟");
		device.Do("tap AnnouncementPanel/Ret");
	}
}

TEST(ActivityNotice, ComesOnceADayAndLeadsToTheSurvey) {
	Device device;
	device.Prepare();
	for (bool isFirst : {true, false}) {
		// The activity is offered at both logins, so its absence in the second round comes from
		// its having been shown already, not from the service.
		Online::Do("login videoActivity true");
		device.LogIn();
		device.Continue();
		device.Do("wait 2");
		ASSERT_EQ(device.IsOpen("ActivityAnnouncementPanel"), isFirst);
		if (!isFirst) break;
		// With no address set the button just says that there is no survey. The address set next
		// works at the following tap, with the panel still open.
		device.DoAll({"tap ActivityAnnouncementPanel/Jump", "see GameHintPanel 没有问卷"});
		BuildSettings::Set("SurveyAddress", "https://example.org/survey");
		device.DoAll({"tap ActivityAnnouncementPanel/Jump", "tap ActivityAnnouncementPanel/Ret", "later 1s"});
		EXPECT_THAT(device.Logged(), HasSubstr("https://example.org/survey"));
		device.Kill();
	}
}

TEST(Leaderboards, AddUpOrReplaceAndReachTheGameCentreFromTenOn) {
	// Answers inside LoadScores itself, so results can be checked right after the call. An empty
	// user gets the whole table; a named one gets the entry of "me", or nothing once isRanked is
	// false.
	struct Centre : GameCentre {
		std::string reports;
		bool isRanked = true;
		std::optional<Player> LocalPlayer() const override { return Player{"me", "Ann"}; }
		void Report(const std::string &board, int64_t score) override { reports += Format("{0} {1};", board, score); }
		void LoadScores(const std::string &, int, const std::string &user,
		                std::function<void(Scores)> loaded) override {
			loaded(user.empty() ? Scores{{"you", 9, 1}, {"me", 4, 2}} : isRanked ? Scores{{"me", 4, 2}} : Scores());
		}
	};
	Device device("IOS");
	// 203 adds up, 5 + 5 = 10, while 1001 keeps the latest value: 3 replaces 5 although it is
	// lower.
	for (auto [type, num] : {std::pair{203, 5}, {1001, 5}, {203, 5}, {1001, 3}})
		LeaderboardMoudle::RecordsRankScore(type, num);
	auto &waiting = PlayerData::Me->RankInfoList;
	ASSERT_EQ(waiting.size(), 2u);
	EXPECT_EQ(waiting[0]->score, 10);
	EXPECT_EQ(waiting[1]->score, 3);

	auto centre = std::make_shared<Centre>();
	GameCentre::Me = centre;
	// 9 days are not reported and 10 are. The limit does not hold for SubmitInitScore, which
	// reports 3.
	for (int days : {9, 10}) LeaderboardMoudle::SubmitDaysScore(days);
	EXPECT_EQ(centre->reports, "days 10;");
	LeaderboardMoudle::SubmitInitScore(3);
	EXPECT_EQ(centre->reports, "days 10;score 3;");
	EXPECT_EQ(waiting.size(), 3u);
	GameCenterManager &manager = GameCenterManager::GetInstance();
	manager.ShowScore("days");
	EXPECT_EQ(manager.m_scores, (std::vector<int64_t>{9, 4}));
	EXPECT_EQ(manager.UserRank, 2);

	Open<MyIntegralPanel>();
	device.DoAll({"tap MyIntegralPanel/LookLeaderboad", "wait 1", "tap LeaderboardPanel/Tips/1",
	              "until LeaderboardPanel/MyRank/Info", "is LeaderboardPanel/MyRank/Info/1 2",
	              "see [LeaderboardPanel/Scroll View/Viewport/Content] 9", "tap LeaderboardPanel/Help",
	              "tap LeaderboardPanel/HelpUI/Ret"});
	centre->isRanked = false; // then he sees what he has done so far
	// With no entry for him at the centre, the panel takes his value from GAchievement, hence the
	// 7 below.
	FileSaveData::Me->GAchievement.KillAnimal = 7;
	device.DoAll({"tap LeaderboardPanel/Tips/2", "until LeaderboardPanel/MyRank/Info",
	              "is LeaderboardPanel/MyRank/Info/3 7", "tap LeaderboardPanel/Ret", "tap MyIntegralPanel/True"});
}

/// A publisher who names his service replaces these pictures by the ones that `GenerateQRCode` then writes.
TEST(SharePictures, CodesLeadToTheBuildsService) {
	Game game;
	// An address that the build already has is kept, because the packaged codes are compared with
	// codes for that one.
	if (BuildSettings::Get("GameServiceAddress").empty())
		BuildSettings::Set("GameServiceAddress", "https://keldmoor.example");
	for (auto [channel, name] : {std::pair{"TAPTAP", "NormalQRCode"}, {"HUAWEI", "HWQRCode"}, {"VIVO", "VVQRCode"}}) {
		auto drawn = SharingModule::GenerateQRCode(channel, {0, 0, 0, 1}, name);
		const Texture &packaged = *Pictures::Get(Format("QRCode/{0}", name))->texture;
		ASSERT_EQ(packaged.Width(), drawn->Width());
		int differing = 0;
		for (int y = 0; y < drawn->Height(); y++)
			for (int x = 0; x < drawn->Width(); x++) {
				// Leaves out the 33 by 33 pixels around the middle, 59 to 91 each way, where the
				// icon lies.
				bool isIcon = std::max(std::abs(x - 75), std::abs(y - 75)) <= 16;
				differing += !isIcon && packaged.Get(x, y) != drawn->Get(x, y);
			}
		EXPECT_EQ(differing, 0) << name;
		// The drawn codes are written out even after a mismatch, since EXPECT_EQ lets the test go
		// on; a wrong width ends it before this point.
		if (const char *folder = std::getenv("GALLERY"))
			Files::Write(Format("{0}/{1}.png", folder, name), drawn->Png());
	}
}

TEST(SharePictures, CarryACodeWithTheIconInside) {
	Device device;
	constexpr Pixel Black{0, 0, 0, 255}, White{255, 255, 255, 255}, Red{255, 0, 0, 255};
	std::vector<bool> matrix;
	auto code = SharingModule::GenerateQRCode("https://example.org", 150, 150, {0, 0, 0, 1}, matrix);
	const Texture &icon = *Pictures::Get("ShareImage/app_icon")->texture;
	// The icon is centred and the end is exclusive: a width of 32, for example, would cover 59 to
	// 90.
	int from = 75 - icon.Width() / 2, to = from + icon.Width();
	for (int y = 0; y < 150; y++)
		for (int x = 0; x < 150; x++) {
			bool isIcon = x >= from && x < to && y >= from && y < to;
			// The rows of the matrix run the other way from those of the texture, so y = 0 reads
			// row 149. ASSERT_EQ stops at the first wrong pixel instead of reporting up to 22500.
			ASSERT_EQ(code->Get(x, y), isIcon                        ? icon.Get(x - from, y - from)
			                           : matrix[(149 - y) * 150 + x] ? Black
			                                                         : White)
			    << x << " " << y;
		}
	// Without this, a matrix with no dark cell and a white picture would pass the loop above.
	EXPECT_GT(std::ranges::count(matrix, true), 4000);

	auto words = TextToImageConverter{"岛", {.size = 40, .color = {0, 0, 0, 1}}, {60, 60}}.ToImage();
	auto picture = SharingModule::AddWatermark(std::make_shared<Texture>(400, 300, Red), *words, 0, 0);
	// The corner stays red, so the words bring no background of their own, and the black pixels
	// show that the character itself was drawn.
	EXPECT_EQ(picture->Get(0, 0), Red);
	EXPECT_GT(std::ranges::count(picture->Pixels().pixels, Black), 50);
	SharingModule::CreateShareImage(picture, "VIVO", "island");
	auto written = SharingModule::GetPicture(SharingModule::FileOf("island"));
	// The code ends 30 pixels from the right edge: 400 - 30 = 370 is the first red column again,
	// and 369 still belongs to the white margin.
	EXPECT_EQ(written->Get(369, 30), White);
	EXPECT_EQ(written->Get(370, 30), Red);

	Open<ShareImagePanel>()->Init(Pictures::Make(written), SharingModule::FileOf("island"));
	device.Do("tap ShareImagePanel/Down/Local");
	device.Do("see ShowHintInfoPanel Photos/Share_island.png");
	// The copy among the photos must equal the shared file byte for byte.
	EXPECT_EQ(Files::Read(device.game.data.path + "/Photos/Share_island.png"),
	          Files::Read(SharingModule::FileOf("island")));
}

} // namespace
