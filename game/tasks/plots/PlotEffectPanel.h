#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// What is seen between two parts of a story.
class PlotEffectPanel : public Panel {
public:
	static inline Global<Ref<PlotEffectPanel>> Me;

	void Init(int plotType) { NotYet(); }
};
