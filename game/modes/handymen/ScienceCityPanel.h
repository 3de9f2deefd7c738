#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The science city. So far there is only the first visit, on which the player is shown the city and told its story.
class ScienceCityPanel : public Dialog<ScienceCityPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	Task Welcome();
};
