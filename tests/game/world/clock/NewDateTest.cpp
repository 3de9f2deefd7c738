/*
 * Checks that whatever is renewed by day, week, month or festival comes back when the date
 * changes, and only then. Places lists pairs of functions, one to use something up and one to ask
 * whether it is there again; Begin runs all of them on a chosen date, and the tests then move the
 * clock, with or without a restart. Further tests cover changes of the time zone and panels that
 * stay open over a change of date, whose texts must equal those of a panel opened afterwards. The
 * places work on the game's global data, so Begin has to come before any question to them.
 */
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/app/text/SavedDate.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackChallengePanel.h"
#include "game/items/BackpackModule.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"
#include "game/modes/festivals/newyear/SpringFestivalExchangePanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/trials/HandymanBigBossPanel.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/tiles/EliminateCallPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/rewards/MuseumSignInPanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleChallengePanel.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/save/GameInfoData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/cards/MonthCardExchangePanel.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/mall/traders/WalkerBusinessmanPanel.h"
#include "game/shop/offers/gifts/CurrencyExchangePanel.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangePanel.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/shop/salvage/SalvageExchangePanel.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "tables/holiday_mall.h"
#include "tables/system_mall_diamond_def.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <regex>

namespace {

using ShopRecords::GameShop;

GameInfoData &Data() { return *GameInfoData::Me; }
auto &Assassin() { return *IslandAssassin::IslandAssassin::Instance; }
auto &Wheel() { return *WheelBattle::WheelBattle::Instance; }
auto &Cards() { return *IslandsPlunder::IslandEliminateData::Instance; }
OutMapData &Winter() { return *OutMapUtil::GetOutMapData(100000); }

// Takes the first row of the list, whichever goods that is, and 0 if the list has none.
int GoodsOf(int list) {
	for (auto &row : CSV::system_mall_diamond_def::ms_table)
		if (row.goods_type() == list) return row.id();
	return 0;
}
// Only goods limited by the day will do, as the place that uses them expects its count to be gone
// on another date.
int DailyGoodsOfNewYear() {
	for (auto &row : CSV::holiday_mall::ms_table)
		if (row.shop_id() == SpringFestival::SpringFestivalData::MallID && row.limit_type() == LimitType::ByDay)
			return row.id();
	return 0;
}

// Noted by useUp and compared by isThereAgain. They are globals because Place holds plain function
// pointers, which cannot point to lambdas with captures.
int tickets, daysPlayed;

/// Everything that begins anew with a date: how it is used up, and whether it is there again.
const struct Place {
	const char *name;
	void (*useUp)();
	// Some of these call the reset themselves before they look, as it is otherwise done when the
	// feature is used. Those that only read a value need the game to have reset it on its own.
	bool (*isThereAgain)();
	bool lastsLonger = false; ///< than from a Saturday to a Monday, however the week ends
} Places[] = {
    {"daily tasks", [] { Data().DayTaskMessage->Activation = 200; },
     [] { return Data().DayTaskMessage->Activation == 0; }},
    {"weekly tasks", [] { Data().WeekTaskMessage->Activation = 60; },
     [] { return Data().WeekTaskMessage->Activation == 0; }},
    {"days played", [] { daysPlayed = PlayerData::Me->eventHappenTimes->logineDays; },
     [] { return PlayerData::Me->eventHappenTimes->logineDays > daysPlayed; }},
    {"days started", [] { FileSaveData::Me->GAchievement.Cumulative = 5; },
     [] { return FileSaveData::Me->GAchievement.Cumulative > 5; }},
    {"trips",
     [] {
	     // The count is stored together with the day it belongs to; the check only reads it, so
	     // the change of date itself has to clear it.
	     Winter().updateDay = TimeFormat::GetNowDay();
	     Winter().dayIntoCount = 2;
     },
     [] { return Winter().dayIntoCount == 0; }},
    {"made today", [] { Data().todayActivityRecord->MakePropTimesDic["1"] = 1; },
     [] { return Data().todayActivityRecord->MakePropTimesDic.empty(); }},
    {"made this week", [] { Data().weekActivityRecord->MakePropTimesDic["1"] = 1; },
     [] { return Data().weekActivityRecord->MakePropTimesDic.empty(); }},
    {"small shops", [] { GameShop().DayShopList.push_back(std::make_shared<ShoppingInformation>()); },
     [] { return GameShop().DayShopList.empty(); }},
    {"the day's goods for diamonds",
     [] { PurchaseDropModule::SetExpendsShopInfo(ShopType::Diamond, GoodsOf(ShopData::Day), 1); },
     [] { return PurchaseDropModule::GetExpendsBuyNum(ShopType::Diamond, GoodsOf(ShopData::Day)) == 0; }},
    {"the week's", [] { PurchaseDropModule::SetExpendsShopInfo(ShopType::Diamond, GoodsOf(ShopData::Week), 1); },
     [] { return PurchaseDropModule::GetExpendsBuyNum(ShopType::Diamond, GoodsOf(ShopData::Week)) == 0; }, true},
    {"medicines",
     [] {
	     // Called before the count is set as well as in the check. The first call settles today's
	     // reset, so that the second one leaves the 5 alone until the date changes.
	     AdvertisementModule::UpdateGetDrugNum();
	     PlayerData::Me->ThisAdvertisementInfo->GetHpDrugNum = 5;
     },
     [] {
	     AdvertisementModule::UpdateGetDrugNum();
	     return PlayerData::Me->ThisAdvertisementInfo->GetHpDrugNum == 0;
     }},
    {"the crack", [] { Data().crackChallenge->lastAddTimesTime = SavedDate::Today(); },
     [] { return SavedDate::DaysSince(Data().crackChallenge->lastAddTimesTime) > 0; }},
    {"salvage",
     [] {
	     // Dated today by hand, so that RefreshTime finds the same day and keeps the 1000 until
	     // another one comes.
	     Data().salvage->lastExtractTime = SavedDate::Today();
	     Data().salvage->todayCount = 1000;
     },
     [] {
	     SalvageDraw::RefreshTime();
	     return Data().salvage->todayCount == 0;
     }},
    {"the chest store's wheel",
     [] {
	     Data().newLimitStoreData->ResetByTime();
	     Data().newLimitStoreData->BigPrizeTimes = 5;
     },
     [] {
	     Data().newLimitStoreData->ResetByTime();
	     return Data().newLimitStoreData->BigPrizeTimes == 0;
     },
     true},
    {"the month card's wheel",
     [] {
	     // Brings the card's data up to today first; the ten turns then count as today's and leave
	     // none over.
	     MonthCardManager::Present().UpdateDataForDay();
	     MonthCardManager::Present().RaffleTimes = 10;
     },
     [] { return MonthCardManager::Present().RaffleTimesIsEnough(); }},
    {"the piggy bank",
     [] {
	     System().SaveDiamondNum = 100;
	     System().GetDiamondDay = TimeFormat::GetNowDay();
     },
     PiggyBank::IsInterestDue},
    {"the VIP card", [] { ShopRecords::Account().Vip.GetVIPGiftDay = TimeFormat::GetNowDay(); }, VIPGift::IsDue},
    {"the museum's gift", [] { Museum::Museum::Instance->currentSignInDay = TimeFormat::GetNowDay(); },
     Museum::Museum::IsSignInDue},
    {"the vouchers' shelves",
     [] {
	     AccumulatedRechargeExchangeData::Present().ResetByDay();
	     AccumulatedRechargeExchangeData::Present().ExchangeTodayRecord["1"] = 1;
     },
     [] {
	     AccumulatedRechargeExchangeData::Present().ResetByDay();
	     return AccumulatedRechargeExchangeData::Present().ExchangeTodayRecord.empty();
     }},
    {"gold for sharing",
     [] {
	     Data().shareMassage->WeekShowDay = TimeFormat::GetNowDay();
	     Data().shareMassage->WeekShowTimes = 1;
     },
     ShareMoudel::IsWeekShareDue},
    {"the hut's ticket",
     [] {
	     HandyManModule::UpdateHandyManSystem();
	     // Counted after the update, which may itself hand out today's ticket. A later update must
	     // then raise the number, so the check asks for more than before and not for a fixed
	     // amount.
	     tickets = BackpackModule::GetPropNum(HandyManModule::GiantBossTicket);
     },
     [] {
	     HandyManModule::UpdateHandyManSystem();
	     return BackpackModule::GetPropNum(HandyManModule::GiantBossTicket) > tickets;
     }},
    {"the great beast", [] { PlayerData::Me->handyManSystem->BigBossLv = 5; },
     [] { return PlayerData::Me->handyManSystem->BigBossLv == 1; }, true},
    {"the assassin's tasks",
     [] {
	     Assassin().Init();
	     Assassin().UpdataActivity();
	     // With each task handed in, a single running one in the check is enough to show that new
	     // tasks have come.
	     for (auto &task : Assassin().holidyTaskBook.tasks) task->TaskState = MainTaskInfo::HandedIn;
     },
     [] {
	     return std::ranges::any_of(Assassin().holidyTaskBook.tasks,
	                                [](auto &task) { return task->TaskState == MainTaskInfo::Runs; });
     }},
    {"the assassin's gift", [] { Assassin().holidyTaskBook.GetDayRewardDay = TimeFormat::GetNowDay(); },
     [] { return Assassin().holidyTaskBook.DayRewardIsCanReceive(); }},
    {"the assassin's packs", [] { Assassin().holidyMall.AddBuyRecord(709193, 1); },
     [] { return Assassin().holidyMall.GetBuyNum(709193) == 0; }},
    {"tile cards",
     [] {
	     Cards().ResetCallPetByTime();
	     Cards().IsDraw = true;
     },
     [] {
	     Cards().ResetCallPetByTime();
	     return !Cards().IsDraw;
     }},
    {"Echo Valley's day", [] { Wheel().reviveByAdCount = 1; }, [] { return Wheel().reviveByAdCount == 0; }},
    {"Echo Valley's week", [] { Wheel().WeekChallengeRecord = {"1_5"}; },
     [] { return Wheel().WeekChallengeRecord.empty(); }},
    {"New Year's market", [] { SpringFestival::SpringFestivalData::Instance->AddRecords(DailyGoodsOfNewYear(), 1); },
     [] {
	     SpringFestival::SpringFestivalData::Instance->UpdateShopRecodes();
	     return SpringFestival::SpringFestivalData::Instance->GetExchangeNum(DailyGoodsOfNewYear()) == 0;
     }},
    {"a festival's trades",
     [] {
	     // The record sits in a shop of its own under the festival's id. The check asks whether
	     // the whole shop has gone, not whether its count is 0.
	     auto shop = std::make_shared<FestivalShop>();
	     shop->ExchangeRecordDic["709260"] = 10;
	     Data().festival->ShopDic["709032"] = shop;
     },
     [] { return !Data().festival->ShopDic.Contains("709032"); }},
};

/// One more Saturday in May: on Monday another day, week, month and festival have begun.
class Dates : public testing::Test {
protected:
	// EmptyBattery lies before all other dates used here and InTenYears after them, so the clock
	// can be wrong in both directions.
	static constexpr DateTime Saturday{2026, 5, 30, 10}, InTenYears{2036, 5, 30, 10}, EmptyBattery{2023, 1, 1};

