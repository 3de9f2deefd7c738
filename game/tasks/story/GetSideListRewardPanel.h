#pragma once

#include "game/ui/dialogs/Dialog.h"

class MainTaskInfo;

/// What a whole list of side tasks brings. The player has it already when this opens.
class GetSideListRewardPanel : public Dialog<GetSideListRewardPanel> {
public:
	void Init(MainTaskInfo &task);

	void Created() override;

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};
