#pragma once

#include <string>

namespace CSV {
class season;
}

/// Seasons, weather, temperatures and the full moon of the present world. The world's clock calls them every hour.
class WeatherMoudle {
public:
	/// The start of a season or a weather that begins now. They change with a full hour, some seconds late: counted
	/// from those, another hour would follow the last one that the player was told.
	static std::string ThisHour();

	/// A new world begins in its first season.
	static void InitSeason();
	static int GetStartSeason(); ///< 0 when the table names none
	/// Moves on to the next season when this one is over. On exploration maps none ends.
	static void UpdateSeason();
	static std::string GetNextSeasonHint(); ///< which one comes next, and in how many days

	/// Draws the first weather, or moves on to the next one when this one is over.
	static void UpdateWeather();
	static void LetItRain(); ///< from now on, whatever the season thinks of it

	/// Draw the temperature indoors and outdoors for this hour.
	static void GetTempIn();
	static void GetTempOut();

	/// Sets the time of the next full moon: one or two weeks after the last.
	static void FullMoonTime();
	/// Lets it begin and end. One whose time passed unseen does not come.
	static void FullMoonHappen();

private:
	static int Draw(const CSV::season &season);
	static void DrawNextWeather(const CSV::season &season);
};
