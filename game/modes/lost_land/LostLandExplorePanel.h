#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The Lost Land, while the hero explores it.
class LostLandExplorePanel : public Panel {
public:
	static inline Global<Ref<LostLandExplorePanel>> Me;
};
