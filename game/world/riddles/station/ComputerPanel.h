#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The station's computer: it evolves a pet, shows the log and opens the doors.
class ComputerPanel : public Dialog<ComputerPanel> {
public:
	void Created() override;

private:
	enum Option { Evolution = 1, Logs, Doors };

	void Select(Option option);
	void ShowLog(bool isShown);
	void OnChoose();
	void OnClose();

	Option TagIndex = Evolution;
};
