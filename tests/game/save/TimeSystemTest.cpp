/*
 * Checks the date the game shows while the device changes its zone or its clock. The table-driven
 * part begins each start with fresh globals, sets clock and zone, compares the shown text, then
 * plays an hour and saves. All starts of a journey share one temporary folder, so what an earlier
 * start saved can hold back or shift the date of the next. The other tests run a whole Game, to
 * compare the date with the service's and to move the clock during play.
 */
#include "game/save/TimeSystem.h"
#include "engine/scene/Clock.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/SlotSave.h"
#include "game/units/HeroInfo.h"
#include "service/core/State.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

namespace {

// Zones are hours east of UTC and have to be multiplied by Hour, in seconds, before they go to
// Follow.
constexpr double Hour = 3600, China = 8, Japan = 9, France = 1, FranceInSummer = 2, NewYork = -5;

/// A device with a game on it that is carried about. Each start is played for an hour and then saved.
class Journey : public testing::TestWithParam<int> {
protected:
	Journey() {
		ResetGlobals();
		Paths::SetData(data.path);
	}
	~Journey() override {
		Paths::SetData(before);
		ResetGlobals();
	}

	static void Start(DateTime utc, std::optional<double> zone) {
		// Globals are lost as in a new process, so only the files in the data folder link one
		// start to the next.
		ResetGlobals();
		Clock::SetDate(double(utc.Seconds()));
		// Without a zone Follow is not called, and the journeys then expect UTC+8: 1:00 UTC reads
		// 09:00.
		if (zone) TimeSystem::Follow(*zone * Hour);
	}
	static void PlayAndSave(int slot) {
		Clock::Advance(Hour);
		PlayerData::GetHero()->ID = 1;
		SlotSave::Begin(slot);
		SlotSave::End();
		ASSERT_TRUE(FileSaveData::Me->isSaveEnd);
	}

