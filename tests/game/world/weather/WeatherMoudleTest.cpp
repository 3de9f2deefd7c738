/*
 * Checks the course of seasons, weathers, temperatures and full moons against small tables of its
 * own. The tests set the world clock by hand, call one update of WeatherMoudle and read the result
 * from the saved world. Most ranges in the rows hold a single value, so that results can be given
 * exactly; where chance remains, many rolls are made. A season has to be set before a weather is
 * rolled, since the chances stand in the season's row.
 */
#include "game/world/weather/WeatherMoudle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/season.h"
#include "tables/weather.h"
#include "tables/werewolf.h"
#include "tests/game/units/hero/HeroWorld.h"

#include <set>

namespace {

class WeatherMoudleTest : public HeroWorld {
protected:
	// The upper end of a range is not reached: 10 to 12 days gives 10 or 11, and 5 to 6 gives 5.
	// The chances in prop_happen are out of 10000.
	OnlyRows seasons{CSV::season::ms_table, R"([
		{"id": 51, "start_season": 1, "include_day_low": 10, "include_day_up": 12, "weather_happen": [55, 57],
			"prop_happen": [6000, 4000], "prop_happen_special": [0, 10000], "indoor_temp_low": 20, "indoor_temp_up": 21,
			"outdoor_temp_low": 10, "outdoor_temp_up": 11, "morning_temp_amend": 1, "noon_temp_amend": 2,
			"afternoon_temp_amend": 3, "night_temp_amend": 4},
		{"id": 52, "include_day_low": 5, "include_day_up": 6}, {"id": 53, "include_day_low": 5, "include_day_up": 6},
		{"id": 54, "include_day_low": 5, "include_day_up": 6}])"};
	OnlyRows weathers{CSV::weather::ms_table, R"([
		{"id": 55, "low_last_time": 3, "up_last_time": 4}, {"id": 56, "low_last_time": 8, "up_last_time": 9},
		{"id": 57, "low_last_time": 5, "up_last_time": 6, "temp_amend_indoor": 100, "temp_amend_outdoor": 200}])"};
	OnlyRows moons{CSV::werewolf::ms_table, R"([{"id": 1, "happen_rand": 5000, "begin_time": 20, "last_time": 6}])"};

	ExplorationSchedule &Progress() { return *PlayerData::Me->explorationSchedule; }
	// Hours beyond 23 run on into the following days.
	void At(int day, int hour) { world->TheWorldTimeLong = day * 86400 + hour * 3600; }
};

TEST_F(WeatherMoudleTest, SeasonsFollowEachOtherAndMakeYears) {
	std::set<int> lengths;
	for (int i = 0; i < 50; i++) {
		WeatherMoudle::InitSeason();
		lengths.insert(world->SeasonContinueTime);
	}
	EXPECT_EQ(lengths, (std::set{10, 11}));

	// Replaces the rolled length, so that the first change falls on a known day.
	world->SeasonContinueTime = 10;
	std::string course;
	for (int day = 0; day <= 32; day++) {
		At(day, 1);
		hero->MoveState.MapID = day == 12 || day == 13 ? 100000 : 1002; // no season ends there
		int before = world->SeasonID;
		WeatherMoudle::UpdateSeason();
		if (world->SeasonID != before) course += Format("{0}:{1} ", day, world->SeasonID);
	}
	// Each entry is a day and the season that began on it. The return to 51 on day 28 completes
	// the year.
	EXPECT_EQ(course, "10:52 16:53 22:54 28:51 ");
	EXPECT_EQ(world->PassYear, 1);
}

TEST_F(WeatherMoudleTest, WeathersComeByTheirChances) {
	WeatherMoudle::InitSeason();
	int sunny = 0;
	for (int i = 0; i < 2000; i++) {
		// Without a weather the update has to roll one at once. The chance of 6000 in 10000 makes
		// about 1200 of 2000 rolls, and the tolerance of 100 is more than four standard
		// deviations.
		world->WeatherID = 0;
		WeatherMoudle::UpdateWeather();
		sunny += world->WeatherID == 55;
	}
	EXPECT_NEAR(sunny, 1200, 100);
}

