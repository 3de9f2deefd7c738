/*
 * Checks what a returning player is credited with and told when he enters the world. The tests
 * write a leave time into the hero's save, let OfflineCatchUp turn it into minutes that age herds,
 * maps and progress, and then read the offline panel, the small hints and the list of moved pets
 * as a player would. The catch-up depends on two saved values, showOfflineTime and
 * lastOfflineTime, so a test that wants another catch-up has to reset the flag first. PlayingTest
 * supplies the running game, its clock and the taps.
 */
#include "game/world/entry/EntryNotices.h"
#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/Backpack.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/units/HeroInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/entry/OfflineCatchUp.h"
#include "game/world/entry/OfflinePanel.h"
#include "game/world/places/ProgressInfo.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

class EntryNoticesTest : public PlayingTest {
protected:
	// Puts the save into the state of a hero who left that many seconds ago. The flag has to be
	// cleared as well, because CatchUp counts once and then answers 0 until showOfflineTime is
	// false again. The cast cuts the stored time to whole seconds.
	void LeaveFor(double seconds) {
		PlayerData::GetHero()->showOfflineTime = false;
		PlayerData::GetHero()->lastOfflineTime = AsText(int64_t(TimeFormat::GetNowSecondsTime() - seconds));
	}
};

TEST_F(EntryNoticesTest, TheWorldIsFurtherAfterATimeAway) {
	constexpr double Minute = 60, Hour = 3600;
	// minute is what the world is credited with and realMinute is how long he was really away.
	// Below 20 minutes both are 0. Without the card the credit ends at 120 minutes, with it at
	// 300, so 10 hours give 300 and 600. A leave time in the future counts as 0, and 1e10 seconds
	// give 166666666 whole minutes without overflowing.
	struct {
		double away;
		bool hasCard;
		int minute, realMinute;
	} cases[] = {
	    {20 * Minute - 1, false, 0, 0}, {20 * Minute, false, 20, 20},  {3 * Hour, false, 120, 180},
	    {3 * Hour, true, 180, 180},     {10 * Hour, true, 300, 600},   {-30, false, 0, 0},
	    {-2 * Hour, false, 0, 0},       {1e10, false, 120, 166666666},
	};
	auto &herd = *(PlayerData::Me->RaceDic["1"] = std::make_shared<RaceInfo>());
	for (auto [away, hasCard, minute, realMinute] : cases) {
		MonthCardManager::IsBuyMonthCard = hasCard;
		// The saved times are texts, and one credited minute is worth 1440 seconds of the world,
		// so an hour away is a day there. With 120 minutes, 172800 seconds pass: DeadTime falls
		// from 5000000 to 4827200, passTime rises from 10 to 172810, and the map's time goes below
		// zero, from 1000 to -171800.
		herd.DeadTime = "5000000";
		PlayerData::Me->progressInfo->passTime = "10";
		PlayerData::Me->resourceMapInfo->Map_1_UpdateTime = "1000";
		LeaveFor(away);
		auto caughtUp = OfflineCatchUp::CatchUp();
		EXPECT_EQ(caughtUp.minute, minute) << away;
		EXPECT_EQ(caughtUp.realMinute, realMinute) << away;
		EXPECT_EQ(herd.DeadTime, AsText(5000000 - minute * 1440)) << away;
		EXPECT_EQ(PlayerData::Me->resourceMapInfo->Map_1_UpdateTime, AsText(1000 - minute * 1440)) << away;
		// This map was given no time, and its "0" must stay as it is instead of being counted down
		// like the first map's.
		EXPECT_EQ(PlayerData::Me->resourceMapInfo->Map_2_UpdateTime, "0");
		EXPECT_EQ(PlayerData::Me->progressInfo->passTime, AsText(10 + minute * 1440)) << away;
		EXPECT_EQ(OfflineCatchUp::CatchUp().minute, 0) << "once for each entry";
	}
	// Only the flag is cleared here, and the leave time stays as the last CatchUp left it. That
	// case began 1e10 seconds back, so a result of 0 shows that CatchUp also moves lastOfflineTime
	// up to now.
	PlayerData::GetHero()->showOfflineTime = false;
	EXPECT_EQ(OfflineCatchUp::CatchUp().realMinute, 0) << "after a kill only the time since counts";
	EXPECT_NE(PlayerData::GetHero()->lastOfflineTime, "");
	PlayerData::GetHero()->showOfflineTime = false;
	// A leave time that is no number must count as no time away.
	PlayerData::GetHero()->lastOfflineTime = "yesterday";
	EXPECT_EQ(OfflineCatchUp::CatchUp().minute, 0);
}

// Saving and catching up share lastOfflineTime. Once the player has been told, a save renews it,
// so five hours of play followed by a kill give 0. While he has not been told, a save must leave
// it alone, or his three hours would be lost before they are credited.
TEST_F(EntryNoticesTest, HoursOfPlayBeforeAKillAreNoTimeAway) {
	HeroInfo &hero = *PlayerData::GetHero();
	MainApp::Me->IsCanStart = true;
	LeaveFor(0);
	OfflineCatchUp::CatchUp();
	hero.lastOfflineTime = AsText(int64_t(TimeFormat::GetNowSecondsTime()) - 5 * 3600); // he has played since
	MainApp::Me->SaveFile(false);
	hero.showOfflineTime = false;
	EXPECT_EQ(OfflineCatchUp::CatchUp().realMinute, 0);

	LeaveFor(3 * 3600);
	MainApp::Me->SaveFile(false); // before he is told
	EXPECT_EQ(OfflineCatchUp::CatchUp().realMinute, 180);
}

