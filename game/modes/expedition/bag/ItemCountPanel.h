#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/QuantityControlPanel.h"

/// Tells what a thing is and what it weighs, and asks how many of it go into an expedition's bag or out of it.
class ItemCountPanel : public QuantityControlPanel {
public:
	/// `move` is called only with as many as fit.
	static void Ask(const std::shared_ptr<PropInfo> &item, bool intoBag, std::function<void(int count)> move);
};
