#pragma once

#include "engine/ui/Panel.h"

/// The notice board: the text that the game came with, or in its middle the game service's newer one. Opened by its
/// name only.
class AnnouncementPanel : public Panel {
public:
	void Created() override;
};
