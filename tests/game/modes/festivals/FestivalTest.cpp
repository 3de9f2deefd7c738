/*
 * Checks the festivals of the year: their dates and pictures, shops, trades, wheel, tasks and
 * beasts, and what becomes of all this when the date moves. The fixture begins a settled game in
 * the spring festival. Tests change the calendar and let a little time pass, so that the game
 * itself closes one festival and begins the next; then they read the record and the goods owned.
 * Going back to an earlier date has to bring back what was put aside.
 */
#include "game/modes/festivals/Festival.h"
#include "engine/draw/Pictures.h"
#include "engine/plays/PlayHand.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/festivals/BuyGoodPanel.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/holiday/FestivalChallenge.h"
#include "game/modes/festivals/holiday/FestivalTasks.h"
#include "game/modes/festivals/holiday/FestivalTrade.h"
#include "game/modes/festivals/holiday/FestivalWheel.h"
#include "game/modes/festivals/holiday/PropGetWayPanel.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/traders/TimePropExchangePanel.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/holiday_def.h"
#include "tables/holiday_draw_def.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_mall_def.h"
#include "tables/holiday_task_def.h"
#include "tables/holiday_task_list_def.h"
#include "tables/time_limited_items_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/tasks/Calendar.h"

#include <gtest/gtest.h>

#include <numeric>

namespace {

constexpr int Spring = 3, Autumn = 5;            // festivals
constexpr int LampOil = 709031, Riddle = 709032; // coin and ticket of spring
constexpr int Tea = 709051, CakeStand = 709052;  // coin and trading page of autumn
constexpr int SpringActivity = 709003, Greeting = 709131;

// Counts festival items alone; food, material and gold are asked for with their own types.
int Owned(int item) { return BackpackModule::GetPropNum(PropType::FestivalItem, item); }
void Give(int item, int count) { DropModule::AddDropProp(PropType::FestivalItem, item, count, DropPropWay::其他); }
// Asked for anew at each use, so no reference is held while a change of festival puts records
// aside.
Festival &Record() { return *GameInfoData::Me->festival; }

class Festivals : public testing::Test {
protected:
	Festivals() {
		game.Begin("settled");
		// Begins spring, so that the record and the tasks are there before a test touches them.
		FestivalModule::UpdateHolidayInfo(Spring);
	}
	Game game;
};

} // namespace

TEST_F(Festivals, EachDayHasOneAndPacksOnSale) {
	auto &sale = *CSV::holiday_package_mall_def::Get(1);
	// Steps through three years by 86400 seconds, with the leap year 2028 among them.
	for (int64_t day = DateTime{2026, 1, 1}.Seconds(); day < DateTime{2029, 1, 1}.Seconds(); day += 86400) {
		DateTime now = DateTime::From(double(day));
		SetCalendar(now);
		// The days of sale are counted from 1, hence the one that is added.
		int festivals = 0, packs = 0, today = UpdateChains::GetNowDay() - UpdateChains::GetHoliOpenDay() + 1;
		for (auto &row : CSV::holiday_def::ms_table)
			festivals += ActivitiesModule::HolidayIsHappen(row.start_time(), row.end_time());
		for (int i = 0; i < sale.package_id().size(); i++) {
			int first = sale.package_sell_start_time()[i];
			// The end is not included: a pack that starts on day 10 and goes on for 5 is sold from
			// day 10 to day 14.
			packs += first <= today && today < first + sale.package_sell_continue()[i];
		}
		ASSERT_EQ(festivals, 1) << now.Text();
		ASSERT_GT(packs, 0) << now.Text();
	}
}

TEST_F(Festivals, PacksChangeOnTheSameDateInEachYear) {
	auto dayOfSale = [](DateTime date) {
		SetCalendar(date);
		return UpdateChains::GetNowDay() - UpdateChains::GetHoliOpenDay() + 1;
	};
	// The year 0 only holds the place; the loop puts in 2027 and 2028 to compare the same date in
	// both.
	for (DateTime date : {DateTime{0, 1, 1}, {0, 2, 28}, {0, 3, 1}, {0, 5, 31}, {0, 6, 1}, {0, 9, 1}, {0, 12, 31}}) {
		DateTime common = date, leap = date;
		common.year = 2027, leap.year = 2028;
		EXPECT_EQ(dayOfSale(leap), dayOfSale(common)) << leap.Text();
	}
	// January has 31 days and February 28, which makes 59. Counted from the first of January, the
	// leap day shares its number with the 28th, and so the dates after it stay in step with other
	// years.
	EXPECT_EQ(dayOfSale({2028, 2, 29}), 59);
}

