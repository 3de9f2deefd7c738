#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"
#include "game/items/PropInfo.h"

namespace NewMap_2 {

/// The end of a visit to an exploration map.
class OutMapFinishPanel : public Panel {
public:
	static inline Global<Ref<OutMapFinishPanel>> Me;

	/// Result 2: the hero has died, and cannot be revived.
	void Init(int mapID, int result, const Records<PropInfo> &usePropList) { NotYet(); }
	/// A quick trip to a map that has been explored.
	void Init_MoppingUp(int mapID) { NotYet(); }
};

} // namespace NewMap_2
