#pragma once

#include "game/items/PropInfo.h"
#include "game/shop/mall/ShopView.h"

namespace CSV {
class holiday_mall;
}

/// Base of the pages that sell rows of holiday_mall, each as a <festivalgood>.
class GoodCards : public ShopView {
protected:
	/// Fills a card; `left` is how many can still be bought, -1 without a limit. `buy` is what its button does.
	static void ShowGood(const NodeRef &entry, const CSV::holiday_mall &row, int left, std::function<void()> buy);
	/// Takes a free good at once, and asks before it is paid. The gift is one that the player has chosen.
	static void Buy(const CSV::holiday_mall &row, int left, const std::shared_ptr<PropInfo> &gift = {});
};