TEST_F(Festivals, HaveTheirPictures) {
	std::vector<std::string> names{"UnFightIce", "UnLockIce", "SliderIcon_Light", "SliderIcon_UnLight"};
	// The beasts' pictures are numbered on from 200006, one for each place of the challenge.
	for (int i = 0; i < FestivalChallenge::Most; i++) names.push_back(AsText(200006 + i));
	for (auto &row : CSV::holiday_def::ms_table)
		for (const char *name : {"Icon_{0}", "BG_{0}", "TipsBG_{0}_1", "TipsBG_{0}_2"})
			names.push_back(Format(name, row.id()));
	for (auto &name : names) EXPECT_TRUE(Pictures::Find("ImagePref/Festival/" + name)) << name;
	for (auto &row : CSV::holiday_mall::ms_table)
		EXPECT_TRUE(Pictures::Find("ImagePref/HolidyMall/Pic/" + AsText(row.res()))) << row.id();
}

TEST_F(Festivals, AQuestionDoesNotOutlastTheFestivalWhoseGoodsItSells) {
	// Opens three questions that all deal with goods of spring.
	auto ask = [] {
		Open<TimePropExchangePanel>()->Init(PropType::FestivalItem, Riddle, 1);
		Open<BuyGoodPanel>()->Init(*Purchase::Of(ShopType::HolidayMall, Greeting), {});
		Open<PropGetWayPanel>()->Init(PropType::FestivalItem, Riddle);
	};
	SetCalendar({2026, 5, 31, 23, 59});
	// Asked in the last minute of spring; two minutes later its goods are no longer for sale.
	ask();
	SetCalendar({2026, 6, 1, 0, 1});
	(*UpdateChains::dateChanged)();
	// The panels get a moment to close after the news of the new date.
	game.Pass(0.1);
	for (const char *question : {"TimePropExchangePanel", "BuyGoodPanel", "PropGetWayPanel"})
		EXPECT_FALSE(LoadPanel::PanelIsActive(question)) << question;
}

TEST_F(Festivals, ACoinsCountdownEndsWithTheFestival) {
	SetCalendar({2026, 5, 31, 23, 59});
	PropInfoPanel::Show(PropType::FestivalItem, LampOil, 1);
	// The text stops within the time, so the check does not depend on the exact seconds left. No
	// complaint from Do means that the text was seen.
	EXPECT_EQ(PlayHand().Do("see PropInfoPanel 还能用00:0"), std::nullopt);
	// The panel is still the same one, so its text has to change without being opened again.
	SetCalendar({2026, 6, 1, 0, 1});
	game.Pass(0.1);
	EXPECT_EQ(PlayHand().Do("see PropInfoPanel 节日过完了"), std::nullopt);
}

TEST_F(Festivals, PurchasesCountForTheShopThatSellsThem) {
	PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, Greeting, 1, true);
	// The shop is looked up from the goods, as the purchase itself names only the mall.
	int shop = CSV::holiday_mall::Get(Greeting)->shop_id();
	EXPECT_EQ(FestivalModule::GetProductBeBuyTimes(shop, Greeting), 1);
	EXPECT_EQ(Owned(LampOil), 10);
	EXPECT_FALSE(FestivalModule::IsHaveFreeShop(shop));
	EXPECT_EQ(IslandAssassin::IslandAssassin::Instance->holidyTaskBook.ActivityID, 0)
	    << "he never looked at that event";
	// Ends the day's count, and what was taken for free today is on offer again.
	FestivalModule::ClearTodayShop();
	EXPECT_TRUE(FestivalModule::IsHaveFreeShop(shop));
}

