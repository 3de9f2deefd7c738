#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The story before the first formation fight.
class NewFightStartStoryPanel : public Panel {
public:
	static inline Global<Ref<NewFightStartStoryPanel>> Me;

	/// Its fourth and sixth scene.
	void InitState_4() { NotYet(); }
	void InitState_6() { NotYet(); }
};
