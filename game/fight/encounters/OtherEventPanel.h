#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// An event on a map that is no fight: wood to cut, ore to dig, fruit to pick.
class OtherEventPanel : public Panel {
public:
	static inline Global<Ref<OtherEventPanel>> Me;
	void Created() override { Me = this; }

	/// A toast for each thing that it gave.
	void ShowRewardHint() { NotYet(); }
};
