#pragma once

#include "engine/base/Json.h"
#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

/// Shows what a place in a rank list has paid. The player has it already.
class RankRewardPanel : public Dialog<RankRewardPanel> {
public:
	/// `info` tells "rank" and "score", as the list did when the reward waited in it. Several lists pay at the same
	/// midnight, perhaps on one screen above another: each is shown in its turn.
	void Init(int list, const Json &info, const Records<PropInfo> &items);

	void Created() override;
	void OnClose();

private:
	struct Reward {
		int list = 0;
		Json info;
		Records<PropInfo> items;
	};
	void ShowFirst();

	std::vector<Reward> rewards; ///< the first is shown
};
