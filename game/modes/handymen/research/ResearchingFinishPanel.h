#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A project has advanced: from which level to which, and what came with it.
class ResearchingFinishPanel : public Dialog<ResearchingFinishPanel> {
public:
	/// The row that is left behind, and its level.
	void Init(int row, int lv);

	void Created() override;

private:
	void OnClose();
};
