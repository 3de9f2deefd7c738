#pragma once

#include "engine/scene/Component.h"

/// Swaps the dots "SmallPoint" and "BigPoint" in a fixed rhythm; with each small one the light "Image" flashes. No
/// layout of the game carries it.
class ImageBreating_2 : public Component {
public:
	float BreatTime = 0.25f; ///< seconds between two swaps
	FIELDS(BreatTime)

	void Frame() override;

private:
	double ST = 0, WaitST = 0; ///< of the last swap and the last flash
};
