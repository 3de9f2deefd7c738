#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// The shop.
class ShopPanel : public Panel {
public:
	static inline Global<Ref<ShopPanel>> Me;
	void Created() override { Me = this; }

	/// Shows the page of a pair of tabs, and there the goods with that number.
	void Init(int TipsID, int TipsType, int ShopID) { NotYet(); }
	/// Shows the present page anew.
	void ResetShopInfo() { NotYet(); }
};
