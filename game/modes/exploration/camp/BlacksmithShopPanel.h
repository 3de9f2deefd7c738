#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace NewMap_2 {

/// A camp on an exploration map: a furnace, a bed and a casting table.
class BlacksmithShopPanel : public Dialog<BlacksmithShopPanel> {
public:
	void Created() override;
};

} // namespace NewMap_2
