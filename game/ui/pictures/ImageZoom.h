#pragma once

#include "engine/scene/Component.h"

/// Two fingers make what surrounds its node larger or smaller, up to 8 times. No layout of the game carries it.
class ImageZoom : public Component {
public:
	void Frame() override;

private:
	float lastDistance = 0; ///< pixels between the fingers
	bool isTwoTouch = false;
};
