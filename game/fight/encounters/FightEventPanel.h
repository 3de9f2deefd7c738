#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// A fight on a map.
class FightEventPanel : public Panel {
public:
	static inline Global<Ref<FightEventPanel>> Me;
	void Created() override { Me = this; }

	/// A toast for each thing that it gave.
	void ShowRewardHint() { NotYet(); }
};
