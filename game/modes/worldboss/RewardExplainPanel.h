#pragma once

#include "game/modes/ranks/RewardBands.h"
#include "game/ui/dialogs/Dialog.h"

/// How many coins each place among those who fight the world boss is worth.
class RewardExplainPanel : public Dialog<RewardExplainPanel, RewardBands> {
public:
	void FirstFrame() override;
};