// Parts that are zero at the end are dropped, but a zero between two others is kept: 1445 minutes
// are 1 day, 0 hours and 5 minutes, while 1500 are 1 day and 1 hour with no minutes named. Zero
// minutes give an empty text.
TEST_F(EntryNoticesTest, TimesAreReadAsDaysHoursAndMinutes) {
	for (auto [minute, text] : {std::pair(0, ""),
	                            {20, "20分"},
	                            {60, "1小时"},
	                            {150, "2小时30分"},
	                            {1440, "1天"},
	                            {1445, "1天0小时5分"},
	                            {1500, "1天1小时"}})
		EXPECT_EQ(OfflinePanel::GetTimeStr(minute), text);
}

// Follows the panel through its two stages, first the running clock and then the hint. The hero
// has no card, so the text names 3 hours away but only 2 days of the island, which are the 120
// credited minutes.
TEST_F(EntryNoticesTest, AClockRunsAndThenTells) {
	LeaveFor(3 * 3600);
	EntryNotices::ShowOfflinePanel();
	game.Pass(1);
	ASSERT_TRUE(IsOpen("OfflinePanel"));
	EXPECT_THAT(Blemishes(OfflinePanel::Me->node), IsEmpty());
	TakePicture("OfflinePanel-Clock");
	LoadPanel::AddPanel("ShowHintInfoPanel");
	game.Pass(0.1);
	EXPECT_FALSE(OfflinePanel::Me->node->Child("Content")->Visible()) << "another dialog lies over it";
	LoadPanel::ClosePanel("ShowHintInfoPanel");

	game.Pass(0.1);
	// Read only after the other dialog is gone, so that the six seconds compared below lie wholly
	// within the offline panel.
	int64_t time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	game.Pass(6);
	EXPECT_EQ(PlayerData::GetWorldInfo()->TheWorldTimeLong, time) << "he gets no hungrier while he reads";
	EXPECT_EQ(Read("OfflinePanel/Content/Hint/Text1"), "你离开了3小时。兽群和资源多长了岛上的2天(最多只算这么久)。");
	// It went on from 6:00 for two half days.
	EXPECT_EQ(OfflinePanel::Me->node->At("Content/Clocks/HourHand")->angles.z, -240);
	EXPECT_THAT(Blemishes(OfflinePanel::Me->node), IsEmpty());
	TakePicture("OfflinePanel-Hint");
	EXPECT_TRUE(OfflinePanel::Me->node->At("Content/Hint/AddBtn")->Visible());
	// The button is offered while he lacks the card. Setting the flags stands for the purchase,
	// and the delivery message is what reaches the panel while it is open.
	for (auto *card : {&MonthCardManager::IsKnown, &MonthCardManager::IsBuyMonthCard}) *card = true;
	PurchaseDropModule::TellDelivered(0, 0);
	EXPECT_FALSE(OfflinePanel::Me->node->At("Content/Hint/AddBtn")->Visible()) << "he has bought the card there";
	Do("tap OfflinePanel/Content/Hint/Ret");
	EXPECT_FALSE(IsOpen("OfflinePanel"));
}

TEST_F(EntryNoticesTest, NoticesComeOneAfterTheOther) {
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	// Each piece is an entry of its own with Num 1, so the bag holds 251 entries and not one
	// stack.
	for (int i = 0; i < 251; i++)
		bag.push_back(std::make_shared<PropInfo>(PropInfo{.ID = 1011, .Type = 102, .Num = 1}));
	Warehouse::WarehouseSystem::Instance->equipPutInWarehouseHint = true;
	// Plays one entry: starts the notices, then reads and confirms each hint until none follows.
	// It looks up to three times although two are expected, so that an unwanted third would show
	// in the list.
	auto enter = [&] {
		MainApp::Me->Run(EntryNotices::PopupWindow());
		std::vector<std::string> told;
		for (int i = 0; i < 3; i++) {
			game.Pass(1.5);
			if (!IsOpen("SmallHintPanel")) break;
			told.push_back(Read("SmallHintPanel/Desc"));
			Do("tap SmallHintPanel/True");
		}
		return told;
	};
	EXPECT_THAT(enter(), testing::ElementsAre("装备太多了，背包快装不下。卖掉一些，或者放进仓库吧。",
	                                          "同一种装备最多带10件\n多出来的已经放进仓库。"));
	// The test changed neither the bag nor the warehouse in between, so this shows that neither
	// notice is repeated on the next entry.
	EXPECT_THAT(enter(), IsEmpty());
}

// The first page takes 20 pets, but the second only 19 more: 39 still fit on two pages and 40 need
// a third. With no pets moved the panel must not open at all.
TEST_F(EntryNoticesTest, MovedPetsAreListedOnPages) {
	for (auto [moved, pages] : {std::pair(0, ""), {20, "1 / 1"}, {21, "1 / 2"}, {39, "1 / 2"}, {40, "1 / 3"}}) {
		Warehouse::WarehouseSystem::Instance->petPutInWarehouseRecordList.assign(moved, {"", 11001, 0, 7, 2, "1.5"});
		EntryNotices::ShowWarehouseHint();
		game.Pass(1);
		// An assertion that ends the test, since reading and tapping below make sense only with
		// the panel open.
		ASSERT_EQ(IsOpen("PaginationHintPanel"), moved > 0);
		if (moved == 0) continue;
		EXPECT_EQ(Read("PaginationHintPanel/Content/Page"), pages) << moved;
		Do("tap PaginationHintPanel/Content/TrueBtn");
		game.Pass(1);
	}
}

} // namespace
