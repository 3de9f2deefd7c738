/*
 * Checks which sales packs are offered, in what order and for how long. The tables are cut down to
 * a few rows and the clock is moved by hand, so the outcome follows from these rows, the day and
 * the player's records. Shown refreshes the offers before it reads them, which is how a new day
 * takes effect. A purchase has two sides, the record in PurchaseDropModule and the notice to the
 * offers, and the tests use one or both of them.
 */
#include "game/shop/offers/NewRecommendModule.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/sales_package_def.h"
#include "tables/system_mall_package_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

class NewOffers : public testing::Test {
protected:
	Game game; ///< begins on Monday, 2026-03-02 at 09:00
	NewRecommendModule offers;

	// Only the clock moves; no frame is run, so the offers notice the new time when they are next
	// asked.
	static void Pass(double seconds) { TimeSystem::Me().RealTime += seconds; }
	static void PassDays(int days) { Pass(days * 86400.0); }
	/// The rows that are shown now.
	std::vector<int> Shown() {
		// The refresh has to come first: it ends packs whose time is over and fills free places.
		// Without it the list would be that of the day before.
		offers.InitNewRecommend();
		std::vector<int> ids;
		for (auto &pack : offers.GetNewRecommendPack()) ids.push_back(pack->ID);
		return ids;
	}
	using Ids = std::vector<int>;
};

// By priority the order is 12, 13, 11, 15, 14. Row 14 waits for 13 to be over, and 15, which has
// no whether_popout, is expected in none of the lists.
constexpr const char *Five = R"([
	{"id": 11, "priority": 3, "exist_time": 3, "whether_popout": 1, "unlock_type": [0], "unlock_para1": [0],
		"mall_type": [9], "mall_id": [1], "validation_rules": 1},
	{"id": 12, "priority": 1, "exist_time": 5, "whether_popout": 1, "unlock_type": [0], "unlock_para1": [0],
		"mall_type": [9], "mall_id": [2], "validation_rules": 2},
	{"id": 13, "priority": 2, "exist_time": 2, "whether_popout": 1, "unlock_type": [0], "unlock_para1": [0]},
	{"id": 14, "priority": 9, "exist_time": 9, "whether_popout": 1, "unlock_type": [2], "unlock_para1": [13]},
	{"id": 15, "priority": 5, "exist_time": 9, "unlock_type": [0], "unlock_para1": [0]}
])";

TEST_F(NewOffers, TwoAreShownAtATime) {
	OnlyRows rows(CSV::sales_package_def::ms_table, Five);
	EXPECT_EQ(Shown(), (Ids{12, 13})) << "by priority";
	// Row 13 lasts two days and starts at 09:00: 15 hours of today and 24 of tomorrow, less one
	// second.
	EXPECT_EQ(offers.GetNewRecommendPack()[1]->GetTimeRemainingString(), "38:59:59") << "until the second day ends";
	PassDays(1);
	EXPECT_EQ(Shown(), (Ids{12, 13}));
	PassDays(1);
	// The two days of 13 are over. Both 11 and 14 could follow, and 11 goes first with priority 3
	// against 9.
	EXPECT_EQ(Shown(), (Ids{12, 11}));
	// The place is free the next day, for the one that waited for 13 to be over.
	offers.UpdatePurchaseState(9, 1);
	// Buying 9:1 ends 11 at once, but its place stays empty until the day is over.
	EXPECT_EQ(Shown(), Ids{12});
	PassDays(1);
	EXPECT_EQ(Shown(), (Ids{12, 14}));
	PassDays(30);
	// By now 12 with its 5 days and 14 with its 9 have run out, and those that were shown before
	// do not return.
	EXPECT_EQ(Shown(), Ids{}) << "none comes twice";
}

TEST_F(NewOffers, UrgentOnesTakeThePlaceOfOthers) {
	OnlyRows rows(CSV::sales_package_def::ms_table, Five);
	EXPECT_EQ(Shown(), (Ids{12, 13}));
	PassDays(1);
	// Row 16 joins the five that are already in place. It takes the place of 13, while 12 with the
	// better priority only moves back by one.
	ChangedRows more(CSV::sales_package_def::ms_table, R"([{"id": 16, "exist_time": 1, "whether_popout": 1,
		"unlock_type": [0], "unlock_para1": [0], "validation_rules": 1, "mall_type": [9], "mall_id": [3]}])");
	EXPECT_EQ(Shown(), (Ids{16, 12}));
	offers.UpdatePurchaseState(9, 3);
	PassDays(1);
	// The day on which 13 had to give way is not counted. It had its first day, was put aside for
	// one and now has its second, of which 15 hours less a second are left at 09:00.
	EXPECT_EQ(Shown(), (Ids{12, 13})) << "it goes on";
	EXPECT_EQ(offers.GetNewRecommendPack()[1]->GetTimeRemainingString(), "14:59:59") << "for its second day";
}

