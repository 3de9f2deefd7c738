#pragma once

#include "game/ui/dialogs/Dialog.h"

class Group;

/// Tells that a task has got further. Goes by itself; a later line takes the place of the one that is shown.
class TaskProgressHintPanel : public Dialog<TaskProgressHintPanel> {
public:
	void Init(std::string desc);

	void Created() override;
	void FixedFrame() override;

private:
	Ref<Group> group;
	double IntoTime = 0; ///< real time at which the line came
};
