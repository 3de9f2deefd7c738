/*
 * Checks the writing of times and durations, the calendar on the clock of UTC+8, and where the
 * current time comes from. The unit words are pinned in word_stock as short English ones, so
 * expected texts show which word was taken. Now sets the server time, after which Engine::Step
 * moves the clock on. The last test stands outside the fixture and runs whole games against a
 * local web server.
 */
#include "game/app/text/TimeFormat.h"
#include "engine/Engine.h"
#include "engine/net/Traffic.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Hold.h"
#include "game/app/BuildSettings.h"
#include "game/save/TimeSystem.h"
#include "tables/word_stock.h"
#include "tests/Game.h"
#include "tests/HttpServer.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

struct TimeFormatTest : testing::Test {
	OnlyRows words{CSV::word_stock::ms_table, R"([{"id": 683, "desc": "y"}, {"id": 684, "desc": "m"},
		{"id": 685, "desc": "date"}, {"id": 686, "desc": "d"}, {"id": 687, "desc": "h"}, {"id": 688, "desc": "min "},
		{"id": 2550, "desc": "s"}])"};
	void TearDown() override { Engine::End(); }
	/// Sets the calendar, counted on the clock of UTC+8.
	static void Now(DateTime time) { TimeSystem::Me().SetServerTime((double(time.Seconds()) - 8 * 3600) * 1000); }
};

TEST_F(TimeFormatTest, ClockReadings) {
	// 90061 seconds are one day, one hour, one minute and one second. A unit missing from the
	// format is dropped here, so "时分" shows 01:01 and not 25:01. A year counts 360 days and a
	// month 30.
	struct {
		int64_t time;
		const char *format, *separator, *text;
	} cases[] = {
	    {90061, "时分", ":", "01:01"},
	    {90061, "时分秒", "", "01h01min 01s"},
	    {31'104'000 * 3 + 2'592'000 + 86400, "年月日", "", "3y01m01date"},
	    {86400, "日时", ":", "01:00"},
	};
	for (auto &[time, format, separator, text] : cases)
		EXPECT_EQ(TimeFormat::GetTimeFormat_1(time, format, separator), text);
}

TEST_F(TimeFormatTest, DurationsCarryIntoTheLargestUnit) {
	// A unit missing from the format is carried into the next smaller one: without days, 90061
	// seconds begin with 25 hours. "天" is not taken as a day, unlike "日". 400 days are 360 + 30 +
	// 10, hence 1/01/10, and negative time counts as 0.
	struct {
		int64_t time;
		const char *format, *separator, *text;
	} cases[] = {
	    {3725, "时分秒", ":", "01:02:05"},
	    {90061, "时分秒", ":", "25:01:01"},
	    {90061, "日时分秒", ":", "01d01:01:01"},
	    {90061, "天时分", "", "25h01min"},
	    {-5, "时分秒", "", "00h00min 00s"},
	    {86400 * 400, "年月日", "/", "1/01/10"},
	    {86400, "日", ":", "01d"},
	    {5, "", ":", ""},
	};
	for (auto &[time, format, separator, text] : cases)
		EXPECT_EQ(TimeFormat::GetTimeFormat_2(time, format, separator), text) << format;
}

TEST_F(TimeFormatTest, ShortDurationsShowTheirLargestUnits) {
	using namespace TimeUnit;
	// units limits how many parts are written, so 90061 with 2 stops at 1d1h. Parts that are zero
	// are left out even with showNone, as the month in 1y2h; showNone matters when nothing else
	// would be left. Zero seconds are shown as 1s.
	struct {
		int64_t time;
		int format;
		const char *separator;
		int units;
		bool showNone;
		const char *text;
	} cases[] = {
	    {90061, Day | Hour | Minute, "", 2, false, "1d1h"},
	    {59, Minute | Second, "", 2, false, "59s"},
	    {0, Second, "", 1, false, "1s"},
	    {59, Hour | Minute, "", 2, true, "0h0min"},
	    {59, Hour | Minute, "", 2, false, ""},
	    {31'104'000 + 7200, Year | Month | Hour, "", 5, true, "1y2h"},
	    {3725, Hour | Minute | Second, ":", 3, false, "1:2:5"},
	    {3725, Hour | Minute | Second, ":", 2, false, "1:2"},
	    {-1, Day, "", 1, true, "0d"},
	};
	for (auto &[time, format, separator, units, showNone, text] : cases)
		EXPECT_EQ(TimeFormat::GetTimeFormat_3(time, format, separator, units, showNone), text);
}

TEST_F(TimeFormatTest, TheDayEndsAtMidnight) {
	EXPECT_EQ(TimeFormat::RestOfDay(0, ":"), "24:00:00");
	// The fraction is dropped before subtracting: 86400 - 86399 leaves one second.
	EXPECT_EQ(TimeFormat::RestOfDay(86399.9, ":"), "00:00:01");
	// Whole days fall away, and from 10:59:30 it is 13:00:30 to midnight.
	EXPECT_EQ(TimeFormat::RestOfDay(86400 * 20000.0 + 10 * 3600 + 59 * 60 + 30, ":"), "13:00:30");
}

