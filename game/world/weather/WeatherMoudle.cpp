/*
 * Keeps the calendar of the world in its saved record: each season, weather and full moon has a
 * start, a length and a rule for what follows. The update methods compare the time since the start
 * with the length and return early while it lasts. Seasons are counted in days, weathers and moons
 * in hours, and starts are full hours kept as text. Season and weather feed the temperatures,
 * which are drawn separately for home and outdoors.
 */
#include "game/world/weather/WeatherMoudle.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/IslandTime.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/GameHintPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "tables/instance_def.h"
#include "tables/season.h"
#include "tables/survive_instance_def.h"
#include "tables/weather.h"
#include "tables/werewolf.h"

#include <algorithm>

static constexpr int Spring = 51, Winter = 54;
static constexpr int Rain = 56;

static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }
/// World seconds since a moment that a record keeps as text.
static int64_t Since(const std::string &moment) { return World().TheWorldTimeLong - ReadInt64(moment).value_or(0); }
static int MapID() { return PlayerData::GetHero()->MoveState.MapID; }

/// Chapter 2, between the defeat by the mutants and the opening of the purifier: the fog has a mind of its own.
static bool RuledByMutants() {
	auto &progress = PlayerData::Me->explorationSchedule;
	return progress->IsDefeatedByMutants && !progress->IsOpenPurifier;
}

// The whole division drops minutes and seconds: 7325 becomes 7200.
std::string WeatherMoudle::ThisHour() { return AsText(World().TheWorldTimeLong / 3600 * 3600); }

// Seasons

static void Begin(const CSV::season &season) {
	World().SeasonID = season.id();
	World().SeasonContinueTime = Random::Range(season.include_day_low(), season.include_day_up());
	World().SeasonStartTime = WeatherMoudle::ThisHour();
}

int WeatherMoudle::GetStartSeason() {
	for (auto &season : CSV::season::ms_table)
		if (season.start_season() == 1) return season.id();
	return 0;
}

void WeatherMoudle::InitSeason() {
	if (auto *season = CSV::season::Find(GetStartSeason())) Begin(*season);
}

void WeatherMoudle::UpdateSeason() {
	if (HeroMoveState::IsSurvivalMap(MapID())) return;
	// A season of 10 days lasts through second 864000 and ends with the first call after it.
	if (int64_t(World().SeasonContinueTime) * 86400 >= Since(World().SeasonStartTime)) return;
	bool isNewYear = World().SeasonID >= Winter;
	auto *season = CSV::season::Get(isNewYear ? Spring : World().SeasonID + 1);
	// The row is checked before anything is written, so a missing one leaves both the year and the
	// season as they were.
	if (!season) return;
	if (isNewYear) World().PassYear++;
	// The new season has to be in place before the calls below, which bring the hero, the sounds
	// and the home up to date.
	Begin(*season);
	GameHintPanel::InitMarquee(std::string(season->season_change_desc()));
	Hero::InitLiftAttrrib();
	if (AudioPanel::Me) AudioPanel::Me->InitWeatherSound();
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->SetHomeMap();
}

// Weather

/// A weather of the season by its weights; 0 when they leave some chance for none.
int WeatherMoudle::Draw(const CSV::season &season) {
	// Weights are shares of 10000. With 5000 and 3000, a draw of 6200 leaves 1200 after the first
	// and takes the second; 8500 passes both and gives 0.
	int chance = Random::Range(0, 10000);
	CSV::Ints weights = RuledByMutants() ? season.prop_happen_special() : season.prop_happen();
	for (int i = 0; i < season.weather_happen().size() && i < weights.size(); i++) {
		if (chance < weights[i]) return season.weather_happen()[i];
		chance -= weights[i];
	}
	return 0;
}

static int DrawHours(int weather) {
	auto *row = CSV::weather::Get(weather);
	return row ? Random::Range(row->low_last_time(), row->up_last_time()) : 0;
}

void WeatherMoudle::DrawNextWeather(const CSV::season &season) {
	int next = Draw(season);
	// When nothing is drawn, the fields keep the weather that has just begun, which then follows
	// itself with the same length.
	if (!next) return;
	World().NextWeatherID = next;
	World().NextWeatherContinueTime = DrawHours(next);
}

void WeatherMoudle::LetItRain() {
	// The weather already drawn as the next one is not touched and follows when this rain is over.
	World().WeatherID = Rain;
	World().WeatherContinueTime = DrawHours(Rain);
	World().WeatherStartTime = ThisHour();
	if (AudioPanel::Me) AudioPanel::Me->SetWeatherAudio(Rain);
}

std::string WeatherMoudle::GetNextSeasonHint() {
	auto *next = CSV::season::Get(World().SeasonID >= Winter ? Spring : World().SeasonID + 1);
	if (!next) return "";
	// Where seasons do not end, this one can outlive its length; the time left then stays at 0.
	int64_t left = std::max<int64_t>(0, int64_t(World().SeasonContinueTime) * 86400 - Since(World().SeasonStartTime));
	return Format(DescFormat::GetWorldStockDesc(660), DescFormat::GetDesc(next->season_name())) +
	       IslandTime(left, "日时分");
}