	/// Saves, and starts the program on another date, which may be too early to be true.
	void StartAt(DateTime date) {
		Do("later 1s");
		// Dates are written in the local time of a zone eight hours ahead, while the clock takes
		// universal time: 10:00 is set as 2:00. This comes before the restart, so that the program
		// already starts on the new date.
		Clock::SetDate(double(date.Seconds()) - 8 * 3600);
		game.Restart();
		TimeSystem::GoOnFromLastSave();
		Do("resume");
	}
	// Do returns nothing when the command succeeds. As with any ASSERT, a failure leaves only this
	// function, and the calling test goes on.
	static void Do(const char *command) { ASSERT_EQ(PlayHand().Do(command), std::nullopt) << command; }

	// Starts afresh on the date, uses everything up and only then asks each place. The second loop
	// makes sure that nothing counts as renewed beforehand, neither by its own useUp nor by that
	// of a later place; otherwise the checks after the change of date would pass without cause.
	void Begin(DateTime date) {
		Clock::SetDate(double(date.Seconds()) - 8 * 3600);
		game.Restart();
		game.Begin("assassin");
		for (const Place &place : Places) place.useUp();
		for (const Place &place : Places) ASSERT_FALSE(place.isThereAgain()) << place.name;
	}
	Game game;
};

TEST_F(Dates, ComeToAGameThatStaysOpen) {
	Begin(Saturday);
	bool *const looks[] = {&Data().salvage->IsLookSalvage, &GameShop().IsLookDayShop, &GameShop().IsLookWeekShop};
	for (bool *look : looks) *look = true; // each hides a red dot; a start forgets them
	Do("later 2d");
	// Places that last longer are let through here, since two days need not be enough for them.
	// The test that waits 15 days asks for them too.
	for (const Place &place : Places) EXPECT_TRUE(place.lastsLonger || place.isThereAgain()) << place.name;
	for (bool *look : looks) EXPECT_FALSE(*look);
}

TEST_F(Dates, BringTheirPacksAlsoWhenTheyBeginInAFight) {
	game.GoOnline();
	game.Begin("ashore");
	// The day changes while the fight is on. No recommendation may be on the main panel then; they
	// have to turn up after SkillSetPanel/Ret has been tapped, without a new start.
	for (const char *line : {"touch 10", "later 1d", "wait 1", "gone MainPanel/UpLeft/RightArray/NewRecommend_*",
	                         "tap SkillSetPanel/Ret", "until MainPanel/UpLeft/RightArray/NewRecommend_* 2"})
		Do(line);
}

TEST_F(Dates, BringTheWeekendsDoubleWithoutALogin) {
	constexpr DateTime Friday{2026, 6, 5, 22};
	game.GoOnline();
	Begin(Friday);
	EXPECT_FALSE(*IslandAssassin::IslandAssassin::OpenHolidyAddition);
	// From Friday 22:00 to Saturday 1:00, with no restart in between, so the running game has to
	// notice the weekend itself.
	Do("later 3h");
	game.Pass(0.2);
	EXPECT_TRUE(*IslandAssassin::IslandAssassin::OpenHolidyAddition);
}

TEST_F(Dates, ComeAsWellAfterAStartWithAWrongOne) {
	Begin(InTenYears);
	// What was used up in 2036 is now loaded by a program whose clock says 2026. The 15 days that
	// follow are long enough for the places that last longer, so none is left out.
	StartAt(Saturday);
	Do("later 15d");
	for (const Place &place : Places) EXPECT_TRUE(place.isThereAgain()) << place.name;
}

TEST_F(Dates, GoOnWhereTheClockHasLostItsTime) {
	Begin(Saturday);
	// The way back matters as much as the first step. From 2023 to the Saturday looks like a leap
	// of more than three years, yet it ends on the day on which everything was already used up.
	for (DateTime date : {EmptyBattery, Saturday}) {
		StartAt(date);
		for (const Place &place : Places) EXPECT_FALSE(place.isThereAgain()) << place.name;
	}
}

TEST_F(Dates, FollowSummerTimeWhileTheGameIsOpen) {
	constexpr double Hour = 3600;
	// Tells the time system the zone's present offset in seconds before it reads the hour, so each
	// expectation below is a pair of offset and resulting hour.
	auto hourAfter = [](double zone) {
		TimeSystem::Me().KeepUp(zone);
		return TimeFormat::GetNowHour();
	};
	Clock::SetDate(double(DateTime{2026, 3, 29, 1}.Seconds()) - 8 * Hour);
	TimeSystem::Follow(8 * Hour);
	EXPECT_EQ(hourAfter(8 * Hour), 1);
	EXPECT_EQ(hourAfter(9 * Hour), 2);
	// The same offset once more must not add the hour a second time. Going back to 8 hours then
	// gives 1 again, as this stays within the same day.
	EXPECT_EQ(hourAfter(9 * Hour), 2);
	EXPECT_EQ(hourAfter(8 * Hour), 1);
	EXPECT_EQ(hourAfter(9 * Hour), 2);
	// 2:00 plus 22.5 hours is 0:30 of the next day. Going back to 8 hours would make it 23:30 of
	// the day before, so the clock keeps to hour 0. An hour later the smaller offset itself gives
	// 0:30, and after another one 1:30.
	Clock::Skip(22.5 * Hour);
	EXPECT_EQ(hourAfter(9 * Hour), 0);
	EXPECT_EQ(hourAfter(8 * Hour), 0) << "no day comes twice";
	Clock::Skip(Hour);
	EXPECT_EQ(hourAfter(8 * Hour), 0);
	Clock::Skip(Hour);
	EXPECT_EQ(hourAfter(8 * Hour), 1);
}

/// Everything that can be read on an open panel, but for the seconds that are left.
std::string TextsOn(const char *panel) {
	std::string texts;
	NodeRef node = Canvas::Node()->Child(panel);
	// A text of its own, so that a panel that failed to open cannot be taken for one without
	// texts.
	if (!node) return "is closed";
	for (auto &text : node->All<Text>())
		if (text->node->Visible()) texts += text->text + "\n";
	// Both 12:05:09 and 45秒 become the same sign, since they run on between two readings. Plain
	// numbers such as prices and remaining purchases stay and are compared.
	return std::regex_replace(texts, std::regex("[0-9]+(:[0-9]+:[0-9]+|秒)"), "…");
}

// For panels that need values before they show anything; if the panel does not open, Init is
// skipped.
template<class Panel, class... Values> void Show(Values... values) {
	if (auto panel = Open<Panel>()) panel->Init(values...);
}
void ShowMuseumsShop() {
	// The merchant gets the addresses of the museum's own record and dates, so it works on the
	// museum's data and not on copies.
	auto &museum = *Museum::Museum::Instance;
	Show<WalkerBusinessmanPanel>(std::string("Shop"), Merchant{1016, &museum.shopBuyTimes, &museum.updateShopDay,
	                                                           &museum.updateShopWeek, &museum.updateShopMonth});
}

const struct {
	// Serves both to find the node below the canvas and to close the panel, so it has to be the
	// name under which open puts it there.
	const char *panel;
	void (*open)();
} Screens[] = {
    {"DayAndWeekTaskPanel", [] { Open<DayAndWeekTaskPanel>(); }},
    {"MuseumSignInPanel", [] { Open<Museum::MuseumSignInPanel>(); }},
    {"AccumulatedRechargeExchangePanel", [] { Open<AccumulatedRechargeExchangePanel>(); }},
    {"MonthCardExchangePanel", [] { Open<MonthCardExchangePanel>(); }},
    {"SalvagePanel", [] { Open<SalvagePanel>(); }},
    {"SalvageExchangePanel", [] { Show<SalvageExchangePanel>(0); }},
    {"SpringFestivalExchangePanel", [] { Open<SpringFestival::SpringFestivalExchangePanel>(); }},
    {"EliminateCallPanel", [] { Open<IslandsPlunder::EliminateCallPanel>(); }},
    {"CrackChallengePanel", [] { Open<CrackChallengePanel>(); }},
    {"WheelBattleChallengePanel", [] { Open<WheelBattle::WheelBattleChallengePanel>(); }},
    {"IslandAssassinMainPanel", [] { Open<IslandAssassinMainPanel>(); }},
    {"HandymanBigBossPanel", [] { Open<HandymanBigBossPanel>(); }},
    {"ShopPanel", [] { Show<ShopPanel>(3, 1, 0); }},
    {"SmallShopPanel", [] { Show<SmallShopPanel>(SmallShopType::帮工商店); }},
    {"BossOfWorldExchangePanel", [] { Show<BossOfWorldExchangePanel>(ThePointsStoreType::PVP挑战, true); }},
    {"WalkerBusinessmanPanel", ShowMuseumsShop},
    {"CurrencyExchangePanel", [] { Show<CurrencyExchangePanel>(1); }},
};

TEST_F(Dates, OpenScreensShowWhatNewOnesWould) {
	for (auto &[panel, open] : Screens) {
		// Names the panel in failures, also in those from within Begin and Do.
		SCOPED_TRACE(panel);
		Begin(Saturday);
		open();
		game.Pass(0.5);
		ASSERT_NE(TextsOn(panel), "is closed");
		Random::Seed(2); // the goods that were chosen are gone from the new shelves
		Do("later 2d");
		game.Pass(1);
		// Read before the panel is closed: this is what the old one made of the new date by
		// itself. The one opened below builds its texts from the new data and sets the standard.
		std::string shown = TextsOn(panel);
		LoadPanel::ClosePanel(panel);
		// Gives the closing some frames, so that the next open does not meet the old panel.
		game.Pass(0.1);
		open();
		game.Pass(0.5);
		EXPECT_EQ(shown, TextsOn(panel));
	}
}

} // namespace
