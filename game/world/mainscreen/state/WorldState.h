#pragma once

#include "engine/ui/Panel.h"

/// The world's day, time, season, weather and temperature on the main screen.
class WorldState : public Panel {
public:
	void InitTime();
	/// The clock is seen to move every ten minutes.
	void UpdateTime();
	/// Season and weather when they have changed, and the temperature where the hero is.
	void InitWeather();
	void InitSeason();
	/// The name of the present weather's icon: no sun shines at night.
	static std::string WeatherIcon();

private:
	int previousFrameSeasonID = -1; ///< as it is shown
	std::string shownWeather;
};
