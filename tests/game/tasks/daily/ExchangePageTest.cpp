/*
 * Plays the exchange tab of the daily task panel against fixed tables: three offers for every test
 * and, in `DuringAFestival`, one festival running from 2020 to 2099. A test opens the tab, taps
 * parts of the rows under `List`, whose names are the offer ids, and compares holdings, toasts,
 * red points and the book's counters.
 */
#include "game/items/DropModule.h"
#include "tables/holiday_def.h"
#include "tables/holiday_exchange_def.h"
#include "tests/game/tasks/pass/PassWorld.h"

using testing::ElementsAre;

namespace {

constexpr int Shell = 10007, Gear = 10024;
constexpr int TooFew = 191, TooOften = 2211, SoldOut = 2241; // texts
const std::string List = "Content/3/Scroll View/Viewport/Content";

class ExchangePageTest : public PassWorld {
protected:
	OnlyRows offers{CSV::holiday_exchange_def::ms_table, R"([
		{"id": 1, "is_display": 1, "limited_time": 5, "need_item_type": [1], "need_item_id": [10007], "need_item_num": [3],
			"target_item_type": [1], "target_item_id": [10024], "target_item_num": [2]},
		{"id": 2, "limited_time": -1},
		{"id": 3, "is_display": 1, "limited_time": -1, "need_item_type": [1, 1, 1], "need_item_id": [10007, 10005, 10006],
			"need_item_num": [1, 20, 30], "target_item_type": [1, 100, 101], "target_item_id": [10016, 7, 2],
			"target_item_num": [1, 2, 3]}])"};
};

class DuringAFestival : public ExchangePageTest {
protected:
	OnlyRows festival{CSV::holiday_def::ms_table, R"([{"id": 3, "start_time": [2020, 1, 1], "end_time": [2099, 1, 1],
		"name": {"zh": "贝壳节", "en": "Shell days"}, "desc": {"zh": "用贝壳换东西。", "en": "Shells buy things."},
		"continue_desc": {"zh": "到月底", "en": "Until the end of the month"}}])"};

	void SetUp() override {
		ExchangePageTest::SetUp();
		// Drops only the difference, so a test starts with 20 shells whatever the saved game holds
		// and can compare plain totals.
		DropModule::AddDropProp(1, Shell, 20 - Owned(Shell), DropPropWay::其他);
	}
	void Choose(int count) { Do(Format("type [{0}/{1}/1/ChooseNum/InputField] {2}", screen, List, count)); }
};

TEST_F(ExchangePageTest, IsEmptyWithoutAFestival) {
	OnlyRows none(CSV::holiday_def::ms_table, "[]");
	OpenTab(DayAndWeekTaskPanel::Exchange);
	EXPECT_EQ(Part(List)->Count(), 0);
	Look("exchange-empty");
}

TEST_F(DuringAFestival, ExchangesUpToTheLimit) {
	OpenTab(DayAndWeekTaskPanel::Exchange);
	Tap(List + "/1/ChooseNum/Add");
	Tap(List + "/1/ExBtn");
	// Add raises the count from 1 to 2: 20 - 2*3 = 14 shells, 2*2 = 4 gear.
	EXPECT_EQ(Format("{0} {1}", Owned(Shell), Owned(Gear)), "14 4");
	// Of the 5 exchanges 3 are left, though 14 shells would pay for 4. So 9 becomes 3: 14 - 9 = 5
	// and 4 + 6 = 10.
	Choose(9);
	Tap(List + "/1/ExBtn");
	EXPECT_EQ(Format("{0} {1}", Owned(Shell), Owned(Gear)), "5 10");
	EXPECT_EQ(TextOf(List + "/1/Null"), Word(SoldOut));
	EXPECT_THAT(Book().ExchangeHintIDList, ElementsAre(3));
}

TEST_F(DuringAFestival, RefusesWhatIsNoLongerPossible) {
	OpenTab(DayAndWeekTaskPanel::Exchange);
	Choose(4);
	// Changes the book behind the open page: 4 chosen on top of 2 exceeds 5, so the tap itself
	// must check the limit again.
	Book().ExchangeNumDic["1"] = 2;
	Tap(List + "/1/ExBtn");
	EXPECT_EQ(Toast(), Word(TooOften));
	Tap(List + "/3/ExBtn");
	EXPECT_EQ(Toast(), Word(TooFew));
	EXPECT_EQ(Format("{0} {1}", Owned(Shell), Owned(Gear)), "20 0");
}

TEST_F(DuringAFestival, RemindsOfWhatIsTickedAndAffordable) {
	UseScreen(1024, 768, 2);
	OpenTab(DayAndWeekTaskPanel::Exchange);
	Look("exchange");
	EXPECT_TRUE(Part("Content/Tag/4/RedPoint")->Shown() && Part(List + "/1/ExBtn/RedPoint")->Shown());
	EXPECT_FALSE(Part(List + "/3/ExBtn/RedPoint")->Shown());
	Tap(List + "/1/ClickBox");
	// Unticking takes offer 1 off the list. Offer 3 stays on it but cannot be paid for, so the tab
	// loses its red point too.
	EXPECT_THAT(Book().ExchangeHintIDList, ElementsAre(3));
	EXPECT_FALSE(Part("Content/Tag/4/RedPoint")->Shown() || Part(List + "/1/ExBtn/RedPoint")->Shown());
}

} // namespace
