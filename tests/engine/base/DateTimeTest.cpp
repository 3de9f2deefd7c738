/*
 * Checks that DateTime::From turns seconds since 1970 into calendar text, dropping the fraction
 * (951782400.9 reads 00:00:00) and holding a huge 1e300 at the last second of 9999.
 */
#include "engine/base/DateTime.h"

#include <gtest/gtest.h>

TEST(DateTime, FollowsTheCalendar) {
	struct {
		double seconds;
		const char *text;
	} cases[] = {
	    {0, "1970-01-01 00:00:00"},           {-1, "1969-12-31 23:59:59"},         {951782399, "2000-02-28 23:59:59"},
	    {951782400.9, "2000-02-29 00:00:00"}, {1735689599, "2024-12-31 23:59:59"}, {1e300, "9999-12-31 23:59:59"},
	};
	for (auto &[seconds, text] : cases) {
		DateTime time = DateTime::From(seconds);
		EXPECT_EQ(time.Text(), text);
		EXPECT_EQ(DateTime::From(double(time.Seconds())), time);
	}
}
