#pragma once

#include "engine/scene/Component.h"

/// The hero's icon on the map. While it is there the exploration goes on before the player's eyes.
class LostLandMove : public Component {
public:
	void Created() override;
	void Frame() override;
	void Shown() override;
};
