#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

namespace NewMap_2 {

/// What lies over the exploration map.
class OutMapMainPanel : public Panel {
public:
	static inline Global<Ref<OutMapMainPanel>> Me;

	void InitTaskList() {}
};

} // namespace NewMap_2