TEST_F(Festivals, WhatIsSoldOnceForAllSavesIsOfferedInNone) {
	constexpr int Cupboard = 709051, CupOfTea = 709151, NightTea = 709153, Tin = 709154, Both = 302;
	PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, Both, 1, true);
	// The pack holds the night tea and the tin, so buying it uses up those two as well, and they
	// are refused below like the pack itself.
	EXPECT_EQ(Owned(Tea), 190) << "of both, and not those of its own row besides";
	for (int goods : {Both, NightTea, Tin}) EXPECT_FALSE(FestivalModule::ShopIsCanBuy(goods)) << goods;

	EXPECT_TRUE(FestivalModule::IsHaveFreeShop(Cupboard));
	PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, CupOfTea, 1, true);
	// The record of this save is gone, but what was bought once for all saves is kept elsewhere.
	// The update has to bring it back, or the free cup would be offered twice.
	Record().ShopDic.Clear(); // as in another save
	FestivalModule::UpdateBuyProductNum();
	EXPECT_FALSE(FestivalModule::IsHaveFreeShop(Cupboard));
}

TEST_F(Festivals, WhatIsSoldOnceInASaveIsSoldAgainInTheNextYear) {
	constexpr int CupOfTea = 709151, NightTea = 709153, Tin = 709154, Both = 302;
	// Keeps the order of the list, so the results can be compared as they are.
	auto onSale = [] {
		std::vector<int> goods;
		std::ranges::copy_if(std::vector{CupOfTea, NightTea, Tin, Both}, std::back_inserter(goods),
		                     FestivalModule::ShopIsCanBuy);
		return goods;
	};
	auto goTo = [this](DateTime date) {
		SetCalendar(date);
		game.Pass(0.1);
	};
	goTo({2026, 9, 5});
	for (int goods : {CupOfTea, NightTea}) PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, goods, 1, true);
	// The tin is still unsold, so the pack that holds it stays on sale.
	EXPECT_EQ(onSale(), (std::vector{Tin, Both}));
	PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, Tin, 1, true);
	EXPECT_EQ(onSale(), std::vector<int>()) << "what is in both was bought";
	goTo({2027, 9, 5});
	EXPECT_EQ(onSale(), (std::vector{NightTea, Tin, Both})) << "the cup was for all saves, and for good";
}

TEST_F(Festivals, TradesOpenLayerByLayer) {
	auto trades = FestivalTrade::Of(CakeStand);
	Give(Tea, 1000);
	EXPECT_EQ(FestivalModule::GetCanExchangeMaxLayer(CakeStand), 1);
	// Tea is plentiful here, so it is the layer alone that refuses, and the next line shows that
	// nothing was taken.
	EXPECT_FALSE(trades[3].Make()) << "the second layer is still closed";
	EXPECT_EQ(Owned(Tea), 1000);
	int tea = BackpackModule::GetPropNum(PropType::Food, 12), yams = BackpackModule::GetPropNum(PropType::Food, 18);
	// Each trade costs 8 tea and brings 2 of food 12: two of them make the 16 that are missing
	// from 1000, and the 4 that are added.
	for (int i = 0; i < 2; i++) EXPECT_TRUE(trades[0].Make());
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Food, 12), tea + 4);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Food, 18), yams + 1) << "the bonus comes with the first trade only";
	EXPECT_EQ(Owned(Tea), 984);
	// The two trades were enough to open the second layer.
	EXPECT_EQ(FestivalModule::GetCanExchangeMaxLayer(CakeStand), 2);
	// The sixth is refused. Five at 12 tea are 60, from 984 down to 924.
	for (int i = 0; i < 6; i++) trades[2].Make();
	EXPECT_EQ(trades[2].Made(), 5) << "its limit";
	EXPECT_EQ(Owned(Tea), 924);
}

TEST_F(Festivals, TapsOnOneTradeBringTheSameGoods) {
	SetCalendar({2026, 9, 5});
	Give(Tea, 1000);
	Open<FestivalPanel>()->Init(FestivalActivitiesType::商店, CakeStand);
	game.Pass(1);
	// The star takes whichever trade comes first in the list. If the list were sorted anew after a
	// trade, the next tap would hit other goods.
	for (int i = 0; i < 3; i++) EXPECT_FALSE(PlayHand().Do("tap FestivalPanel/Trade/Few/Viewport/Content/*/Trade"));
	EXPECT_EQ(FestivalTrade::Of(CakeStand)[0].Made(), 3) << "the first one has opened another layer";
	EXPECT_FALSE(PlayHand().Do("gone FestivalPanel/Trade/Layers/2/Lock"));
}

