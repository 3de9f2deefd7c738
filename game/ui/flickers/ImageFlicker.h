#pragma once

#include "engine/scene/Component.h"

/// Lets the picture of its node light up and fade a number of times, and then hides the node.
class ImageFlicker : public Component {
public:
	float StartTime = 0; ///< seconds before it begins
	float FlickerSpeed = 1.5f;
	float FlickerTimes = 1; ///< 0: steadily lit; below 0: for ever
	float MinAlpha = 0;
	FIELDS(StartTime, FlickerSpeed, FlickerTimes, MinAlpha)

	void FirstFrame() override;
	void Frame() override;

private:
	bool IsFlicker = false; ///< it fades
	int num = 0;
	double ST = 0;
};
