#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Lies over everything while the hero walks: shows how far he has come, and keeps fingers away.
class ScreenPanel : public Dialog<ScreenPanel> {
public:
	void Created() override;
	void Frame() override;
	/// Whatever has stopped the world, and so the walk, must still be within reach.
	bool Admits(Vec2) override;
};
