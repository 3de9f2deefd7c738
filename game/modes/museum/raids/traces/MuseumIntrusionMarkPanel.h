#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Who has been in the museum on the screen without being asked, and the way into its showroom.
class MuseumIntrusionMarkPanel : public Dialog<MuseumIntrusionMarkPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void InitShowroom();
	static void OnClickHelp();
};

}