TEST_F(TimeFormatTest, TheCalendarCountsOnTheClockOfUtcPlus8) {
	// Days count from 0 and months from 1, both beginning in January 1970, so December 2024 is 55
	// * 12 = 660. Weekday 0 is Sunday. Day 4, a Monday, and the days before it share week 2; from
	// then on each Monday begins a new week: day 20087 is (20087 - 4) / 7 = 2869 weeks later, week
	// 2871.
	struct {
		DateTime time;
		int day, hour, weekday, week, month;
	} cases[] = {
	    {{1970, 1, 1, 0, 0, 1}, 0, 0, 4, 2, 1},
	    {{1970, 1, 4, 23, 59, 59}, 3, 23, 0, 2, 1},
	    {{1970, 1, 5, 0, 0, 0}, 4, 0, 1, 2, 1},
	    {{1970, 1, 12, 0, 0, 0}, 11, 0, 1, 3, 1},
	    {{2024, 12, 29, 23, 59, 59}, 20086, 23, 0, 2870, 660},
	    {{2024, 12, 30, 0, 0, 0}, 20087, 0, 1, 2871, 660},
	    {{2025, 1, 1, 0, 0, 0}, 20089, 0, 3, 2871, 661},
	};
	for (auto &[time, day, hour, weekday, week, month] : cases) {
		Now(time);
		EXPECT_EQ(TimeFormat::GetDateTime(), time);
		EXPECT_EQ(TimeFormat::GetNowDay(), day) << time.Text();
		EXPECT_EQ(TimeFormat::GetNowHour(), hour) << time.Text();
		EXPECT_EQ(TimeFormat::GetNowMinutes(), time.minute) << time.Text();
		EXPECT_EQ(TimeFormat::GetNowWeeks(), weekday) << time.Text();
		EXPECT_EQ(TimeFormat::GetNowTimeStampWeeks(), week) << time.Text();
		EXPECT_EQ(TimeFormat::GetNowTimeStampMonth(), month) << time.Text();
	}
}

TEST_F(TimeFormatTest, TheDevicesClockServesUntilAServerAnswers) {
	Clock::SetDate(1735660800); // 2024-12-31 16:00 in UTC
	EXPECT_EQ(TimeFormat::GetDateTime().Text(), "2025-01-01 00:00:00");
	EXPECT_FALSE(TimeSystem::Me().IsConfirmed);
	Clock::Hold pause;
	pause.Begin();
	Engine::Step(90);
	EXPECT_EQ(TimeFormat::GetDateTime().Text(), "2025-01-01 00:01:30") << "real time goes on in a paused game";
	// Server time 0 is 08:00 on the clock of UTC+8, or 28800 seconds. The pause still holds, so
	// the two steps reach GetNowSecondsTime but not GetLocalTimeStamp.
	TimeSystem::Me().SetServerTime(0);
	Engine::Step(2);
	EXPECT_EQ(TimeFormat::GetNowSecondsTime(), 28802);
	EXPECT_EQ(TimeFormat::GetLocalTimeStamp(), 28800) << "moves on with the world clock only";
	EXPECT_TRUE(TimeSystem::Me().IsConfirmed);
}

TEST_F(TimeFormatTest, AWaitSurvivesAClockThatIsSetBack) {
	Now({2026, 3, 2, 10});
	double now = TimeFormat::GetNowSecondsTime(), real = now;
	int64_t whole = int64_t(now);
	std::string text = AsText(now), none;
	// The start is kept in three forms, and Since may change each of them. After the clock is set
	// back the start lies ahead of now; it is moved to now, so the wait reads 0 and then grows to
	// 30 instead of standing still for a month.
	auto expect = [&](double seconds) {
		EXPECT_EQ(TimeFormat::Since(real), seconds);
		EXPECT_EQ(TimeFormat::Since(whole), seconds);
		EXPECT_EQ(TimeFormat::Since(text), seconds);
	};
	Engine::Step(90);
	expect(90);
	Now({2026, 2, 2, 10});
	expect(0);
	Engine::Step(30);
	expect(30);
	EXPECT_EQ(TimeFormat::Since(none), TimeFormat::GetNowSecondsTime()) << "never begun";
}

TEST_F(TimeFormatTest, WebServersTellTheTimeInTheirHeaders) {
	DateTime time;
	EXPECT_TRUE(TimeFormat::GMTStrParse("Tue, 31 Dec 2024 16:00:05 GMT", time));
	EXPECT_EQ(time.Text(), "2024-12-31 16:00:05");
	// The whole header has to fit; even text after GMT makes the parsing fail.
	for (const char *wrong : {"", "Tue, 31 Dec 2024", "2024-12-31 16:00:05", "Tue, 31 Dec 2024 16:00:05 GMT+1"})
		EXPECT_FALSE(TimeFormat::GMTStrParse(wrong, time)) << wrong;
}

TEST(NetworkTime, IsTheGamesOwnUntilAWebServerHasAnswered) {
	HttpServer server([](const HttpServer::Request &) {
		return HttpServer::Answer("", "200 OK", "Date: Tue, 31 Dec 2024 16:00:05 GMT\r\n");
	});
	// The addresses stand for no server, one that does not answer and one that does. Each round
	// has its own Game, so the time is unconfirmed again at its start.
	for (std::string address : {std::string(), std::string("http://127.0.0.1:1/"), server.Url()}) {
		Game game;
		Traffic::KeepInStep(true);
		BuildSettings::Set("NetworkTimeAddress", address);
		// The first question is answered with the game's own time; the server's answer counts only
		// after the game has run on. 16:00:05 GMT is then 00:00:05 of the next day in Beijing.
		EXPECT_EQ(TimeFormat::GetBeijingTime().Text(), "2026-03-02 09:00:00") << address;
		game.Pass(0.1);
		bool answers = address == server.Url();
		EXPECT_EQ(TimeSystem::Me().IsConfirmed, answers) << address;
		EXPECT_EQ(TimeFormat::GetBeijingTime().Text(), answers ? "2025-01-01 00:00:05" : "2026-03-02 09:00:00");
	}
}

} // namespace
