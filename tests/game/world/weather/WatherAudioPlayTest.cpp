/*
 * Checks when a sound of the world is heard, depending on the time of day, the weather, the sound
 * setting and the hero's sleep. Begin sets the world and starts one voice; HeardAt then jumps to a
 * time, runs a single frame and tells whether the sound plays. Times are seconds of the world
 * clock, and those from 24 hours on belong to the next day.
 */
#include "game/world/weather/WatherAudioPlay.h"

#include "engine/scene/Scene.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/voice_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

constexpr int Hour = 3600, Sunshine = 55, Rain = 56;

struct WatherAudioPlayTest : testing::Test {
	Game game;
	// The owl calls from 22:00 to 6:00, so its part of the day spans midnight. The bell rings at
	// 10:00 and 12:00, twice each. A pause between 600 and 601 seconds is as good as fixed, so the
	// tests can look just before and just after it, and -1 stands for no limit.
	OnlyRows voices{CSV::voice_def::ms_table, R"([
		{"id": 1, "name": "Owl", "type": 1, "type_para1": [79200, 21600], "type_para2": [600, 601], "weather_para": [10000]},
		{"id": 2, "name": "Bell", "type": 2, "type_para1": [36000, 43200], "type_para3": [2, 2], "weather_para": [10000]},
		{"id": 3, "name": "Waves", "type": 1, "type_para1": [-1], "type_para2": [-1], "weather_para": [10000]},
		{"id": 4, "name": "Gulls", "type": 1, "type_para1": [-1], "type_para2": [-1], "weather_para": [1, 10000]},
		{"id": 5, "name": "Thunder", "type": 1, "type_para1": [-1], "type_para2": [600, 601], "weather_para": [0, 10000]}])"};
	Ref<Sound> sound;

	/// Begins a sound at that time of the world day.
	void Begin(int voice, int time, int weather = Sunshine) {
		// Weather and time are set before Init, so the voice starts from them. A second Begin
		// leaves the earlier node in place and points sound at the new one.
		PlayerData::GetWorldInfo()->WeatherID = weather;
		PlayerData::GetWorldInfo()->TheWorldTimeLong = time;
		NodeRef node = Scene::Root()->AddChild("Voice");
		sound = node->Add<Sound>();
		node->Add<WatherAudioPlay>()->Init(voice);
	}
	bool HeardAt(int time) {
		PlayerData::GetWorldInfo()->TheWorldTimeLong = time;
		Engine::Step(1 / 60.0f);
		return sound->Playing();
	}
};

TEST_F(WatherAudioPlayTest, PlaysWithinItsPartOfTheDay) {
	Begin(1, 12 * Hour);
	EXPECT_FALSE(HeardAt(12 * Hour + 650));
	// At 22:00 its part of the day begins, but the pause has to go by first; 650 seconds later it
	// is over.
	EXPECT_FALSE(HeardAt(22 * Hour));
	EXPECT_TRUE(HeardAt(22 * Hour + 650));

	// From 23:55 a pause of 600 seconds ends about 300 seconds after midnight, between the two
	// looks.
	Begin(1, 24 * Hour - 300); // the pause reaches over midnight
	EXPECT_FALSE(HeardAt(24 * Hour + 250));
	EXPECT_TRUE(HeardAt(24 * Hour + 350));

	// The pause ends about 3 seconds before midnight. The next frame comes a second after
	// midnight, and the call must not be lost.
	Begin(1, 24 * Hour - 603); // its time is the last seconds before midnight, which a frame can skip
	EXPECT_FALSE(HeardAt(24 * Hour - 4));
	EXPECT_TRUE(HeardAt(24 * Hour + 1));
}

TEST_F(WatherAudioPlayTest, PlaysAtFixedTimesSeveralTimesInARow) {
	Begin(2, 9 * Hour);
	EXPECT_FALSE(HeardAt(9 * Hour + 10));
	EXPECT_TRUE(HeardAt(10 * Hour + 10));
	// Once the clip is over the second ring begins, and after that one there is silence until
	// 12:00.
	Game::Pass(sound->clip->seconds + 0.1);
	EXPECT_TRUE(sound->Playing());
	Game::Pass(sound->clip->seconds + 0.1);
	EXPECT_FALSE(sound->Playing());
	EXPECT_TRUE(HeardAt(12 * Hour + 10));
}

TEST_F(WatherAudioPlayTest, IsSilentOnceItsWeatherIsOver) {
	Begin(5, 0, Rain);
	// The weather changes during the pause, so it has to be checked again when the pause ends. The
	// second half is the same with the rain going on.
	PlayerData::GetWorldInfo()->WeatherID = Sunshine;
	EXPECT_FALSE(HeardAt(610));
	Begin(5, 0, Rain);
	EXPECT_TRUE(HeardAt(610));
}

TEST_F(WatherAudioPlayTest, FollowsTheWeatherTheSettingsAndSleep) {
	Begin(4, 0);
	EXPECT_FALSE(HeardAt(10)); // not in sunshine
	Begin(3, 0);
	EXPECT_TRUE(HeardAt(10));
	EXPECT_TRUE(sound->loop);
	FileSaveData::Me->GSystem.IsOpenSound = false;
	EXPECT_FALSE(HeardAt(20));
	// An endless sound comes back when the setting is switched on again, without a new Init.
	FileSaveData::Me->GSystem.IsOpenSound = true;
	EXPECT_TRUE(HeardAt(30));

	Begin(2, 9 * Hour);
	PlayerData::GetHero()->heroState.IsSleep = true;
	EXPECT_FALSE(HeardAt(10 * Hour + 10));
	Begin(3, 0); // one that has no pause to wait for
	PlayerData::GetHero()->heroState.IsSleep = true;
	EXPECT_FALSE(HeardAt(10));
}

} // namespace
