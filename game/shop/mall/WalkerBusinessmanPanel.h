#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

class MapWidgetNature;

/// What a travelling merchant sells at a place on a map.
class WalkerBusinessmanPanel : public Panel {
public:
	static inline Global<Ref<WalkerBusinessmanPanel>> Me;

	void Init(MapWidgetNature &place) { NotYet(); }
};
