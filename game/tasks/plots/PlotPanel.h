#pragma once

#include "engine/base/Global.h"
#include "game/tasks/plots/PlotLines.h"

#include <memory>

class MainTaskInfo;

/// Tells the story of a task: the one with which it begins or, once it is done, the one with which it ends. Then the
/// task goes on.
class PlotPanel : public PlotLines {
public:
	static Global<Ref<PlotPanel>> Me;
	void Created() override;

	/// Begins with a row of plot_def, or with the first one (0).
	void Init(MainTaskInfo &task, int row);
	void OnClickBG();
	bool IsOf(const MainTaskInfo &task) const { return mainTaskInfo.lock().get() == &task; }

private:
	std::weak_ptr<MainTaskInfo> mainTaskInfo;
	int TargetPlot = 0;
};
