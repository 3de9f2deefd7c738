#pragma once

#include "engine/ui/Panel.h"

/// The hero's head in the corner of the main screen.
class HeroPortrait : public Panel {
public:
	void InitBtnImage();
	/// The frame that the player has chosen for it.
	void SetHeroHeadFrame();
};
