#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

namespace NewMap_2 {

/// The exploration map, while it is on the screen.
class NewSceneMapPanel : public Panel {
public:
	static inline Global<Ref<NewSceneMapPanel>> Me;

	void Init(int mapID, bool isEnterMap) { NotYet(); }
};

} // namespace NewMap_2
