#pragma once

#include "game/world/scenes/MapMove.h"

namespace NewMap_2 {

/// The exploration map that a finger moves, and on which a tap sends the hero somewhere.
class MapController : public MapMove {
public:
	bool isCanMove = true; ///< else something else moves the map, or has the finger

	void PointerDown(const PointerEvent &) override {}
	void DragBegin(const PointerEvent &) override;
	void Click(const PointerEvent &) override;
};

} // namespace NewMap_2
