#pragma once

#include "engine/scene/Component.h"

/// Lets its text grow, stay for a while and disappear. It begins anew each time it is shown. No layout of the game
/// carries it.
class TextFlicker : public Component {
public:
	float MaxSize = 1.5f;
	float speed = 0.5f; ///< of the height, beside that of the width
	float ShowTime = 1; ///< seconds at full size
	FIELDS(MaxSize, speed, ShowTime)

	void Frame() override;

private:
	double BigTime = 0; ///< when the full size was reached
};
