#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// Medicine for an advert: 1 for health, 2 for vigour, 3 for food.
class DrugAdPanel : public Panel {
public:
	static inline Global<Ref<DrugAdPanel>> Me;
	void Created() override { Me = this; }

	void Init(int AttribID) { NotYet(); }
};
