#pragma once

#include "game/world/scenes/MapMove.h"

/// A map that can also be dragged by what stands on it.
class ExploreMap : public MapMove {
public:
	void DragBegin(const PointerEvent &) override { MoveStart(); }
};
