#pragma once

#include "engine/scene/Component.h"

#include <memory>

class Texture;

/// For development: while the key A is held, the screen is written to "ScreenShot.png" in the data folder. No layout
/// of the game carries it.
class Screenshot : public Component {
public:
	void Frame() override;
	/// That part of the screen, in pixels from its lower left corner; none when nothing can be drawn.
	static std::shared_ptr<Texture> CaptureScreen(Rect r);
};
