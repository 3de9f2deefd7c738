#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

namespace NewMap_2 {

/// What lies over the exploration map.
class OutMapMainPanel : public Panel {
public:
	static inline Global<Ref<OutMapMainPanel>> Me;

	void InitTaskList() { NotYet(); }
	/// Of the button that opens the guide.
	Vec3 GetMapGuidePosition() const { return NotYet(Vec3()); }
};

} // namespace NewMap_2
