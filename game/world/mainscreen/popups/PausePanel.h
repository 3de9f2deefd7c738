#pragma once

#include "engine/ui/Panel.h"

/// Stands over the map while the player has stopped the world.
class PausePanel : public Panel {
public:
	void Created() override;

private:
	void OnClickPlay();
};
