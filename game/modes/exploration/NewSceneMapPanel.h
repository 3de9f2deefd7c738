#pragma once

#include "game/app/NotYet.h"
#include "game/world/OpenMap.h"

namespace NewMap_2 {

/// The exploration map, while it is on the screen.
class NewSceneMapPanel : public Dialog<NewSceneMapPanel, OpenMap> {
public:
	void Init(int mapID, bool isEnterMap) { NotYet(); }
};

} // namespace NewMap_2
