#pragma once

#include "game/ui/dialogs/Dialog.h"

class Group;

/// Tells that a task has got further, as soon as nothing else wants the player. Goes by itself; a later line takes the
/// place of the one that is shown, but waits for one that says that a task is done.
class TaskProgressHintPanel : public Dialog<TaskProgressHintPanel> {
public:
	void Init(std::string desc, bool isWeekly = false, bool isDone = false);

	void Created() override;
	void FixedFrame() override;

private:
	struct Line {
		std::string desc;
		bool isWeekly = false, isDone = false;
	};
	void Tell(const Line &line);

	static constexpr float Stay = 5; ///< seconds, before it fades

	std::vector<Line> waiting;
	bool tellsOfDone = false;
	Ref<Group> group;
	float shown = 0; ///< seconds for which the line was to be seen
};
