#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Tells a story that belongs to no task.
class HintPlotPanel : public Panel {
public:
	static inline Global<Ref<HintPlotPanel>> Me;
};
