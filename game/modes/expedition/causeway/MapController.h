#pragma once

#include "engine/scene/Node.h"

namespace NewMapUnitActive {

/// Keeps a map's picture where the player's unit is seen, as far as it covers the screen.
class MapController : public Component {
public:
	NodeRef FollowTarget;
	void LateFrame() override;
};

} // namespace NewMapUnitActive
