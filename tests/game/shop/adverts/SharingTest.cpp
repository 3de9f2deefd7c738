/*
 * Follows a share from the page that invites to it to its payment. Pages pay once, the weekly
 * share pays once in seven days, and the diamonds of a page are paid once per account, even over
 * several games. To tell these apart, the tests compare the backpack, the online account and
 * ShareMoudel's own answers. Two further tests cover which events open a page and how the third
 * companion leads to the store page, with pop-ups held back while another screen is open.
 */
#include "game/host/DeskHost.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/sharing/ShareListPanel.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/game_share.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/shop/adverts/AdvertsWorld.h"

using Sharing = AdvertsWorld;

static int Gold() { return BackpackModule::GetPropNum(Items::Gold); }

TEST_F(Sharing, APagePaysOnceAndEachWeekPaysOnce) {
	Online::LogIn(game, 0);
	// A share for a help that has failed must not keep the album from paying.
	DeskHost::Spoil("Share", DeskHost::Quirk::Fail);
	Open<AdFunctionPanel>()->Init(AdvertisementType::小游戏轮盘,
	                              [] { ADD_FAILURE() << "a failed share pays nothing"; });
	Choose("Share");
	Do("tap AdFunctionPanel/Ret");

	Open<ShareListPanel>();
	Look("ShareListPanel");
	Do("tap ShareListPanel/Down/FirstShare");
	Look("ShareRewardShowPanel");
	Do("tap ShareRewardShowPanel/Ret");
	// Gold is paid on the first share of a week: 1000, then nothing, then 1000 again seven days
	// later.
	struct {
		const char *before;
		int gold;
	} const shares[] = {{"wait 0", 1000}, {"wait 0", 0}, {"later 7d", 1000}};
	for (auto [before, gold] : shares) {
		Do(before);
		int had = Gold();
		Do("tap ShareListPanel/Down/WX");
		Look("PracticeSharePanel");
		Do("tap PracticeSharePanel/True");
		EXPECT_EQ(Gold() - had, gold);
		// The 20 diamonds belong to the first share of the page and must not grow with the later
		// ones.
		EXPECT_EQ(Online::Diamonds(), 20);
		EXPECT_EQ(BackpackModule::GetPropNum(Items::Diamond), 20);
		Do("gone ShareListPanel/Down/FirstShare");
		Do("gone ShareListPanel/Down/WeekShare");
	}
}

TEST_F(Sharing, ANewGamePaysItsGoodsButNotTheAccountsDiamondsAgain) {
	constexpr int Sardines = 11, Ranked = 4; // a page with nothing but diamonds
	Online::LogIn(game, 0);
	// Pays a page directly, without the panels, then leaves a moment for the account's answer.
	auto share = [this](int page) {
		ShareMassage &shared = *GameInfoData::Me->shareMassage;
		shared.ShareID = page;
		ShareMoudel::GetShareDrop();
		Do("wait 0.1");
	};
	int sardines = BackpackModule::GetPropNum(PropType::Food, Sardines);
	for (int page : {1, Ranked}) share(page);
	// Each of the two pages brought 20 diamonds.
	EXPECT_EQ(Online::Diamonds(), 40);
	for (bool isOlder : {false, true}) {
		// The second round drops the account's record while the game still knows of its shares,
		// and Loaded has to carry that knowledge over before the game's own record is emptied.
		if (isOlder) { // whose page was paid when only the game knew of it
			FileSaveData::Me->GProperty.exchangeTimesDic.Clear();
			GameInfoData::Me->shareMassage->Loaded();
		}
		*GameInfoData::Me->shareMassage = {};
		// The game's record is empty by now, so this answer can only come from what the account
		// remembers.
		EXPECT_FALSE(ShareMoudel::IsFirstShareDue(Ranked));
		for (int page : {1, Ranked}) share(page);
	}
	EXPECT_EQ(Online::Diamonds(), 40);
	// Page 1 gives 2 tins in each of three games, whereas the diamonds stay at the 40 of the
	// first.
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Food, Sardines), sardines + 3 * 2);
}

TEST_F(Sharing, ALateAnswerPaysThePageThatWasShared) {
	Online::LogIn(game, 0);
	Open<ShareListPanel>();
	game.Pass(0.1);
	DeskHost::Spoil("Share", DeskHost::Quirk::Late);
	// Page 7 is chosen and shared while the answer for page 1 is still on its way, so the payment
	// must not go by the page selected when the answer comes.
	for (const char *page : {"1", "7"}) {
		Do(std::string("tap [ShareListPanel/Scroll View/Viewport/Content/") + page + "]");
		Do("tap ShareListPanel/Down/WX");
		Do("tap PracticeSharePanel/True");
	}
	// Long enough for both late answers to arrive.
	game.Pass(25);
	EXPECT_EQ(Online::Diamonds(), 20);
	EXPECT_FALSE(ShareMoudel::IsFirstShareDue(1));
	EXPECT_FALSE(ShareMoudel::IsFirstShareDue(7));
}

