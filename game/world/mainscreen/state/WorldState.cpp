/*
 * Writes the world's day, clock, season, weather and temperature into the nodes under UpRight.
 * Clock, season and weather icon each remember what was last shown, so UpdateTime and InitWeather
 * redraw these only when the world record differs. The temperature has no such memory and is
 * written at each InitWeather.
 */
#include "game/world/mainscreen/state/WorldState.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/season.h"

/// Of ten minutes each.
static int64_t ClockSteps() { return PlayerData::GetWorldInfo()->TheWorldTimeLong / 600; }

void WorldState::InitTime() {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	// Kept here so that UpdateTime stays quiet until the next step: second 1199 gives step 1 and
	// second 1200 gives step 2.
	shownSteps = ClockSteps();
	SetText("UpRight/Day", Format(DescFormat::GetWorldStockDesc(Words::DayNumber), world.Day()));
	SetText("UpRight/Time", TimeFormat::GetTimeFormat_1(world.TheWorldTimeLong, "时分", ":"));
}

void WorldState::UpdateTime() {
	// Tests for a difference rather than for growth, so a clock that was set back is redrawn as
	// well.
	if (ClockSteps() != shownSteps) InitTime();
}

std::string WorldState::WeatherIcon() {
	constexpr int Sunny = 55, Cloudy = 57;
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	bool showsSun = world.WeatherID == Sunny || world.WeatherID == Cloudy;
	// Weather 55 in interval 0 gives "Weather_55_Night" and in interval 1 "Weather_55"; weather 56
	// has the same name in both.
	return Format("Weather_{0}{1}", world.WeatherID, showsSun && world.TimeInterval == 0 ? "_Night" : "");
}

void WorldState::InitWeather() {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	if (world.SeasonID != previousFrameSeasonID) InitSeason();
	// The exchange stores the new name and yields the old one, so the sprite is loaded only when
	// the two differ.
	if (std::string weather = WeatherIcon(); std::exchange(shownWeather, weather) != weather)
		Find<Image>("UpRight/Weather/Icon")->sprite = LoadSprite::GetMainPanel(weather);
	bool isHome = HeroMoveState::IsHome(PlayerData::GetHero()->MoveState.MapID);
	SetText("UpRight/Temp/Text", (isHome ? world.Temperature_Home : world.Temperature_Out) + "℃");
}

void WorldState::InitSeason() {
	previousFrameSeasonID = PlayerData::GetWorldInfo()->SeasonID;
	Find<Image>("UpRight/Season/Icon")->sprite = LoadSprite::GetMainPanel("Season_" + AsText(previousFrameSeasonID));
	if (auto *season = CSV::season::Get(previousFrameSeasonID))
		SetText("UpRight/Season/Text", DescFormat::GetDesc(season->season_name()));
}
