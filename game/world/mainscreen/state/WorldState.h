#pragma once

#include "engine/ui/Panel.h"

/// The world's day, time, season, weather and temperature on the main screen.
class WorldState : public Panel {
public:
	void InitTime();
	/// The clock is seen to move every ten minutes, also while a sleeper's minutes rush by.
	void UpdateTime();
	/// Season and weather when they have changed, and the temperature where the hero is.
	void InitWeather();
	void InitSeason();
	/// The name of the present weather's icon: no sun shines at night.
	static std::string WeatherIcon();

private:
	int64_t shownSteps = -1;
	int previousFrameSeasonID = -1; ///< as it is shown
	std::string shownWeather;
};
