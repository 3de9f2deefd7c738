#pragma once

#include "game/save/Records.h"

/// The environment of one world: its clock, season, weather and temperatures.
class WorldBaseInfo {
public:
	int PassYear = 0;
	int SeasonID = 0;
	std::string SeasonStartTime = "0"; ///< world second
	int SeasonContinueTime = 0;        ///< in days
	int WeatherID = 0;                 ///< 0 while none has been drawn
	std::string WeatherStartTime = "0";
	int WeatherContinueTime = 0; ///< in hours
	int NextWeatherID = 0, NextWeatherContinueTime = 0;
	std::string WorldTime = "0"; ///< the clock as it was last loaded; a saved clock never moves back
	std::string Temperature_Home = "0", Temperature_Out = "0";
	int TimeInterval = 0; ///< 1 in daytime, 0 at night

	int64_t TheWorldTimeLong = 0; ///< the running clock, in world seconds
	int TimeSpeed = 200;          ///< world seconds in a real second
	/// Features set these before a special fight and put them back to 1.
	float MonsterAttAddOn = 1, MonsterDefendAddOn = 1, MonsterHpAddOn = 1;

	SAVED(PassYear, SeasonID, SeasonStartTime, SeasonContinueTime, WeatherID, WeatherStartTime, WeatherContinueTime,
	      NextWeatherID, NextWeatherContinueTime, WorldTime, Temperature_Home, Temperature_Out, TimeInterval)
	void Save(JsonWriter &to) const;
	void Loaded();

	int Day() const { return int(TheWorldTimeLong / 86400); }
	int Hour() const { return int(TheWorldTimeLong % 86400 / 3600); }
	int Minute() const { return int(TheWorldTimeLong % 3600 / 60); }
	int TotalHour() const { return int(TheWorldTimeLong / 3600); }
	float Temerature() const; ///< outdoors
	/// World seconds until the next full hour; 3600 at a full hour.
	float UpdateTime() const { return float(3600 - TheWorldTimeLong % 3600); }
};

/// When the daily, hourly and minutely updates of the world last ran.
struct TimeUpadteInfo {
	int LastUpdateDay = 0, LastUpdateHour = 0, LastUpdateMin = 0;
	int LastShowHonorWeek = 0; ///< week in which the arena's honour list was last shown

	SAVED(LastUpdateDay, LastUpdateHour, LastShowHonorWeek, LastUpdateMin)
};

/// The running full moon and the next one.
struct FullMoon {
	bool state = false;
	std::string StartTime; ///< world second
	int Continue = 0;      ///< in hours
	int NextTimeDay = 0, NextTimeHour = 0;

	SAVED(state, StartTime, Continue, NextTimeDay, NextTimeHour)
};
