/*
 * Keeps the remade map's environment: decides when a season or weather has run out, and saves and
 * loads the values. The new season or weather is not chosen here; the listeners are told and do
 * it. Load keeps the present value for a missing key and tells no listener.
 */
#include "game/modes/remademap/map/EnvironmentData.h"

#include "engine/base/Texts.h"

namespace RemakeMap {

void ReadInto(int &value, const Json &from, const char *key) { value = from[key].Int(value); }
void ReadInto(int64_t &value, const Json &from, const char *key) { value = from[key].Int64(value); }
void ReadInto(float &value, const Json &from, const char *key) { value = from[key].Float(value); }
// Accepts the two words in any case, such as "True"; with other text, or none, the value stays.
void ReadInto(bool &value, const Json &from, const char *key) {
	std::string text = ToLower(from[key].AsText());
	if (text == "true" || text == "false") value = text == "true";
}

static void Tell(const std::function<void()> &listener) {
	if (listener) listener();
}

// With a seasonDay of 10 and a start on day 0, day 10 still belongs to the season and day 11
// begins the next. Clearing weatherStartHour makes the next UpdateWeather call for new weather at
// once, however young the old one is.
void EnvironmentData::UpdateSeason() {
	if (Day() - seasonStartDay <= seasonDay) return;
	seasonStartDay = Day();
	weatherStartHour = 0;
	Tell(OnSeasonChange);
}

void EnvironmentData::UpdateWeather() {
	if (weatherStartHour != 0 && TotalHour() - weatherStartHour <= weatherHour) return;
	weatherStartHour = TotalHour();
	Tell(OnWeatherChange);
}

void EnvironmentData::Save(Json &to) const {
	to.Set("WorldTime", WorldTime).Set("Temperature", Temperature).Set("Season", Season).Set("Weather", Weather);
	to.Set("TimePeriod", TimePeriod).Set("seasonDay", seasonDay).Set("seasonStartDay", seasonStartDay);
	to.Set("weatherHour", weatherHour).Set("weatherStartHour", weatherStartHour);
}

void EnvironmentData::Load(const Json &from) {
	ReadInto(WorldTime, from, "WorldTime");
	ReadInto(Temperature, from, "Temperature");
	ReadInto(Season, from, "Season");
	ReadInto(Weather, from, "Weather");
	ReadInto(TimePeriod, from, "TimePeriod");
	ReadInto(seasonDay, from, "seasonDay");
	ReadInto(seasonStartDay, from, "seasonStartDay");
	ReadInto(weatherHour, from, "weatherHour");
	ReadInto(weatherStartHour, from, "weatherStartHour");
}

} // namespace RemakeMap
