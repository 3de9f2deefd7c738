#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Tells the story of a task.
class PlotPanel : public Panel {
public:
	static inline Global<Ref<PlotPanel>> Me;
};
