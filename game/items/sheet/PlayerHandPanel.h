#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The hero's head over the maps, in the frame that he wears.
class PlayerHandPanel : public Panel {
public:
	static Global<Ref<PlayerHandPanel>> Me;
	void Created() override { Me = this; }

	/// Screens hide it while it would be in their way.
	void ShowIcon(bool info);
	void SetHeadFrame();
	/// After the hero has become another one.
	void ResetIcon();
};
