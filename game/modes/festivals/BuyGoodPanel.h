#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/ConfirmPanel.h"

struct Purchase;

/// Asks before a good of a festival is paid, and shows all that it brings.
class BuyGoodPanel : public Dialog<BuyGoodPanel, ConfirmPanel> {
public:
	void Init(const Purchase &purchase, const Records<PropInfo> &contents);
};
