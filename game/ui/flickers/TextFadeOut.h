#pragma once

#include "engine/scene/Component.h"

/// Fades its text out and then hides it, or begins again. No layout of the game carries it.
class TextFadeOut : public Component {
public:
	float Speed = 1; ///< opacity a second
	bool isLoop = false;
	FIELDS(Speed, isLoop)

	void ResetText();
	void Frame() override;
};
