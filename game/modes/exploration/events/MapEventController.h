#pragma once

#include "game/app/NotYet.h"
#include "game/modes/exploration/OutMapUnitData.h"
#include "game/modes/exploration/map/Destination.h"

#include <memory>

namespace NewMap_2 {

/// An event that stands on the map: something to work at, to pick up or to talk to, a monster, the map's boss. Its node
/// has "Image", "Num" (its name) and "Slider" (how far the work is).
class MapEventController : public Destination {
public:
	void Init(std::shared_ptr<OutMapUnitData> info) { NotYet(); }

protected:
	void Use() override { NotYet(); }
};

} // namespace NewMap_2
