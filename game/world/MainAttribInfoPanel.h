#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// Tells how the hero is: health, vigour, food, injuries, and what helps.
class MainAttribInfoPanel : public Panel {
public:
	static inline Global<Ref<MainAttribInfoPanel>> Me;
	void Created() override { Me = this; }

	/// Looks again, after something was eaten.
	void ResetInfo() {}
};
