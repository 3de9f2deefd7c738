#pragma once

#include "engine/ui/Panel.h"

namespace CSV {
class lostland_searching;
}

/// The searching tasks of the map, and what there is for half of their points and for all.
class TaskPage : public Panel {
public:
	void Created() override;
	void Shown() override;
	void Frame() override;

private:
	void ShowTasks();
	void ShowTask(const CSV::lostland_searching &task, int number);
	void ShowSteps();
	void OnClickTaskRewardBtn(int task);
	void OnClickTaskProgressRewardBtn();

	int shownStops = 0;   ///< of the exploration
	size_t shownDone = 0; ///< tasks
};
