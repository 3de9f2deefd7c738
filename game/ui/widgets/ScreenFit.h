#pragma once

#include "engine/ui/Canvas.h"

/// How large the interface appears on this screen.
class ScreenFit {
public:
	static constexpr int InitialWight = int(Canvas::Width), InitialHight = int(Canvas::Height);
	/// Pixels to one unit of the canvas: 1 on a screen of 1024 × 768.
	static float GetScaleFactor() { return Canvas::Scale(); }
	/// What screens keep free at the side where some phones have their camera, in units of the canvas.
	static float Notch();
};
