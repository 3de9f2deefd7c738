/*
 * Checks the limits on adding to an amount and the short form of large numbers.
 */
#include "game/app/text/NumFormat.h"
#include "tables/game_para.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

TEST(NumFormat, SumsStayWithinTheirLimits) {
	OnlyRows parameters(CSV::game_para::ms_table, R"([{"id": 17, "para": 200000000}])");
	// The plain sum, 2,200,000,000, would not fit an int; it is held at 2,100,000,000.
	EXPECT_EQ(NumFormat::DataSum(2'000'000'000, 200'000'000), 2'100'000'000);
	EXPECT_EQ(NumFormat::DataSum(5, 200'000'001), 5) << "more than one grant may add";
	EXPECT_EQ(NumFormat::DataSum(5, -3), 5);
	EXPECT_EQ(NumFormat::DataSum(5, 3), 8);
	EXPECT_EQ(NumFormat::DataSum(2.05e9f, 1.5e8f), 2.1e9f);
	EXPECT_EQ(NumFormat::DataSum(1.5f, 0.25f), 1.75f);
}

TEST(NumFormat, LargeNumbersAreShownInThousands) {
	// The short form begins at 10000 and rounds to two places, 12.345 to 12.35; negative numbers
	// stay written out.
	std::pair<int, const char *> cases[] = {
	    {9999, "9999"}, {10000, "10.00k"}, {12345, "12.35k"}, {-50000, "-50000"}, {2'100'000'000, "2100000.00k"}};
	for (auto &[number, text] : cases) EXPECT_EQ(NumFormat::NumStringFormat(number), text);
}
