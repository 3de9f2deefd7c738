#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/items/OperationPlace.h"

/// Tells how the hero is: health, vigour, food, injuries, and what helps.
class MainAttribInfoPanel : public Panel {
public:
	static inline Global<Ref<MainAttribInfoPanel>> Me;
	void Created() override { Me = this; }

	/// 1 health, 2 vigour, 3 food, 4 season, 5 weather, 6 temperature, 7 time.
	void Init(int AttribType, OperationPlace operationPlace) {}
	/// Looks again, after something was eaten.
	void ResetInfo() {}
};
