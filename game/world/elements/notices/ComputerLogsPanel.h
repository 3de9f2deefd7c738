#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What a screen of the station has to say.
class ComputerLogsPanel : public Dialog<ComputerLogsPanel> {
public:
	void Init(std::string logs) { SetText("Scroll View/Viewport/Content/Desc", std::move(logs)); }

	void Created() override;

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
