// New Year, and the island assassin's event.

#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/units/Hero.h"
#include "tables/drop_def.h"
#include "tables/holiday_draw_def.h"
#include "tables/kumquat_drop_def.h"
#include "tables/task_attribute.h"
#include "tables/upgrade_rewards_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/ui/Playing.h"

#include <set>

using SpringFestival::SpringFestivalData;
using Assassin = IslandAssassin::IslandAssassin;

namespace {

// Manure is handed out as Material and Ticket as Token; the type has to fit the id wherever one is
// given or counted.
constexpr int Manure = 10241, Ticket = 16017;

class EventsAtHome : public PlayingTest {
protected:
	EventsAtHome() { game.Begin("settled"); }
};

} // namespace

TEST_F(EventsAtHome, NewYearComesEveryYear) {
	const std::pair<DateTime, bool> days[] = {
	    {{2026, 1, 1}, true}, {{2027, 6, 20, 23}, true}, {{2027, 6, 21}, false}, {{2027, 12, 31}, false}};
	for (auto &[day, isOpen] : days) {
		SetCalendar(day);
		EXPECT_EQ(SpringFestivalData::IsOpen(), isOpen) << day.Text();
	}
}

TEST_F(EventsAtHome, EachYearsMarketHasFullShelves) {
	constexpr int RiceCakes = 709181, RedPacket = 709183;
	auto &market = *SpringFestivalData::Instance;
	// Moves to a date, lets the market renew its records for it, and tells how many of both goods
	// are left.
	auto left = [&](DateTime date) {
		SetCalendar(date);
		market.UpdateShopRecodes();
		return std::pair(market.GetInventoryNum(RiceCakes), market.GetInventoryNum(RedPacket));
	};
	// The result is not needed here. The call makes the market know this date, so the purchases
	// that follow belong to it.
	left({2026, 1, 5});
	for (int goods : {RiceCakes, RedPacket}) market.AddRecords(goods, 2);
	// Two of each are gone, from shelves of 5 and 10. By June the rice cakes are full again, while
	// the red packets wait for the new year.
	EXPECT_EQ(left({2026, 1, 5}), std::pair(3, 8));
	EXPECT_EQ(left({2026, 6, 20}), std::pair(5, 8));
	EXPECT_EQ(left({2027, 1, 1}), std::pair(5, 10));
}

TEST_F(EventsAtHome, ACoupletThatWasFullBringsCoinsAgainNextYear) {
	auto &home = *SpringFestivalData::Instance;
	// Gives the item of each word and pastes it, from first to last, and returns all coins owned
	// by then. A word brings 100, so the results are running totals: 1300, 1400, 2800.
	auto paste = [&](int first, int last) {
		for (int word = first; word <= last; word++) {
			DropModule::AddDropProp(PropType::Material, SpringFestivalData::WordItem(word).id, 1, DropPropWay::其他);
			EXPECT_TRUE(home.Paste(word)) << word;
		}
		return BackpackModule::GetPropNum(SpringFestivalData::Coin);
	};
	auto pass = [&](DateTime date) {
		SetCalendar(date);
		home.UpdateShopRecodes();
	};
	pass({2026, 2, 1});
	EXPECT_EQ(paste(1, 13), 1300);
	// Index 0 stands for the whole couplet, which needs 14 words; 13 are there.
	EXPECT_FALSE(home.IsPasted(0));
	pass({2027, 1, 1});
	EXPECT_EQ(paste(14, 14), 1400) << "one that lacks a word goes on";
	EXPECT_TRUE(home.IsPasted(0));
	// The same year goes on, so a full couplet stays on the door. Only the next New Year takes it
	// down.
	pass({2027, 6, 1});
	EXPECT_TRUE(home.IsPasted(1));
	pass({2028, 1, 1});
	EXPECT_EQ(paste(1, 14), 2800);
	EXPECT_EQ(BackpackModule::GetPropNum(SpringFestivalData::Finished), 2);
	// The 14 words of this year and the 0 for the whole. Had the old ones not been cleared,
	// pasting them again would have failed.
	EXPECT_EQ(home.CoupletActivateIDs.size(), 15u);
}

