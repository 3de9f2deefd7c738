#pragma once

#include "engine/scene/Component.h"

/// Slides its node from one place of the scene to another, over and over, as the hand does that shows the player a
/// drag. It stands still while the game is paused.
class ImageMove : public Component {
public:
	float MoveSpeed = 2; ///< scene units a second
	FIELDS(MoveSpeed)

	void InitPosition(Vec3 StartPosition, Vec3 EndPosition);

	void Frame() override;

private:
	Vec3 StartPosition, EndPosition;
	bool IsMove = false;
};
