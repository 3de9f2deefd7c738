#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Tells how an achievement is reached.
class TaskMethodPanel : public Dialog<TaskMethodPanel> {
public:
	void Created() override;
	void Init(int TaskID);

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