TEST_F(Festivals, ALockedTradeCannotBeMade) {
	// To unlock it takes two riddles, the item 709032; the oil is the price of the trade itself.
	ChangedRows locked(CSV::holiday_exchange_def::ms_table,
	                   R"([{"id": 709260, "unlock_type": [5], "unlock_para1": [206], "unlock_para2": [709032],
		"unlock_para3": [2], "unlock_type_is_all": 1}])");
	FestivalTrade trade(*CSV::holiday_exchange_def::Get(709260));
	Give(LampOil, 20);
	Give(Riddle, 1);
	EXPECT_FALSE(trade.Make() || trade.Unlock());
	// Neither attempt may take a part of the price: 20 and 1 are still there.
	EXPECT_EQ(Owned(LampOil) + Owned(Riddle), 21);
	Give(Riddle, 1);
	// The second call finds it unlocked and agrees without taking more; two riddles were there and
	// both are used.
	EXPECT_TRUE(trade.Unlock() && trade.Unlock() && trade.Make());
	EXPECT_EQ(Owned(Riddle), 0) << "what unlocks it is taken once";
}

TEST_F(Festivals, ATradeCallsOnlyWhenAllItTakesIsThere) {
	constexpr int Page = 709032, Grease = 10003;
	OnlyRows trades(CSV::holiday_exchange_def::ms_table, R"([{"id": 709261, "shop_id": 709032, "limited_time": 1,
		"need_item_type": [206, 1], "need_item_id": [709031, 10003], "need_item_num": [12, 3],
		"target_item_type": [1], "target_item_id": [10017], "target_item_num": [2]}])");
	Give(LampOil, 12);
	// Set and not added, because a settled game may own some already. With 2 of the 3 needed the
	// page must keep quiet, though the oil is complete.
	BackpackModule::ResetPropNum(PropType::Material, Grease, 2);
	EXPECT_FALSE(FestivalModule::IsHaveExShop(Page));
	BackpackModule::ResetPropNum(PropType::Material, Grease, 3);
	EXPECT_TRUE(FestivalModule::IsHaveExShop(Page));
}

TEST_F(Festivals, TheWheelGivesNothingWithoutTickets) {
	FestivalWheel wheel(SpringActivity);
	// The chances of a wheel are parts of 10000, so a row with another sum would shift them.
	for (auto &row : CSV::holiday_draw_def::ms_table)
		EXPECT_EQ(std::accumulate(row.draw_pr().begin(), row.draw_pr().end(), 0), 10000) << row.id();
	Give(Riddle, 11);
	EXPECT_EQ(wheel.Draw(10).size(), 10u);
	EXPECT_EQ(Owned(Riddle), 1) << "paid at once, whatever the pointer does";
	// One ticket is left. Ten draws are refused as a whole and do not use it up, as the single
	// draw after them shows.
	EXPECT_TRUE(wheel.Draw(10).empty());
	EXPECT_EQ(wheel.Draw(1).size(), 1u);
	EXPECT_TRUE(wheel.Draw(1).empty());
}

