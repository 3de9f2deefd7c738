#pragma once

#include "engine/scene/Node.h"
#include "game/app/NotYet.h"
#include "game/modes/exploration/OutMapUnitData.h"

#include <memory>

namespace NewMap_2 {

/// Shows the unit of an event while it can be used, and hides or removes it once it is used up.
class EventShow : public Component {
public:
	void OnStart(std::shared_ptr<OutMapUnitData> info) { NotYet(); }
	/// Whoever owns the unit calls it in each frame, and after he has used the event.
	void OnUpdate() { NotYet(); }
};

} // namespace NewMap_2
