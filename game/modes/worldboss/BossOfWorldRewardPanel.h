#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// What a fight against the world boss was worth, and what it has brought. The player has it already.
class BossOfWorldRewardPanel : public Dialog<BossOfWorldRewardPanel> {
public:
	void Init(int points, const Records<PropInfo> &items);
	void Created() override;
};