TEST_F(Festivals, TasksBoxesAndBeastsGiveOnce) {
	FestivalTasks tasks(SpringActivity);
	constexpr int WinTwoFights = 709332;
	int first = 709330;
	ASSERT_TRUE(FestivalTasks::Find(first));
	// It is not done yet, so there is nothing to claim.
	EXPECT_FALSE(FestivalTasks::Claim(first));
	FestivalTasks::Find(first)->TaskState = MainTaskInfo::Done;
	EXPECT_TRUE(FestivalModule::IsHaveFinishTask());
	EXPECT_TRUE(FestivalTasks::Claim(first));
	EXPECT_FALSE(FestivalTasks::Claim(first));
	// The claimed task brought 10, which is too little for the first box. Ten more open it, and
	// the bar has to stand exactly at its place then.
	EXPECT_EQ(tasks.Collected(), 10);
	EXPECT_FALSE(tasks.OpenBox(0));
	Give(LampOil, 10);
	EXPECT_FLOAT_EQ(tasks.Fill(), tasks.PlaceOf(0)) << "the bar reaches the box just when it opens";
	EXPECT_TRUE(tasks.OpenBox(0));
	EXPECT_FALSE(tasks.OpenBox(0));

	FestivalChallenge beasts(SpringActivity);
	EXPECT_FALSE(beasts.Claim(0));
	// A victory serves two ends: the beast's reward and the task that counts fights.
	FestivalChallenge::Won();
	EXPECT_EQ(FestivalTasks::Find(WinTwoFights)->FinishNum, 1);
	EXPECT_TRUE(FestivalModule::IsHaveFightReward(SpringActivity));
	EXPECT_TRUE(beasts.Claim(0));
	EXPECT_FALSE(beasts.Claim(0));
}

TEST_F(Festivals, TasksOfALaterMonthSayWhenTheyCome) {
	// Never is an unlocking type that is not fulfilled here, so all tasks of spring stay closed.
	constexpr int Never = 31, First = 709330, Last = 709335;
	// Builds a row for each id from first to last; the first slot of the format is the comma,
	// which is left out before the first row.
	std::string rows;
	for (int id = First; id <= Last; id++)
		rows += Format(R"({0}{"id": {1}, "maintask_id": {1}, "task_unlock_type": [{2}], "task_unlock_para1": [0],
			"task_unlock_para2": [0], "task_unlock_para3": [0], "unlock_tips": {"zh": "五月再来", "en": "Come in May"}})",
		               rows.empty() ? "" : ",", id, Never);
	ChangedRows locked(CSV::holiday_task_list_def::ms_table, "[" + rows + "]");
	Open<FestivalPanel>()->Init(FestivalActivitiesType::任务, SpringActivity);
	game.Pass(0.1);
	// With no task to list, the page shows the hint from the rows instead.
	EXPECT_EQ(PlayHand().Do("is FestivalPanel/Task/None 五月再来"), std::nullopt);
}

TEST_F(Festivals, ATaskBookThatNeverEndsHasOnlyTheTasksThatThereAre) {
	ChangedRows endless(CSV::holiday_task_def::ms_table,
	                    Format(R"([{"id": {0}, "task_id_end": 2147483647}])", SpringActivity));
	// The end is the largest int, so counting id by id up to and including it would overflow.
	// Begin has to keep to the rows there are, down to the last one.
	FestivalTasks(SpringActivity).Begin();
	EXPECT_TRUE(FestivalTasks::Find(CSV::holiday_task_list_def::ms_table.end()[-1].id()));
}

TEST_F(Festivals, AnotherOneBeginsAnew) {
	// Filled by hand with things that belong to one festival, so that the change has something to
	// clear.
	Record().FightChallengeDic["0"] = 2;
	Record().OptionalDic["1"] = 1;
	Record().GetActiveBoxDic["3_2_709003"] = {0};
	FestivalModule::UpdateHolidayInfo(Spring);
	EXPECT_EQ(Record().FightChallengeDic.size(), 1u) << "it is the same one";
	FestivalModule::UpdateHolidayInfo(Autumn);
	EXPECT_TRUE(Record().FightChallengeDic.empty() && Record().OptionalDic.empty() &&
	            Record().TimePropTotalDic.empty());
	// The tasks change with the festival: autumn's first is there, and spring's first is gone.
	EXPECT_TRUE(FestivalTasks::Find(709350) && !FestivalTasks::Find(709330));
	EXPECT_EQ(Record().GetActiveBoxDic.size(), 1u) << "boxes open once in a game";
}

TEST_F(Festivals, WhatCameBeforeTheFirstLookCounts) {
	SetCalendar({2026, 9, 20});
	game.Pass(0.1);
	// Finds an item that belongs to the festival of this date.
	int item = 0;
	for (auto &row : CSV::time_limited_items_def::ms_table)
		if (row.holiday_id() == ActivitiesModule::GetHappenHolidy()) item = row.id();
	ASSERT_EQ(Record().HolidayID, 0) << "another festival, which he has not seen";
	// Received before he opened the festival. The total must include these 7 once the panel makes
	// it begin.
	Give(item, 7);
	Open<FestivalPanel>();
	EXPECT_EQ(Record().TimePropTotalDic[AsText(item)], 7);
	FestivalModule::UpdateHolidayInfo(Spring);
	EXPECT_TRUE(Record().TimePropTotalDic.empty());
}

