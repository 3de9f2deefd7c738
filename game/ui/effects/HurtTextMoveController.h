#pragma once

#include "engine/scene/Component.h"

/// A number that rises from whoever was hurt, for one second.
class HurtTextMoveController : public Component {
public:
	float speed = 10; ///< units a second
	FIELDS(speed)

	void FirstFrame() override;
	void Frame() override;
};
