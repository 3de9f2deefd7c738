#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The stars and points of the run that has just ended. Closing it leads to the settlement.
class TaskChallengePanel : public Dialog<TaskChallengePanel> {
public:
	void OnClose();

	void Created() override;

private:
	void OnClickInfoBtn();
};