TEST_F(EventsAtHome, TheTreeDropsEachFifthLevel) {
	// Whatever the rarity, each fruit is 3 of attribute 4, so the test does not depend on which
	// one falls.
	OnlyRows fruit(CSV::kumquat_drop_def::ms_table,
	               R"([{"id": 1, "rarity": 1, "item_type": -1, "item_id": 4, "item_num": 3},
		{"id": 2, "rarity": 2, "item_type": -1, "item_id": 4, "item_num": 3},
		{"id": 3, "rarity": 3, "item_type": -1, "item_id": 4, "item_num": 3},
		{"id": 4, "rarity": 4, "item_type": -1, "item_id": 4, "item_num": 3},
		{"id": 5, "rarity": 5, "item_type": -1, "item_id": 4, "item_num": 3}])");
	auto &tree = SpringFestivalData::Instance->kumquatData;
	float attack = Hero::GetHeroAttrib(4);
	EXPECT_FALSE(tree.AddExp()) << "no manure";
	DropModule::AddDropProp(PropType::Material, Manure, 100, DropPropWay::其他);
	for (int i = 0; i < 100; i++) EXPECT_TRUE(tree.AddExp());
	// Ten portions make a level. Levels 5 and 10 drop a fruit each, and two times 3 gives the 6
	// below.
	EXPECT_EQ(tree.Lv, 10);
	EXPECT_EQ(tree.DropRecords.size(), 2u);
	EXPECT_EQ(Hero::GetHeroAttrib(4), attack + 6);
	// Pretends that 14 attribute fruits have fallen already. Further levels must then leave the
	// count where it is, though the table offers nothing else.
	tree.DropRecords.assign(14, 1);
	DropModule::AddDropProp(PropType::Material, Manure, 200, DropPropWay::其他);
	for (int i = 0; i < 200; i++) tree.AddExp();
	EXPECT_EQ(tree.GetDropAttribTimes(), 14) << "then attributes are left out";
	// Starting over also takes back what the fruits had added to the hero.
	tree.Reset();
	EXPECT_EQ(Hero::GetHeroAttrib(4), attack);
}

TEST_F(EventsAtHome, NobodyPaysForATreeThatIsClearedAway) {
	Online::LogIn(game, 500);
	// The game begins on 2 March, and 110 days from there lead to 20 June, the last day of the
	// event.
	Do("later 110d");
	ASSERT_TRUE(SpringFestivalData::IsOpen()) << "until 20 June, which is today";
	// A tree that has grown gives the reset something to clear, so that it asks for its price.
	SpringFestivalData::Instance->kumquatData.Lv = 1;
	Do("open KumquatPanel");
	Do("tap KumquatPanel/Reset");
	Do("see SmallHintPanel 200");
	// The question stays open past the end of the event. Agreeing now must close the panel and
	// leave all 500 diamonds.
	Do("later 1d");
	Do("tap SmallHintPanel/True");
	Do("gone KumquatPanel");
	EXPECT_EQ(Online::Diamonds(), 500);
}

TEST_F(EventsAtHome, LimitsHoldWhateverIsPaidWith) {
	constexpr int Supper = 709185, DailyTicket = 709190; // for gold, and free
	// Bought before the market has looked at this day. The first look renews the shelves and must
	// still count these two against the limit of 3.
	PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, Supper, 2, true);
	SpringFestivalData::Instance->UpdateShopRecodes(); // the day's first look at the market
	EXPECT_EQ(SpringFestivalData::Instance->GetInventoryNum(Supper), 1);
	Assassin::Instance->Init();
	int tickets = BackpackModule::GetPropNum(PropType::Token, Ticket);
	PurchaseDropModule::PurchaseDrop(ShopType::HolidayMall, DailyTicket, 1, true);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Token, Ticket), tickets + 1);
	EXPECT_EQ(Assassin::Instance->CurrencyMall.ItemInventory(DailyTicket), 0);
	// On a new day both shops have to be told, as each keeps its own records: one through
	// UpdataActivity, the other through UpdateShopRecodes.
	SetCalendar({2026, 3, 20});
	Assassin::Instance->UpdataActivity();
	SpringFestivalData::Instance->UpdateShopRecodes();
	EXPECT_EQ(Assassin::Instance->CurrencyMall.ItemInventory(DailyTicket), 1);
	EXPECT_EQ(SpringFestivalData::Instance->GetInventoryNum(Supper), 3);
}

