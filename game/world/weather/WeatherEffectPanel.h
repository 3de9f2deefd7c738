#pragma once

#include "engine/scene/Component.h"

/// Lets it rain and snow on the screen while it does so in the world. There as long as the program runs.
class WeatherEffectPanel : public Component {
public:
	/// Nothing falls from the sky where the hero is, and no lightning is seen.
	static bool IsSheltered();

	void Frame() override;

private:
	double ST = 0; ///< game time at which the picture changed
};
