#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What the giant boss leaves behind.
class HandymanBigBossRewardPanel : public Dialog<HandymanBigBossRewardPanel> {
public:
	void Created() override;
};
