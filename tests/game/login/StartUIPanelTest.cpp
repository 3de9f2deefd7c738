/*
 * Tests the title panel: which taps let a game begin, and what its static helpers do to the save.
 * Taps and checks go through Do with node paths, while the tests preset and read the shared state
 * in FileSaveData::Me. What the title is to find there is set before Open, which adds the panel
 * anew.
 */
#include "game/login/title/StartUIPanel.h"

#include "engine/base/DateTime.h"
#include "engine/ui/Layouts.h"
#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/items/BackpackModule.h"
#include "game/login/title/TitleWeather.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "tables/achievement_start_game_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace {

class StartUIPanelTest : public PlayingTest {
protected:
	// Closing first makes the panel start over from the present state, and the short pass lets it
	// come up before the first tap.
	void Open() {
		LoadPanel::ClosePanel("StartUIPanel");
		LoadPanel::AddPanel("StartUIPanel");
		game.Pass(0.1);
	}
	static GameSystem &System() { return FileSaveData::Me->GSystem; }
};

} // namespace

TEST_F(StartUIPanelTest, AGameBeginsOnceBothTextsAreAccepted) {
	Open();
	Do("see StartUIPanel/AgreementUI 用户协议");
	Do("tap StartUIPanel/AgreementUI/True");
	Do("gone StartUIPanel/AgreementUI");
	Do("gone StartUIPanel/PrivacyUI");
	EXPECT_FALSE(System().IsChooseUserProtocol) << "having read is not having ticked";

	// The boxes are asked for one at a time: with neither ticked the toast names the privacy
	// policy, and with that one ticked it names the agreement.
	Do("tap StartUIPanel/StartUI/Start");
	EXPECT_EQ(Toast(), "请先同意并勾选隐私政策");
	Do("tap StartUIPanel/StartUI/PrivacyTrueBtn");
	Do("tap StartUIPanel/StartUI/Start");
	EXPECT_EQ(Toast(), "请先同意并勾选游戏许可及服务协议");
	Do("tap StartUIPanel/StartUI/AgreeTrueBtn");
	Do("tap StartUIPanel/StartUI/AgreeTrueBtn"); // no second tap takes it back
	Do("see StartUIPanel/StartUI/AgreeTrueBtn/Image");
	Do("tap StartUIPanel/StartUI/Start");
	EXPECT_TRUE(IsOpen("SelectPeoplePanel"));

	// Acceptance and ticks outlive a restart, so Start works at the first tap.
	game.Restart();
	game.Pass(8.1);
	Do("gone StartUIPanel/AgreementUI");
	Do("tap StartUIPanel/StartUI/Start");
	EXPECT_TRUE(IsOpen("SelectPeoplePanel"));
}

// Every flag starts as accepted, so the info buttons have to bring the texts up. Declining clears
// the tick of that text alone: without the privacy tick, the agreement's is still seen.
TEST_F(StartUIPanelTest, DecliningATextTakesItsTickBack) {
	GameSystem &system = System();
	system.IsLookAgree = system.IsLookAdAgree = system.IsLookPrivacy = true;
	system.IsChooseUserProtocol = system.IsChoosePrivacy = true;
	Open();
	Do("tap StartUIPanel/StartUI/PrivacyInfoBtn");
	Do("tap StartUIPanel/PrivacyUI/False");
	Do("gone StartUIPanel/StartUI/PrivacyTrueBtn/Image");
	Do("see StartUIPanel/StartUI/AgreeTrueBtn/Image");
	Do("tap StartUIPanel/StartUI/AgreeInfoBtn");
	Do("tap StartUIPanel/AgreementUI/False");
	Do("gone StartUIPanel/StartUI/AgreeTrueBtn/Image");
	Do("tap StartUIPanel/StartUI/Start");
	EXPECT_FALSE(IsOpen("SelectPeoplePanel"));
}

TEST_F(StartUIPanelTest, AnotherAccountBeginsAnewAndKeepsWhatItThenPlays) {
	FileSaveData::Me->FileList[2] = "Keldmoor-4,2026-03-01 10:00:00";
	System().IsLookAgree = System().IsLookAdAgree = System().IsLookPrivacy = true;
	// Opening the title with IsNowGame set empties slot 2 and asks for the agreement again,
	// although the flags say it was read. The later Open must not do this once more, or the game
	// just begun in slot 0 would be lost.
	System().LoginCallBack.IsNowGame = true;
	Open();
	EXPECT_FALSE(FileSaveData::Me->IsUsed(2));
	Do("tap StartUIPanel/AgreementUI/True");
	Do("tap StartUIPanel/StartUI/PrivacyTrueBtn");
	Do("tap StartUIPanel/StartUI/AgreeTrueBtn");
	Do("tap StartUIPanel/StartUI/Start");
	System().IsCanPassStory = true;
	Do("tap SelectPeoplePanel/True");
	Do("tap StoryPanel/Pass");
	EXPECT_TRUE(FileSaveData::Me->IsUsed(0));
	Open();
	EXPECT_TRUE(FileSaveData::Me->IsUsed(0)) << "the title comes up again in the same run";
}

