#pragma once

#include "engine/ui/Panel.h"

/// Asks whether to leave the game.
class QuitPanel : public Panel {
public:
	void Created() override;
	void Frame() override;

private:
	void Close();
};
