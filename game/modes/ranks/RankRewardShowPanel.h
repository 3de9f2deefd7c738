#pragma once

#include "game/modes/ranks/RewardBands.h"
#include "game/ui/dialogs/Dialog.h"

/// What the places of a rank list pay.
class RankRewardShowPanel : public Dialog<RankRewardShowPanel, RewardBands> {
public:
	/// By the row of rank_list_def.
	void InitRewardList(int id);
};
