#pragma once

#include "engine/base/Json.h"
#include "game/app/Singleton.h"

#include <cstdint>
#include <functional>

namespace RemakeMap {

/// The time, season and weather that the things on a remade map live by.
class EnvironmentData : public Singleton_Normal<EnvironmentData> {
public:
	int64_t WorldTime = 0; ///< seconds
	float Temperature = 0, Weather = 0;
	int Season = 0, TimePeriod = 0;            ///< from 0 on; 0 is day
	int seasonDay = 0, seasonStartDay = 0;     ///< how long a season lasts, and when this one began
	int weatherHour = 0, weatherStartHour = 0; ///< the same for the weather; 0 before the first
	std::function<void()> OnSeasonChange, OnWeatherChange, OnTemperatureChange;

	int Day() const { return int(WorldTime / 86400); }
	int Hour() const { return int(WorldTime % 86400 / 3600); }
	int Minute() const { return int(WorldTime % 3600 / 60); }
	int TotalHour() const { return int(WorldTime / 3600); }

	/// Each tells whoever listens when it is time for another one, which that one then chooses.
	void UpdateSeason();
	void UpdateWeather();

	void Save(Json &to) const;
	void Load(const Json &from);
};

/// Reads a member where there is one; numbers may stand as texts.
void ReadInto(int &value, const Json &from, const char *key);
void ReadInto(int64_t &value, const Json &from, const char *key);
void ReadInto(float &value, const Json &from, const char *key);
void ReadInto(bool &value, const Json &from, const char *key);

} // namespace RemakeMap
