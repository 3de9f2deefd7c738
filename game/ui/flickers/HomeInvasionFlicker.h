#pragma once

#include "engine/scene/Component.h"

/// Lets the bar "Slider" pulse while it is almost full. No layout of the game carries it.
class HomeInvasionFlicker : public Component {
public:
	float FlickerSpeed = 1.5f;
	FIELDS(FlickerSpeed)

	void Frame() override;

private:
	bool IsFlicker = false; ///< it fades
};