TEST_F(EventsAtHome, APrizeIsNotWonBeyondItsLimit) {
	// The first prize has 9999 chances in 10000 but a limit of 3; the limit 0 of the second means
	// none. Ten draws therefore bring the first three times, and the second fills the other seven.
	ChangedRows wheel(CSV::holiday_draw_def::ms_table, R"([{"id": 2, "draw_type": [1, 1], "draw_id": [10000, 10001],
		"draw_num": [1, 1], "draw_pr": [9999, 1], "draw_color": [1, 1], "item_draw_limit": [3, 0]}])");
	Assassin::Instance->Init();
	auto &draw = Assassin::Instance->holidyDraw;
	DropModule::AddDropProp(PropType::Token, Ticket, 10, DropPropWay::商品购买);
	auto won = draw.Draw(10);
	EXPECT_EQ(won.size(), 10u);
	EXPECT_EQ(std::ranges::count(won, 0, &IslandAssassin::DrawItem::index), 3);
	// The ten tickets are spent, so a draw gives an empty list.
	EXPECT_TRUE(draw.Draw(1).empty());
}

TEST_F(EventsAtHome, AtWeekendsThePrizesSayHowManyArrive) {
	constexpr int Experience = 601;
	ChangedRows wheel(CSV::holiday_draw_def::ms_table, R"([{"id": 2, "draw_type": [500], "draw_id": [601],
		"draw_num": [20], "draw_pr": [1], "draw_color": [1], "item_draw_limit": [0]}])");
	Assassin::OpenHolidyAddition = true;
	Assassin::Instance->Init();
	DropModule::AddDropProp(PropType::Token, Ticket, 1, DropPropWay::商品购买);
	auto &book = Assassin::Instance->holidyTaskBook;
	auto won = Assassin::Instance->holidyDraw.Draw(1);
	ASSERT_EQ(won.size(), 1u);
	EXPECT_EQ(won[0].id, Experience);
	// The table says 20, and the bonus doubles it. The number shown on the prize has to be the one
	// that reaches the book.
	EXPECT_EQ(won[0].num, 40);
	EXPECT_EQ(book.BookExp, 40);
	auto bounty = Assassin::GiveBounty(Assassin::BountyOrderDropType::争霸赛, 2);
	ASSERT_GE(bounty.size(), 2u);
	EXPECT_EQ(bounty[1]->Num, 20);
	// The first level takes 44, so 60 leave 16 in the book.
	EXPECT_EQ(book.BookExp, 40 + 20 - 44) << "one level higher";

	MainTaskInfo fights;
	fights.TaskID = 709902;
	// From zero, what is in the book after the claim is just what this task paid, and can be
	// compared with the end of the promised text.
	book.BookExp = 0;
	std::string promised = fights.RewardDesc(1.5f)[0];
	fights.ReceiveReward(1.5f);
	EXPECT_TRUE(promised.ends_with("：" + AsText(book.BookExp))) << promised;
}

TEST_F(EventsAtHome, AnOpenTaskListFollowsTheBonusOfANewDay) {
	Assassin::Switch(Json::Object().Set("activityIsEnable", 1));
	Open<IslandAssassinMainPanel>();
	Do("tap IslandAssassinMainPanel/Tag/2");
	Do("tap IslandAssassinMainPanel/LevelPass/Tasks");
	// The short pass lets the open panel notice the switch; it is not opened again, which is what
	// the test is about.
	auto reward = [this] {
		game.Pass(0.1);
		return Canvas::Node()->At("IslandAssassinMainPanel/LevelPass/Book/List")->All<Text>()[1]->text;
	};
	std::string plain = reward();
	Assassin::Switch(Json::Object().Set("activityIsEnable", 1).Set("openHolidyAddition", 1));
	std::string doubled = reward();
	EXPECT_NE(doubled, plain);
	// The bonus is not mentioned this time, and a switch that is left out counts as off.
	Assassin::Switch(Json::Object().Set("activityIsEnable", 1));
	EXPECT_EQ(reward(), plain);
}

