/*
 * Swings the opacity of the big picture between 0 and 1 and copies its whole colour to the small
 * one.
 */
#include "game/ui/overlays/WarningPanel.h"

#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

#include <algorithm>

COMPONENT_NAME(WarningPanel)

void WarningPanel::Created() {
	BigImage = node->Find<Image>("");
	SmallImage = node->Find<Image>("Image");
}

void WarningPanel::Frame() {
	float &alpha = BigImage->color.a;
	alpha = std::clamp(alpha + (IsFlicker ? -1 : 1) * FlickerSpeed * Clock::Step(), 0.0f, 1.0f);
	SmallImage->color = BigImage->color;
	if (!IsFlicker) {
		IsFlicker = alpha >= 1;
	} else if (alpha <= 0) {
		IsFlicker = false;
		// A flash counts when it has faded out. The count is already 1 at the first comparison, so
		// FlickerTimes of 0 is not met.
		if (++num == FlickerTimes) node->Remove();
	}
}
