#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

class MainTaskInfo;

/// Tells the story of a task.
class PlotPanel : public Panel {
public:
	static inline Global<Ref<PlotPanel>> Me;

	/// Begins with a row of plot_def, or with the first one (0).
	void Init(MainTaskInfo &task, int row) {}
};