TEST_F(EventsAtHome, TasksThatArePaidForAreOthers) {
	auto &book = Assassin::Instance->holidyTaskBook;
	auto ids = [&] {
		std::set<int> all;
		for (auto &task : book.tasks) all.insert(task->TaskID);
		return all;
	};
	// Adds nothing, but makes the book begin, so that it has its tasks.
	book.AddExp(0);
	for (int purchase = 0; purchase < 100; purchase++) {
		std::set<int> before = ids();
		// Marks all present tasks. After the exchange a task that was there before must still show
		// 1, and a new one 0.
		for (auto &task : book.tasks) task->FinishNum = 1;
		book.BringOthers();
		size_t others = 0;
		// Counts the ids that were not there before. Tasks may return, so fewer than five can be
		// new.
		for (int id : ids()) others += !before.contains(id);
		for (auto &task : book.tasks)
			ASSERT_EQ(task->FinishNum, before.contains(task->TaskID))
			    << "what was done for one that comes again counts";
		ASSERT_GE(others, 3u) << purchase << ": one of five is always there, and the table is short";
		ASSERT_EQ(book.tasks.size(), 5u);
	}
}

TEST_F(EventsAtHome, ExperienceBeyondTheLastLevelGathers) {
	constexpr int Never = 1'000'000; // for the next level that there is not
	auto &book = Assassin::Instance->holidyTaskBook;
	int toTheTop = 0;
	book.AddExp(0);
	for (auto *level : book.Levels()) toTheTop += level->exp_for_next_level();
	// The sum of all levels leads exactly to the top, so the 20 must remain as experience.
	book.AddExp(toTheTop + 20);
	EXPECT_EQ(std::pair(book.BookLv, book.BookExp), std::pair(book.MaxLv(), 20));
	// No further level exists, so even a huge amount is kept and neither lost nor turned into a
	// level.
	book.AddExp(Never);
	EXPECT_EQ(std::pair(book.BookLv, book.BookExp), std::pair(book.MaxLv(), Never + 20));
}

TEST_F(EventsAtHome, TheLevelPassRisesAndPaysOnce) {
	auto &book = Assassin::Instance->holidyTaskBook;
	// Level one takes 44 and level two 48, which leaves 5.
	book.AddExp(44 + 48 + 5);
	EXPECT_EQ(book.BookLv, 2);
	EXPECT_EQ(book.BookExp, 5);
	Assassin::Instance->IsLook = true;
	// Marks the gift of the day as taken. Otherwise it could light the red hint as well, and the
	// check would say nothing about the levels.
	book.GetDayRewardDay = TimeFormat::GetNowDay();
	EXPECT_TRUE(Assassin::Instance->IsShowRedHint()) << "levels are to be claimed";
	EXPECT_EQ(book.ReceiveLvReward().size(), 2u);
	EXPECT_FALSE(Assassin::Instance->IsShowRedHint());
	// Now the gift of the day is open again, while the levels stay claimed: the two are recorded
	// apart.
	book.GetDayRewardDay = 0;
	EXPECT_TRUE(book.ReceiveLvReward().empty());
	EXPECT_FALSE(book.GetDayRewards().empty());
	EXPECT_TRUE(book.GetDayRewards().empty());
	EXPECT_EQ(book.tasks.size(), 5u) << "one of the week, the fixed one and three of the day";
	auto weekly = book.tasks[0];
	SetCalendar({2026, 3, 2, 9});
	book.ResetTaskByTime();
	// Fetched again, because the reset for this date may have put another task in the first place.
	weekly = book.tasks[0];
	weekly->TaskState = book.tasks[1]->TaskState = MainTaskInfo::Done;
	// Both are kept, since a payment that fills a level raises BookLv and may lower BookExp.
	int level = book.BookLv, experience = book.BookExp;
	SetCalendar({2026, 3, 3, 9});
	book.ResetTaskByTime();
	EXPECT_TRUE(book.BookLv > level || book.BookExp > experience) << "what was done that day is paid";
	EXPECT_EQ(weekly->TaskState, MainTaskInfo::Done) << "and what is of the week can still be claimed";
	EXPECT_EQ(book.tasks.size(), 5u);
	EXPECT_EQ(book.tasks[0], weekly);
	std::set<int> ids;
	for (auto &task : book.tasks) ids.insert(task->TaskID);
	EXPECT_EQ(ids.size(), 5u);
}