	TempFolder data;
	// Members are initialised before the constructor's body, so this still holds the folder that
	// was set before SetData.
	std::string before = Paths::Data();
};

constexpr std::nullopt_t AnOlderVersion = std::nullopt;

// In FliesWest the first start is saved at 15:00 UTC, which is 00:00 on the 3rd in Japan. At 20:00
// UTC France would read 21:00 on the 2nd, so the date stays with Japan's nine hours and reads
// 05:00. The last start keeps French time, as 05:00 on the 4th is past every save.
const struct {
	const char *name;
	struct {
		DateTime utc;
		std::optional<double> zone;
		const char *date;
		int slot = 0;
	} starts[4];
} Journeys[] = {
    {"NeverLeavesFrance",
     {{{2026, 3, 2, 22, 30}, France, "2026-03-02 23:30:00"}, {{2026, 3, 2, 23, 30}, France, "2026-03-03 00:30:00"}}},
    {"FliesEast", {{{2026, 3, 2, 9}, France, "2026-03-02 10:00:00"}, {{2026, 3, 2, 23}, Japan, "2026-03-03 08:00:00"}}},
    {"FliesWest",
     {{{2026, 3, 2, 14}, Japan, "2026-03-02 23:00:00"},
      {{2026, 3, 2, 20}, France, "2026-03-03 05:00:00"}, // at 21:00, but the 3rd has begun
      {{2026, 3, 3, 4}, France, "2026-03-03 13:00:00"},  // at 5:00, an hour before the last save
      {{2026, 3, 4, 4}, France, "2026-03-04 05:00:00"}}},
    {"SummerBegins",
     {{{2026, 3, 28, 23}, France, "2026-03-29 00:00:00"}, {{2026, 3, 29, 1}, FranceInSummer, "2026-03-29 03:00:00"}}},
    {"SummerEnds",
     {{{2026, 10, 24, 23, 55}, FranceInSummer, "2026-10-25 01:55:00"},
      {{2026, 10, 25, 1, 5}, France, "2026-10-25 03:05:00"}, // at 2:05 for the second time
      {{2026, 10, 25, 8}, France, "2026-10-25 09:00:00"}}},
    {"OlderData",
     {{{2026, 3, 2, 1}, AnOlderVersion, "2026-03-02 09:00:00"},
      {{2026, 3, 2, 14}, NewYork, "2026-03-02 22:00:00"}, // at 9:00, as at the first save
      {{2026, 3, 3, 5}, NewYork, "2026-03-03 00:00:00"}}},
    {"OlderDataInChina",
     {{{2026, 3, 2, 1}, AnOlderVersion, "2026-03-02 09:00:00"}, {{2026, 3, 2, 2}, China, "2026-03-02 10:00:00"}}},
    {"SetsTheClockBack",
     {{{2026, 3, 9, 9}, France, "2026-03-09 10:00:00"},
      {{2026, 3, 2, 9}, France, "2026-03-02 10:00:00"},
      {{2026, 3, 2, 21}, NewYork, "2026-03-02 16:00:00"}}},
    {"HadAWrongClockInAnotherSlot",
     {{{2031, 1, 1}, France, "2031-01-01 01:00:00", 3},
      {{2026, 3, 2, 9}, France, "2026-03-02 10:00:00"},
      {{2026, 3, 2, 13}, NewYork, "2026-03-02 14:00:00"},
      {{2026, 3, 3, 13}, NewYork, "2026-03-03 08:00:00"}}},
};

TEST_P(Journey, TheDateFallsOnlyWhenThePlayersClockDid) {
	int64_t lastUTC = 0, lastSave = 0;
	for (auto &[utc, zone, date, slot] : Journeys[GetParam()].starts) {
		// Journeys with fewer than four starts leave the rest zeroed, and the null date ends the
		// loop.
		if (!date) break;
		Start(utc, zone);
		EXPECT_EQ(TimeFormat::GetDateTime().Text(), date);
		// A start whose UTC is not past the previous one is exempt, as in SetsTheClockBack.
		if (utc.Seconds() > lastUTC) EXPECT_GE(TimeFormat::GetDateTime().Seconds(), lastSave);
		PlayAndSave(slot);
		lastUTC = utc.Seconds();
		// Read after the hour of play, so it is the date at the save, not at the start.
		lastSave = TimeFormat::GetDateTime().Seconds();
	}
}
INSTANTIATE_TEST_SUITE_P(Each, Journey, testing::Range(0, int(std::size(Journeys))),
                         [](auto &info) { return Journeys[info.param].name; });

TEST(TheDate, IsTheServicesToo) {
	Game game; // at 9:00 on the clock of UTC+8
	TimeSystem::Follow(NewYork * Hour);
	game.GoOnline();
	game.Pass(0.1);
	// 9:00 in UTC+8 is 1:00 UTC, and five hours less is 20:00 on the day before.
	EXPECT_EQ(TimeFormat::GetDateTime().Text(), "2026-03-01 20:00:00");
	Service::Change([](Service::State &state) { EXPECT_EQ(state.Today(), TimeFormat::GetNowDay()); });
}

TEST(TheDate, IsAForeignServicesAlone) {
	Game game;
	BuildSettings::Set("GameServiceAddress", "http://127.0.0.1:1");
	TimeSystem::Follow(NewYork * Hour);
	// With this service address the followed zone has no effect: the text stays at 9:00, the time
	// in UTC+8.
	EXPECT_EQ(TimeFormat::GetDateTime().Text(), "2026-03-02 09:00:00");
}

} // namespace

TEST(TheDate, GoesOnWhileTheDeviceSleepsAndWhenItsClockIsSet) {
	for (bool isOnline : {false, true}) {
		Game game;
		TimeSystem::Follow(China * Hour);
		if (isOnline) game.GoOnline();
		game.Pass(0.1);
		// The changes add up, as each starts from the date the last one left.
		for (double change : {9 * Hour, -3 * Hour, 365 * 24 * Hour}) {
			Clock::SetDate(Clock::Date() + change);
			game.Pass(0.1);
			EXPECT_NEAR(TimeFormat::GetNowSecondsTime(), Clock::Date() + China * Hour, 1) << change;
		}
	}
}
