#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// What a scene of the world map offers, and the way there.
class SceneInfoPanel : public Panel {
public:
	static inline Global<Ref<SceneInfoPanel>> Me;

	void Init(int SceneID) { NotYet(); }
};
