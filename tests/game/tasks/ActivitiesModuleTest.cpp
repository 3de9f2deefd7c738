/*
 * Checks everything that hangs on the game's calendar: which festival and game pass are on, day
 * counts, countdown texts, the exchange of leftover festival items, hints at exchanges, and the
 * player's book for each pass. The fixture swaps the festival and pass tables for a few rows with
 * known dates, and the tests move the clock with SetCalendar before asking ActivitiesModule. The
 * book lives in GameInfoData, and InitCodexMessage has to be called after a change of date to
 * bring it in line with the pass then running.
 */
#include "game/tasks/ActivitiesModule.h"

#include "game/save/GameInfoData.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/gamepass_def.h"
#include "tables/gamepass_task_def.h"
#include "tables/holiday_def.h"
#include "tables/holiday_exchange_def.h"
#include "tables/time_limited_items_def.h"
#include "tables/word_stock.h"
#include "tests/game/items/ItemWorld.h"
#include "tests/game/tasks/Calendar.h"

namespace {

class ActivitiesModuleTest : public ItemWorld {
protected:
	// Festival 2 lies inside festival 3, so on 2 to 4 March both fit and 2 must be the answer.
	OnlyRows festivals{CSV::holiday_def::ms_table, R"([
		{"id": 1, "start_time": [2020, 1, 1], "end_time": [2021, 12, 26]},
		{"id": 2, "start_time": [2026, 3, 2], "end_time": [2026, 3, 4], "continue_desc": "March"},
		{"id": 3, "start_time": [2026, 1, 1], "end_time": [2026, 12, 31]},
		{"id": 4, "start_time": [0], "end_time": [0]}])"};
	// Pass 2 starts on 4 March and goes on for 30 days: 3 April is its last day, with 0 left, and
	// on 4 April no pass is on.
	OnlyRows passes{CSV::gamepass_def::ms_table, R"([
		{"id": 1, "start_time": [2026, 3, 2], "pass_continue": 0},
		{"id": 2, "start_time": [2026, 3, 4], "pass_continue": 30}])"};
};

/// As a save brings it.
CodexMessage ReadBack(const CodexMessage &book) {
	// Going through the saved text loses whatever is not written, so a test sees what really
	// survives a save.
	CodexMessage read;
	ReadSaved(read, *Json::Parse(SavedText(book)));
	return read;
}

} // namespace

TEST_F(ActivitiesModuleTest, KnowsWhatIsOn) {
	struct {
		DateTime now;
		int festival, pass, daysLeft;
		bool isNewWeek; ///< since Saturday 2026-02-28
	} cases[] = {
	    {{2021, 12, 26}, 0, 0, 0, false}, {{2026, 2, 28, 23, 59, 59}, 3, 0, 0, false}, {{2026, 3, 1}, 3, 0, 0, true},
	    {{2026, 3, 2}, 2, 1, 0, true},    {{2026, 3, 4, 12}, 2, 2, 30, true},          {{2026, 4, 3}, 3, 2, 0, true},
	    {{2026, 4, 4}, 3, 0, 0, true},
	};
	for (auto &c : cases) {
		SetCalendar(c.now);
		EXPECT_EQ(ActivitiesModule::GetHappenHolidy(), c.festival) << c.now.Text();
		EXPECT_EQ(ActivitiesModule::GetGamePassID(), c.pass) << c.now.Text();
		if (c.pass) EXPECT_EQ(ActivitiesModule::GetGamePassResidualsDay(c.pass), c.daysLeft) << c.now.Text();
		// The day number of that Saturday, counted as in CountsDays, where 2024-01-01 is 19723.
		// The week turns at midnight to Sunday: 23:59:59 on Saturday is still the old one.
		int saturday = 20512;
		EXPECT_EQ(ActivitiesModule::IsNewWeek(saturday), c.isNewWeek) << c.now.Text();
	}
}

TEST_F(ActivitiesModuleTest, CountsDays) {
	// Looks the row up when called, so it reads the rows set just below and not the fixture's.
	auto day = [](int id) { return ActivitiesModule::GetNowYearMonthDay(CSV::holiday_def::Get(id)->start_time()); };
	OnlyRows dates(CSV::holiday_def::ms_table, R"([{"id": 1, "start_time": [2024, 1, 1]},
		{"id": 2, "start_time": [2025, 1, 1]}, {"id": 3, "start_time": [2025, 3, 1]}, {"id": 4, "start_time": [2026]}])");
	// 2024 has 366 days, hence 19723 + 366 = 20089, and 31 + 28 more make 20148. A date without
	// month and day gives 0.
	EXPECT_EQ((std::vector{day(1), day(2), day(3), day(4)}), (std::vector{19723, 20089, 20148, 0}));

	SetCalendar({2024, 2, 28, 23});
	EXPECT_EQ(ActivitiesModule::GetNowMonthDayRemaining(), 1) << "a leap year";
	// 29 February lies between, so 1 March is 2 days ahead. The late hour does not shorten the
	// count.
	EXPECT_EQ(ActivitiesModule::DValueNowDay(20240301), 2);
	EXPECT_EQ(ActivitiesModule::DValueNowDay(20231231), -59);
}

