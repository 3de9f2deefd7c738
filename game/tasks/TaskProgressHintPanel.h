#pragma once

#include "game/ui/dialogs/Dialog.h"

class Group;

/// Tells that a task has got further, as soon as nothing else wants the player. Goes by itself; a later line takes the
/// place of the one that is shown.
class TaskProgressHintPanel : public Dialog<TaskProgressHintPanel> {
public:
	void Init(std::string desc, bool isWeekly = false);

	void Created() override;
	void FixedFrame() override;

private:
	Ref<Group> group;
	float shown = 0; ///< seconds for which the line was to be seen
};
