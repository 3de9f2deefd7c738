#pragma once

#include "engine/ui/Panel.h"

/// Counts down to the hour at which sunshine can be collected, while the bridge to the far shore is being built. During
/// that hour the text pulses.
class SunshineHint : public Panel {
public:
	void SetUltravioletRayHintText();

private:
	void Flicker();
	bool IsFlicker = false; ///< the text is fading
};
