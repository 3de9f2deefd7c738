#pragma once

#include "game/tasks/story/TaskDetails.h"
#include "game/ui/dialogs/Dialog.h"

/// Shows one task.
class MainTaskPanel : public Dialog<MainTaskPanel> {
public:
	void Init(MainTaskInfo &task, OpenPanelType openedFrom);
	/// Notes that the player has seen his main task, so that nothing points to it any more.
	static void NoteSeen(MainTaskInfo &task);

	void Created() override;

private:
	bool TakesTap() const;
	void OnClickTrue();
	void OnClose();

	Ref<TaskDetails> details;
};
