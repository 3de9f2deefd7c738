#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What an exploration has come to. With this screen it is over, and the next one can begin.
class LostLandConclusionPanel : public Dialog<LostLandConclusionPanel> {
public:
	void Created() override;

private:
	void ShowStatistics();
	void Report() const;
	void OnClose();
};