TEST_F(WeatherMoudleTest, TheNextWeatherIsKnownAndComesWhenThisOneIsOver) {
	WeatherMoudle::InitSeason();
	WeatherMoudle::UpdateWeather();
	for (int change = 0; change < 20; change++) {
		int next = world->NextWeatherID, hours = world->NextWeatherContinueTime, before = world->WeatherID;
		// A weather counts from the start of its hour. At 7250 seconds with 3 hours to last, the
		// end is 7200 + 10800 = 18000.
		int64_t end = world->TheWorldTimeLong / 3600 * 3600 + world->WeatherContinueTime * 3600;
		// This is 100 seconds into the last hour, when the weather must still hold.
		world->TheWorldTimeLong = end - 3500;
		WeatherMoudle::UpdateWeather();
		EXPECT_EQ(world->WeatherID, before);
		world->TheWorldTimeLong = end + 60 - change; // an hour is looked after sooner or later in its first minute
		WeatherMoudle::UpdateWeather();
		EXPECT_EQ(world->WeatherID, next);
		EXPECT_EQ(world->WeatherContinueTime, hours);
	}
	// The mutants have a weather of their own, for 6 hours each.
	Progress().IsDefeatedByMutants = true;
	// Makes the present weather over, so that the update moves on. The next one must be 57,
	// because prop_happen_special leaves no chance to 55.
	world->WeatherContinueTime = 0;
	WeatherMoudle::UpdateWeather();
	EXPECT_EQ(world->NextWeatherID, 57);
	EXPECT_EQ(world->WeatherContinueTime, 6);

	world->WeatherID = 0;
	// This task brings its own weather, 56, which is not among those of the season. It wins
	// although the flag for the mutants is still set.
	PlayerData::Me->mainTaskInfo->TaskID = 57;
	WeatherMoudle::UpdateWeather();
	EXPECT_EQ(world->WeatherID, 56);
	EXPECT_EQ(world->WeatherContinueTime, 8);
}

TEST_F(WeatherMoudleTest, TemperaturesFollowHourWeatherAndPlace) {
	OnlyRows places(CSV::instance_def::ms_table,
	                R"([{"id": 1002, "instance_temp_min": -50, "instance_temp_max": -50}])");
	world->SeasonID = 51;
	struct {
		int hour, weather, map;
		const char *in, *out;
	} cases[] = {
	    {5, 55, 1000, "24", "14"},  {6, 55, 1000, "21", "11"},    {12, 55, 1000, "22", "12"},
	    {18, 55, 1000, "23", "13"}, {12, 57, 1000, "122", "212"}, {12, 55, 1002, "-28", "-38"},
	    {12, 55, 100, "22", "12"},  {12, 0, 1000, "22", "12"},
	};
	for (auto [hour, weather, map, in, out] : cases) {
		At(3, hour);
		world->WeatherID = weather;
		hero->MoveState.MapID = map;
		WeatherMoudle::GetTempIn();
		WeatherMoudle::GetTempOut();
		EXPECT_EQ(world->Temperature_Home, in) << hour << " " << map;
		EXPECT_EQ(world->Temperature_Out, out) << hour << " " << map;
	}
}

TEST_F(WeatherMoudleTest, TheFullMoonComesAfterOneWeekOrTwo) {
	FullMoon &moon = *PlayerData::Me->fullMoon;
	std::set<int> gaps;
	for (int i = 0; i < 100; i++) {
		// From day 14 the next full moon is on day 21 or 28, but from day 21 it is always on day
		// 28.
		moon.NextTimeDay = 14;
		WeatherMoudle::FullMoonTime();
		gaps.insert(moon.NextTimeDay);
		moon.NextTimeDay = 21;
		WeatherMoudle::FullMoonTime();
		EXPECT_EQ(moon.NextTimeDay, 28);
	}
	EXPECT_EQ(gaps, (std::set{21, 28}));

	moon.NextTimeDay = 21;
	std::string nights;
	for (int hour = 0; hour < 30 * 24; hour++) {
		// The clock jumps from 19 to 22 o'clock, past the hour at which the moon of day 28 would
		// begin.
		if (hour == 28 * 24 + 19) hour += 3; // nobody was there to see it
		At(0, hour);
		bool before = moon.state;
		WeatherMoudle::FullMoonHappen();
		if (moon.state != before) nights += Format("{0}:{1} ", hour / 24, hour % 24);
	}
	// It begins at 20 o'clock and lasts 6 hours, so it is still up at 2 and first seen gone at 3.
	// The missed night leaves no entry.
	EXPECT_EQ(nights, "21:20 22:3 ");
	// A missed full moon must still set the day of the next one, or none would ever come again.
	EXPECT_GT(moon.NextTimeDay, 28);
}

} // namespace
