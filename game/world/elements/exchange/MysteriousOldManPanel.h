#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

class MapWidgetNature;

/// What the old man exchanges, and for what.
class MysteriousOldManPanel : public Panel {
public:
	static inline Global<Ref<MysteriousOldManPanel>> Me;

	void Init(MapWidgetNature &place) { NotYet(); }
};