TEST_F(EventsAtHome, WhatWasDoneOnSundayPaysAsMuchOnMonday) {
	constexpr int Fights = 709902;
	auto &book = Assassin::Instance->holidyTaskBook;
	// Begins the book anew on the day of the work, puts a known task among those of the day, marks
	// it done and returns what the reset on the later date pays.
	auto paid = [&](DateTime done, DateTime claimed) {
		SetCalendar(done);
		// Without an id the book counts as not begun, so the next line starts it on the date just
		// set.
		book.ActivityID = 0;
		book.AddExp(0);
		book.tasks[1]->TaskID = Fights;
		book.tasks[1]->TaskState = MainTaskInfo::Done;
		SetCalendar(claimed);
		book.ResetTaskByTime();
		return book.BookExp;
	};
	int usual = paid({2026, 3, 3, 21}, {2026, 3, 4, 9});
	EXPECT_GT(usual, 0);
	// 8 March is a Sunday, with the weekend's bonus. The rate follows the day of the work, though
	// the payment comes on Monday.
	EXPECT_EQ(paid({2026, 3, 8, 21}, {2026, 3, 9, 9}), 2 * usual);
	EXPECT_FALSE(*Assassin::OpenHolidyAddition) << "what is done on Monday does not";
}

TEST_F(EventsAtHome, WhatTheLevelPassOwesComesWhenTheEventIsOff) {
	auto &book = Assassin::Instance->holidyTaskBook;
	// The pass after the new date lets the game notice it by itself; the book is not called
	// directly.
	auto goTo = [this](DateTime date) {
		SetCalendar(date);
		game.Pass(0.1);
	};
	goTo({2026, 3, 2, 9});
	// Exactly one level, whose reward is left unclaimed.
	book.AddExp(44);
	goTo({2026, 3, 3, 9});
	EXPECT_EQ(book.ReceiveLvs.size(), 0u) << "he can claim it himself";
	book.tasks[1]->TaskState = MainTaskInfo::Done;
	int experience = book.BookExp;
	Assassin::ActivityIsEnable = false;
	goTo({2026, 3, 4, 9});
	// With the event off he can no longer claim, so the next day hands out the level's reward and
	// pays the finished task.
	EXPECT_EQ(book.ReceiveLvs, std::vector{1});
	EXPECT_EQ(book.tasks[1]->TaskState, MainTaskInfo::HandedIn);
	EXPECT_GT(book.BookExp, experience);
	EXPECT_TRUE(book.ReceiveLvReward().empty());
}

TEST_F(EventsAtHome, BountiesFollowTheResult) {
	using Kind = Assassin::BountyOrderDropType;
	const struct {
		Kind kind;
		// The id of the drop that a result leads to; 0 means that there is no bounty.
		int result, drop;
	} cases[] = {{Kind::争霸赛, 1, 400101},     {Kind::争霸赛, 0, 400102},      {Kind::巅峰对决, 0, 0},
	             {Kind::巅峰对决, 3, 400123},   {Kind::巅峰对决, 11, 400125},   {Kind::巅峰对决, 101, 0},
	             {Kind::博物馆掠夺, 7, 400141}, {Kind::博物馆掠夺, -1, 400145}, {Kind::群岛, 1, 400161},
	             {Kind::博物馆合作, 1, 400184}, {Kind::博物馆盗窃, 10, 400202}, {Kind::博物馆盗窃, 9, 400201}};
	for (auto &c : cases) {
		EXPECT_EQ(Assassin::BountyID(c.kind, c.result), c.drop) << int(c.kind) << " " << c.result;
		// An id that is missing from the table would give nothing in the game, so each one is
		// looked up too.
		if (c.drop) EXPECT_TRUE(CSV::drop_def::Find(c.drop)) << c.drop;
	}
}

TEST_F(EventsAtHome, ABountyIsGivenAsItIsShown) {
	int tickets = BackpackModule::GetPropNum(PropType::Token, Ticket);
	// Repeated, so that a drop left to chance would hardly reach the exact total of 42 below.
	for (int i = 0; i < 40; i++) Assassin::BountyOrderDrop(Assassin::BountyOrderDropType::争霸赛, 1);
	Assassin::BountyOrderDrop(Assassin::BountyOrderDropType::博物馆合作, 7);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Token, Ticket), tickets + 42);
	// Switching the event off has to stop the drops at once, without a new day.
	Assassin::ActivityIsEnable = false;
	Assassin::BountyOrderDrop(Assassin::BountyOrderDropType::争霸赛, 1);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Token, Ticket), tickets + 42) << "the event is off";
}
