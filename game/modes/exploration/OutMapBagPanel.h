#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"
#include "game/items/PropInfo.h"

/// The bag of a running expedition.
class OutMapBagPanel : public Panel {
public:
	static inline Global<Ref<OutMapBagPanel>> Me;
	void Created() override { Me = this; }

	/// The place in the bag of what is sold or used next.
	void SetClickBagPropIndex(int index) { NotYet(); }
	void SellProp(int Num) { NotYet(); }
	void UseProp(int Num) { NotYet(); }

	std::shared_ptr<PropInfo> operationProp; ///< the item that was chosen
};
