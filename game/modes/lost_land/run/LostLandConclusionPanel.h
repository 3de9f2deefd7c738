#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What the last exploration has come to.
class LostLandConclusionPanel : public Dialog<LostLandConclusionPanel> {
public:
	void Created() override;

private:
	void ShowStatistics();
};
