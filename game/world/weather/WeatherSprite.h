#pragma once

#include "engine/scene/Component.h"

class Art;
class Image;

/// Rain, snow and lightning are films: pictures called 1, 2 and so on, ten of which are shown in a second.
class WeatherSprite : public Component {
public:
	static constexpr double CDTime = 0.1; ///< seconds between two pictures
	static constexpr int MaxRainNum = 12, MaxThunderNum = 15;

	/// Shows the next picture, or the first again when the last one is shown. False when the film begins anew.
	static bool ShowNext(Image &image, const Art &film, int last = MaxRainNum);
};