void WeatherMoudle::UpdateWeather() {
	constexpr int RainyTask = 57;
	if (!RemakeMap::MapManager::OnMainIsland()) return;
	WorldBaseInfo &world = World();
	auto *season = CSV::season::Get(world.SeasonID);
	if (!season) return;

	bool isFirst = world.WeatherID == 0;
	if (isFirst) {
		int weather = Draw(*season);
		// WeatherID stays 0 here, so the next call tries the first draw again, even during the
		// rainy task.
		if (!weather) return;
		world.WeatherID = PlayerData::Me->mainTaskInfo->TaskID == RainyTask ? Rain : weather;
		world.WeatherContinueTime = DrawHours(world.WeatherID);
	} else {
		// A length of 0 or less is over at once.
		if (world.WeatherContinueTime > 0 && int64_t(world.WeatherContinueTime) * 3600 >= Since(world.WeatherStartTime))
			return;
		// Nothing may have been drawn since the first weather; then it is carried on with its own
		// length.
		if (world.NextWeatherID == 0) {
			world.NextWeatherID = world.WeatherID;
			world.NextWeatherContinueTime = world.WeatherContinueTime;
		}
		world.WeatherID = world.NextWeatherID;
		// The drawn length is read here because DrawNextWeather below may overwrite it.
		world.WeatherContinueTime = RuledByMutants() ? 6 : world.NextWeatherContinueTime;
	}
	world.WeatherStartTime = ThisHour();
	if (AudioPanel::Me) AudioPanel::Me->SetWeatherAudio(world.WeatherID);
	DrawNextWeather(*season);
	Hero::InitLiftAttrrib();
	if (!isFirst) OpenMap::Refresh();
}

// Temperatures

static int HourAmendment(const CSV::season &season) {
	// Evening hours from 18 on take the afternoon value; the night value is for 0 to 5.
	int hour = World().Hour();
	if (hour >= 18) return season.afternoon_temp_amend();
	if (hour >= 12) return season.noon_temp_amend();
	if (hour >= 6) return season.morning_temp_amend();
	return season.night_temp_amend();
}

/// What the place where the hero is adds; nothing on the way between places.
static int MapAmendment() {
	constexpr int WorldMap = 100;
	// It serves both map tables, whose rows are of different types, and adds 0 for a map without a
	// row.
	auto draw = [](auto *map) { return map ? Random::Range(map->instance_temp_min(), map->instance_temp_max()) : 0; };
	if (HeroMoveState::IsSurvivalMap(MapID())) return draw(CSV::survive_instance_def::Find(MapID()));
	return MapID() == WorldMap ? 0 : draw(CSV::instance_def::Find(MapID()));
}

static void Feel(bool isThere) {
	// The hero's own state is renewed only when the temperature drawn is that of the place he is
	// in.
	if (isThere) Hero::GetTemState();
	if (MainAttribInfoPanel::Me) MainAttribInfoPanel::Me->ResetInfo();
}

void WeatherMoudle::GetTempIn() {
	auto *season = CSV::season::Find(World().SeasonID);
	if (!season) return;
	auto *weather = CSV::weather::Find(World().WeatherID);
	// Each call draws the range of the season and that of the map anew, so two calls in one hour
	// may differ. A missing weather adds nothing.
	World().Temperature_Home =
	    AsText(Random::Range(season->indoor_temp_low(), season->indoor_temp_up()) +
	           (weather ? weather->temp_amend_indoor() : 0) + HourAmendment(*season) + MapAmendment());
	Feel(HeroMoveState::IsHome(MapID()));
}

void WeatherMoudle::GetTempOut() {
	auto *season = CSV::season::Find(World().SeasonID);
	if (!season) return;
	auto *weather = CSV::weather::Find(World().WeatherID);
	World().Temperature_Out =
	    AsText(Random::Range(season->outdoor_temp_low(), season->outdoor_temp_up()) +
	           (weather ? weather->temp_amend_outdoor() : 0) + HourAmendment(*season) + MapAmendment());
	Feel(!HeroMoveState::IsHome(MapID()));
}

// The full moon

void WeatherMoudle::FullMoonTime() {
	auto *row = CSV::werewolf::Get(1);
	if (!row) return;
	FullMoon &moon = *PlayerData::Me->fullMoon;
	bool isOddWeek = moon.NextTimeDay / 7 % 2 == 1;
	// Day 7 lies in week 1, an odd one, and leads to 14 for certain. Day 14 lies in week 2 and
	// leads to 21 by the chance of happen_rand in 10000, otherwise to 28.
	moon.NextTimeDay += isOddWeek || Random::Range(0, 10000) < row->happen_rand() ? 7 : 14;
	moon.NextTimeHour = row->begin_time();
	moon.Continue = row->last_time();
}

void WeatherMoudle::FullMoonHappen() {
	FullMoon &moon = *PlayerData::Me->fullMoon;
	if (moon.state) {
		if (int64_t(moon.Continue) * 3600 >= Since(moon.StartTime)) return;
		moon.state = false;
		// The day of the moon that has just ended is the base of the next, so this runs once for
		// each moon.
		FullMoonTime();
	} else if (World().Day() == moon.NextTimeDay && World().Hour() == moon.NextTimeHour) {
		moon.state = true;
		moon.StartTime = ThisHour();
	} else if (moon.NextTimeDay < World().Day()) {
		// One call moves on by one moon; a date far behind catches up over several calls.
		FullMoonTime();
	}
}
