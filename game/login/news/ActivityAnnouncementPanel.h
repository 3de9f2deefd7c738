#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Announces an activity of the game service, and leads to its survey.
class ActivityAnnouncementPanel : public Dialog<ActivityAnnouncementPanel> {
public:
	static Global<bool> videoActivity; ///< there is one

	void Created() override;
};
