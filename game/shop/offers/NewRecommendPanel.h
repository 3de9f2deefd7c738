#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"
#include "game/shop/offers/NewRecommendPack.h"

/// Sells a pack that the main screen offers.
class NewRecommendPanel : public Panel {
public:
	static inline Global<Ref<NewRecommendPanel>> Me;
	void Created() override { Me = this; }

	/// Opens out of the pack's icon.
	void Init(std::shared_ptr<NewRecommendPack> pack, NodeRef icon) { NotYet(); }
};
