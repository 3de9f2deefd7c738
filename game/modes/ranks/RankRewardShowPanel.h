#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What the places of a rank list pay: a line for each band of places.
class RankRewardShowPanel : public Dialog<RankRewardShowPanel> {
public:
	/// By the row of rank_list_def.
	void InitRewardList(int id);
	void Created() override;
};
