#pragma once

#include "engine/scene/Component.h"

/// Lets it rain or snow to the ear while it does so in the world. It plays on the sound of its own node.
class WeatherEffectSound : public Component {
public:
	void Frame() override;
};