TEST_F(Sharing, PagesOpenByTheirTriggersOneAfterTheOther) {
	// Pages 1 and 2 open from a value of 5 and 6 upwards, pages 3 and 4 at exactly 10. The time of
	// page 5 is long over, so it never shows up.
	OnlyRows pages(CSV::game_share::ms_table, R"([
		{"id": 1, "res": 1, "desc": "first", "term_ids": 1, "term_paras1": 5},
		{"id": 2, "res": 2, "desc": "second", "term_ids": 1, "term_paras1": 6},
		{"id": 3, "res": 3, "term_ids": 3, "term_paras1": 10}, {"id": 4, "res": 3, "term_ids": 3, "term_paras1": 10},
		{"id": 5, "res": 1, "share_start_time": [2020, 1, 1], "share_end_time": [2020, 1, 2]}])");
	// None of these opens a page: 4 is below 5, 11 is not 10, and the third comes on a platform
	// that has no sharing.
	ShareMoudel::ShowPropupUI(1, 4, 0, 0);
	ShareMoudel::ShowPropupUI(3, 11, 0, 0);
	FileSaveData::Me->Platform = "MI";
	ShareMoudel::ShowPropupUI(1, 6, 0, 0);
	FileSaveData::Me->Platform = "110";
	EXPECT_TRUE(ShareMoudel::Listed().empty());

	LoadPanel::AddPanel("QuitPanel");
	// The value 6 satisfies both pages, so they queue up and show one after the other.
	ShareMoudel::ShowPropupUI(1, 6, 0, 0);
	game.Pass(1);
	EXPECT_FALSE(IsOpen("SharePopupPanel")) << "he is in the middle of something";
	LoadPanel::ClosePanel("QuitPanel");
	game.Pass(0.1);
	Look("SharePopupPanel");
	Do("is SharePopupPanel/Desc first");
	Do("tap SharePopupPanel/Ret");
	Do("is SharePopupPanel/Desc second");
	// Ticking the box turns the pop-ups off for the events that follow.
	Do("tap SharePopupPanel/Down/ClickBox");
	Do("tap SharePopupPanel/Ret");

	ShareMoudel::ShowPropupUI(3, 10, 0, 0);
	Do("gone SharePopupPanel");
	// Pages 1 and 2 are listed already, and the event adds only one of the two pages that match
	// it.
	EXPECT_EQ(ShareMoudel::Listed().size(), 3u) << "without pop-ups one event opens one page";
}

TEST_F(Sharing, TheThirdCompanionInvitesToTheStorePageWhichPaysWeekly) {
	PlayerData::Me->explorationSchedule->IsGetShareReward = false;
	int had = Gold();
	// Two companions are not enough for the invitation.
	for (int pet : {10030, 11002}) DropModule::AddDropProp(PropType::Pet, pet, 1, DropPropWay::其他);
	game.Pass(1);
	Do("gone SharePetPanel");

	LoadPanel::AddPanel("QuitPanel");
	// The same companion twice: one new kind makes three. The open panel holds the invitation back
	// until it is closed.
	for (int pet : {11001, 11001}) DropModule::AddDropProp(PropType::Pet, pet, 1, DropPropWay::其他);
	game.Pass(1);
	EXPECT_FALSE(IsOpen("SharePetPanel")) << "another screen shows him the new ones";
	LoadPanel::ClosePanel("QuitPanel");
	game.Pass(0.1);
	Look("SharePetPanel");
	Do("tap SharePetPanel/Button");
	Look("SharePanel");
	// The sums count from the start of the test: 400 once, no more for the second share, and 800
	// after a week. The thanks appear even when nothing is paid.
	for (auto [before, paid] : {std::pair{"wait 0", 400}, {"wait 0", 400}, {"later 7d", 800}}) {
		Do(before);
		Do("tap SharePanel/Button");
		Do("until ShareRewardPanel");
		Look("ShareRewardPanel");
		Do("tap ShareRewardPanel/Button");
		EXPECT_EQ(Gold() - had, paid);
	}
	Do("tap SharePanel/Ret");
	// A companion he already has must not bring the invitation back.
	DropModule::AddDropProp(PropType::Pet, 10030, 1, DropPropWay::其他);
	game.Pass(1);
	Do("gone SharePetPanel");
}