TEST_F(ActivitiesModuleTest, TellsHowLongAFestivalGoesOn) {
	ChangedRows words(CSV::word_stock::ms_table, R"([{"id": 686, "desc": " days "}])");
	SetCalendar({2026, 3, 2, 21, 29, 50});
	EXPECT_EQ(ActivitiesModule::GetHolidayRemainingTimestring(2, 1), "March");
	// The last day counts in full, so the end is midnight after 4 March: 2:30:10 remain of 2
	// March, then two whole days. Word 686 supplies the text between days and time.
	EXPECT_EQ(ActivitiesModule::GetHolidayRemainingTimestring(2, 3), "2 days 02:30:10");
	EXPECT_EQ(ActivitiesModule::GetHolidayRemainingTimestring(2, 4), "");
}

TEST_F(ActivitiesModuleTest, ExchangesWhatIsLeftOfPastFestivals) {
	OnlyRows leftovers(CSV::time_limited_items_def::ms_table, R"([
		{"id": 1, "holiday_id": 2, "exchange_rate": 3, "target_item_type": 1, "target_item_id": 10},
		{"id": 2, "holiday_id": 3, "exchange_rate": 5, "target_item_type": 1, "target_item_id": 10}])");
	SetCalendar({2026, 3, 3});
	// Item 2 belongs to festival 3, which gives way to festival 2 on this date, so both lots are
	// exchanged: 8 pieces at a rate of 5 make 40. Item 3 has no row in the table.
	for (int id : {1, 2, 2, 3}) Put(PropType::FestivalItem, id, 4);
	ActivitiesModule::RecyclingHolidayProp();
	EXPECT_EQ(Text(), "206:1x4 206:3x4 1:10x40") << "that of the present festival and an unknown one stay";
}

TEST_F(ActivitiesModuleTest, HintsAtMarkedExchanges) {
	OnlyRows offers(CSV::holiday_exchange_def::ms_table, R"([
		{"id": 1, "limited_time": 2, "need_item_type": [1, 1], "need_item_id": [10, 11], "need_item_num": [2, 1]},
		{"id": 2, "limited_time": -1, "need_item_type": [1], "need_item_id": [10], "need_item_num": [3]}])");
	CodexMessage &book = *GameInfoData::Me->codexMessage;
	Put(1, 10, 2);
	Put(1, 11, 1);
	EXPECT_FALSE(ActivitiesModule::IsShowExchangeRedPoint()) << "nothing is marked";
	// No offer 7 exists, and it must be passed over. Offer 2 needs three of item 10 and there are
	// two, so the hint comes from offer 1.
	book.ExchangeHintIDList = {7, 2, 1};
	EXPECT_TRUE(ActivitiesModule::IsShowExchangeRedPoint());
	book.ExchangeNumDic["1"] = 2;
	EXPECT_FALSE(ActivitiesModule::IsShowExchangeRedPoint()) << "1 was made as often as it can be";
	book.ExchangeNumDic["2"] = 9;
	// The third piece of item 10 makes offer 2 affordable, and its limit of -1 lets it pass
	// despite 9 exchanges.
	Put(1, 10, 1);
	EXPECT_TRUE(ActivitiesModule::IsShowExchangeRedPoint()) << "2 has no limit";
}

TEST_F(ActivitiesModuleTest, ANewGamePassBeginsANewBook) {
	// A reference to the book in the game's data, so it shows what InitCodexMessage does, and the
	// later assignment from ReadBack replaces the contents in place.
	CodexMessage &book = *GameInfoData::Me->codexMessage;
	SetCalendar({2026, 3, 2});
	ActivitiesModule::InitCodexMessage();
	book.Lv = 4;
	book.BuyLv = 2;
	book.IsBuyAdvance = true;
	book.GetFreeRewardIDList = {1, 2};
	ActivitiesModule::InitCodexMessage();
	EXPECT_EQ(book.Lv, 4) << "the same pass";
	SetCalendar({2026, 3, 4});
	ActivitiesModule::InitCodexMessage();
	// The new pass starts at level 1 with no rewards taken, while BuyLv and IsBuyAdvance keep
	// their values.
	EXPECT_EQ(Format("{0} {1} {2} {3}", book.GamePassID, book.Lv, book.BuyLv, book.IsBuyAdvance), "2 1 2 True");
	EXPECT_TRUE(book.GetFreeRewardIDList.empty());

	// The first pass's progress must survive saving, or going back to its date below could not
	// restore level 4 and the two rewards.
	book = ReadBack(book);
	SetCalendar({2026, 3, 2});
	ActivitiesModule::InitCodexMessage();
	EXPECT_EQ(book.Lv, 4) << "the date was wrong: the first one goes on";
	EXPECT_EQ(book.GetFreeRewardIDList.size(), 2u);
	SetCalendar({2026, 3, 4});
	ActivitiesModule::InitCodexMessage();
	// Pass 2 returns to its own level and does not take over the 4 of the first.
	EXPECT_EQ(book.Lv, 1);
}
