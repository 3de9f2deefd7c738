#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The line-up for a formation fight.
class NewFightSquarePanel : public Panel {
public:
	static inline Global<Ref<NewFightSquarePanel>> Me;

	/// Gives the pet that the tutorial has promised.
	void GuideEndHint() { NotYet(); }
};