TEST_F(StartUIPanelTest, OldersVersionsGiveWayToNewerOnes) {
	struct {
		const char *before, *after;
		bool isBlocked;
	} const cases[] = {
	    {"0", "073000", false},      {"", "073000", false},    {"072900", "073000", false},
	    {"073000", "073000", false}, {"73000", "73000", true}, {"080000", "080000", true},
	};
	// The outcomes fit a comparison as text, not as numbers: "73000" comes after "073000" because
	// 7 is above 0, so it blocks and stays as it is. Lower texts are raised to "073000" without a
	// hint.
	for (auto &[before, after, isBlocked] : cases) {
		System().IntoMaxVersion = before;
		StartUIPanel::ShowVersionHint();
		EXPECT_EQ(System().IntoMaxVersion, after);
		EXPECT_EQ(IsOpen("SmallHintPanel"), isBlocked) << before;
		LoadPanel::ClosePanel("SmallHintPanel");
	}
}

TEST_F(StartUIPanelTest, DaysOfPlayingAreRewarded) {
	// Row 1 asks for 3 days, row 2 for 4, and row 3 is of another type, so a count of 3 reaches
	// row 1 alone.
	OnlyRows rewards(CSV::achievement_start_game_def::ms_table, R"([
		{"id": 1, "type": 4, "para_1": 3, "award_type": [1], "award_id": [10001], "award_num": [2]},
		{"id": 2, "type": 4, "para_1": 4, "award_type": [1], "award_id": [10002], "award_num": [2]},
		{"id": 3, "type": 1, "para_1": 1, "award_type": [1], "award_id": [10005], "award_num": [2]}])");
	FileSaveData::Me->GAchievement.Cumulative = 2;
	StartUIPanel::UpdateCumulative();
	StartUIPanel::UpdateCumulative();
	EXPECT_EQ(FileSaveData::Me->GAchievement.Cumulative, 3);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10001), 4);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002) + BackpackModule::GetPropNum(1, 10005), 0);
}

TEST_F(StartUIPanelTest, ADayOfPlayingCountsOnce) {
	// The second start is one second before the day changes, the third is on the change. The last
	// lies a day back: a clock that goes backwards adds nothing, and the count stays 2.
	const std::pair<DateTime, int> starts[] = {{{2026, 3, 2, 1, 0, 0}, 1},
	                                           {{2026, 3, 2, 15, 59, 59}, 1},
	                                           {{2026, 3, 2, 16, 0, 0}, 2}, // midnight in UTC+8
	                                           {{2026, 3, 1, 1, 0, 0}, 2}};
	for (auto [now, counted] : starts) {
		TimeSystem::Me().SetServerTime(double(now.Seconds()) * 1000);
		StartUIPanel::UpdateCumulative();
		EXPECT_EQ(FileSaveData::Me->GAchievement.Cumulative, counted) << now.Text();
	}
}

TEST_F(StartUIPanelTest, ItsCornersFollowTheWindow) {
	LoadPanel::AddPanel("StartUIPanel");
	Game::Pass(0.5);
	Video::Open({.headless = true, .width = 1920, .height = 1080});
	Game::Pass(0.5);
	NodeRef canvas = LoadPanel::GetCanvasTrans();
	EXPECT_GT(canvas->Size().x / canvas->Size().y, 1.7f);
	// Positions count from the middle of the canvas, 61 in from the right edge and 96 from the
	// bottom. A canvas of 1280 by 720 would give (579, -264).
	EXPECT_EQ(Vec2(canvas->At("StartUIPanel/StartUI/Achievement")->LocalPos()),
	          Vec2(canvas->Size().x / 2 - 61, 96 - canvas->Size().y / 2));
}

TEST_F(StartUIPanelTest, LooksOfOlderVersionsGetTheirNewNumbers) {
	GameProperty &property = FileSaveData::Me->GProperty;
	property.HeadframeList = {1501, 1502, 7};
	property.HomeSkinList = {1601, 1601};
	// 1501 becomes 2 and 1502 becomes 3, while 1601 becomes 2 in its own list. A number like 7
	// stays, and doubles are kept.
	StartUIPanel::BugPatch();
	EXPECT_THAT(property.HeadframeList, testing::ElementsAre(2, 3, 7));
	EXPECT_THAT(property.HomeSkinList, testing::ElementsAre(2, 2));
}

TEST_F(StartUIPanelTest, LightningComesNowAndThen) {
	Open();
	auto weather = LoadPanel::GetPanelTrans("StartUIPanel")->Get<TitleWeather>();
	Do("wait 6.7");
	Do("gone StartUIPanel/Thunder");
	Do("wait 0.5");
	Do("see StartUIPanel/Thunder");
	Do("wait 1.5");
	Do("gone StartUIPanel/Thunder");
	// Each call moves ThunderTime on by a multiple of 9 from 9 to 90, such as 27.
	for (int i = 0; i < 200; i++) {
		float before = weather->ThunderTime;
		weather->PutOffThunder();
		float pause = weather->ThunderTime - before;
		EXPECT_TRUE(pause >= 9 && pause <= 90 && int(pause) % 9 == 0) << pause;
	}
}
