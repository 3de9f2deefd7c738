#pragma once

#include "engine/scene/Component.h"

/// The pictures of rain, snow and lightning, read once for all screens that show weather.
class WeatherSprite : public Component {};