TEST_F(NewOffers, APurchaseEndsEveryPackThatHasIt) {
	// The first needs nothing that the player lacks, which must not hide the purchase of the second.
	OnlyRows rows(CSV::sales_package_def::ms_table, R"([
		{"id": 1, "priority": 1, "exist_time": 3, "whether_popout": 1, "unlock_type": [0], "unlock_para1": [0],
			"have_mall_type": [9], "have_mall_id": [1]},
		{"id": 2, "priority": 2, "exist_time": 3, "whether_popout": 1, "unlock_type": [0], "unlock_para1": [0],
			"mall_type": [9], "mall_id": [1]}
	])");
	EXPECT_EQ(Shown(), (Ids{1, 2}));
	// The purchase is recorded before the offers hear of it. Pack 2 ends because it sells 9:1, and
	// pack 1 because it is meant for players who do not have 9:1.
	PurchaseDropModule::SetShopInfo(9, 1, 1);
	offers.UpdatePurchaseState(9, 1);
	EXPECT_EQ(offers.GetNewRecommendPack().size(), 0);
}

TEST_F(NewOffers, WhatIsSoldOutIsNotOffered) {
	OnlyRows rows(CSV::sales_package_def::ms_table, R"([
		{"id": 1, "exist_time": 3, "whether_popout": 1, "unlock_type": [0], "unlock_para1": [0],
			"mall_type": [9, 9], "mall_id": [3905, 3911]}
	])");
	// Both goods may be bought once, so one recorded purchase is enough to sell each of them out.
	ChangedRows once(CSV::system_mall_package_def::ms_table,
	                 R"([{"id": 3905, "limit_buy_times": 1}, {"id": 3911, "limit_buy_times": 1}])");
	PurchaseDropModule::SetShopInfo(9, 3905, 1);
	EXPECT_TRUE(offers.PackIsRecommend(1)) << "one of two is left";
	EXPECT_EQ(Shown(), Ids{1});
	PurchaseDropModule::SetShopInfo(9, 3911, 1);
	EXPECT_FALSE(offers.PackIsRecommend(1));
	EXPECT_EQ(Shown(), Ids{});
}

TEST_F(NewOffers, OnlyThoseAreOfferedThatSuitThePlayer) {
	auto isOffered = [&](const std::string &columns) {
		// The row is in the table only until the lambda returns, so each call judges its own
		// columns.
		OnlyRows rows(CSV::sales_package_def::ms_table, R"([{"id": 5, "whether_popout": 1, )" + columns + "}]");
		return offers.PackIsRecommend(5);
	};
	const std::string open = R"("unlock_type": [0], "unlock_para1": [0])";
	EXPECT_FALSE(isOffered(open)) << "for those who gather much";
	// The open row was refused without these records. They also serve the cases below: 3 login
	// days meet unlock type 1 with 3 but not with 4, and goods 9:2 count as bought while 9:1 do
	// not.
	PlayerData::Me->eventHappenTimes->clickResourceMapTimes = 5;
	PlayerData::Me->eventHappenTimes->logineDays = 3;
	PlayerData::GetWorldInfo()->TheWorldTimeLong = 10 * 86400;
	PurchaseDropModule::SetShopInfo(9, 2, 1);
	// On day 10 both survival bounds include the day itself. Of the dates only the start does: on
	// 2 March a pack that starts that day is offered, and one that ends that day is not.
	const struct {
		const char *columns;
		bool offered;
	} cases[] = {
	    {R"("min_survive_days": 10, "max_survive_days": 10)", true},
	    {R"("min_survive_days": 11)", false},
	    {R"("max_survive_days": 9)", false},
	    {R"("start_day": [2026, 3, 2], "end_day": [2026, 3, 3])", true},
	    {R"("end_day": [2026, 3, 2])", false},
	    {R"("start_day": [2026, 3, 3])", false},
	    {R"("have_mall_type": [9], "have_mall_id": [1])", true},
	    {R"("have_mall_type": [9], "have_mall_id": [2])", false},
	};
	for (auto &[columns, offered] : cases) EXPECT_EQ(isOffered(open + ", " + columns), offered) << columns;
	// Type 2 with 4 is not met, type 1 with 3 is. One of them is enough unless is_require_all asks
	// for both.
	EXPECT_TRUE(isOffered(R"("unlock_type": [2, 1], "unlock_para1": [4, 3])"));
	EXPECT_FALSE(isOffered(R"("unlock_type": [2, 1], "unlock_para1": [4, 3], "is_require_all": 1)"));
	EXPECT_FALSE(isOffered(R"("unlock_type": [1], "unlock_para1": [4])"));
}

} // namespace
