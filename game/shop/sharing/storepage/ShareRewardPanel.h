#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Thanks the player for a visit to the store's page, and pays it when the week's reward is due.
class ShareRewardPanel : public Dialog<ShareRewardPanel> {
public:
	void Created() override;
};
