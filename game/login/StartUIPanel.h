#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The title screen.
class StartUIPanel : public Panel {
public:
	static inline Global<Ref<StartUIPanel>> Me;
	void Created() override { Me = this; }
	/// Shows the buttons that lead into the game.
	void ShowStartUI() {}
};