TEST_F(Festivals, BoxesOpenAtItsEndForWhoNeverLooked) {
	SetCalendar({2026, 9, 20});
	game.Pass(0.1);
	// Enough for all boxes of autumn, yet its panel is not opened in this test.
	Give(Tea, 10000);
	SetCalendar({2027, 1, 2});
	game.Pass(0.1);
	// When the date moved on, the record of autumn was put aside, and its boxes were opened on the
	// way.
	const auto &opened = Record().PutAside.at(0)->GetActiveBoxDic;
	ASSERT_EQ(opened.size(), 1u);
	EXPECT_GT(opened.begin()->second.size(), 1u) << "all of them";
}

TEST_F(Festivals, WhatWasEarnedComesAtTheLatestWhenItIsOver) {
	constexpr int First = 709330;
	auto goTo = [this](DateTime date) {
		SetCalendar(date);
		game.Pass(0.1);
	};
	FestivalTasks::Find(First)->TaskState = MainTaskInfo::Done;
	Give(LampOil, 10);
	Record().FightChallengeDic["0"] = FestivalChallenge::Beaten;
	goTo({2026, 6, 1});
	// Ten were given, and the task and the beast add 20 when the festival closes.
	EXPECT_EQ(Owned(LampOil), 30) << "with what a task and a beast bring";
	// Goes back to the last day and forward again twice. The states have to say that things were
	// paid, or each end would pay them again.
	for (int lookBack = 0; lookBack < 2; lookBack++) {
		goTo({2026, 5, 31});
		EXPECT_EQ(FestivalTasks::Find(First)->TaskState, MainTaskInfo::HandedIn);
		// The first box was opened at the end, as enough had been collected; the second was still
		// out of reach.
		EXPECT_TRUE(FestivalTasks(SpringActivity).IsOpened(0) && !FestivalTasks(SpringActivity).IsOpened(1));
		EXPECT_EQ(Record().FightChallengeDic["0"], FestivalChallenge::Rewarded);
		goTo({2026, 6, 1});
		EXPECT_EQ(Owned(LampOil), 30) << "only once";
	}
}

TEST_F(Festivals, EachYearsHasItsOwnTradesAndALookOnAWrongDateCostsNothing) {
	// Leaves a mark in the record, by which it can be recognised after a change of date.
	auto trade = [] { Record().ShopDic["709032"] = std::make_shared<FestivalShop>(FestivalShop{.ShopID = 7}); };
	auto isFresh = [] { return !Record().ShopDic.Contains("709032"); };
	auto goTo = [this](DateTime date) {
		SetCalendar(date);
		game.Pass(0.1);
	};
	int gold = BackpackModule::GetPropNum(Items::Gold);
	trade();
	Record().FightChallengeDic["0"] = 2;
	Give(LampOil, 5);
	goTo({2026, 9, 10});
	EXPECT_TRUE(isFresh() && Record().FightChallengeDic.empty());
	// Back in the same spring, the record that was put aside returns with the mark and the beaten
	// beast.
	goTo({2026, 3, 2, 11});
	EXPECT_FALSE(isFresh());
	EXPECT_EQ(Record().FightChallengeDic["0"], 2);
	EXPECT_EQ(Owned(LampOil), 5);

	goTo({2026, 9, 3});
	EXPECT_EQ(Owned(LampOil), 5) << "the date may be wrong";
	// One look at a later date leaves the coins alone, but the day after it confirms the date. The
	// 5 coins then become 10 gold, 2 for each.
	goTo({2026, 9, 4});
	EXPECT_EQ(Owned(LampOil), 0);
	EXPECT_EQ(BackpackModule::GetPropNum(Items::Gold), gold + 10) << "old coins have turned into gold";
	// It is spring again but another year, so the old record must not return.
	goTo({2027, 3, 2});
	EXPECT_TRUE(isFresh());
}
