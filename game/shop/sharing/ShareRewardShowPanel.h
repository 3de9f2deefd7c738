#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// What a share will pay.
class ShareRewardShowPanel : public Dialog<ShareRewardShowPanel> {
public:
	void Created() override;
	void Init(const Records<PropInfo> &items);
};
