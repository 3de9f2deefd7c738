#pragma once

#include "engine/scene/Component.h"

/// Keeps a picture of the owl alive: now and then it tilts its head, looks round, puffs itself up or nods off.
class OwlAnmation : public Component {
public:
	int ActiveSate = 0; ///< the movement under way, 1 to 4; 0 while it sits still

	void Shown() override;

private:
	Task Fidget();
	void Pose(float progress, Vec3 size);
};
