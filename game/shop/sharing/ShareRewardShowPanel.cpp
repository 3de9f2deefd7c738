/*
 * Shows the reward items it is given in a list until the player closes it.
 */
#include "game/shop/sharing/ShareRewardShowPanel.h"

#include "game/items/rewards/RewardList.h"

COMPONENT_NAME(ShareRewardShowPanel)

void ShareRewardShowPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void ShareRewardShowPanel::Init(const Records<PropInfo> &items) { Find<RewardList>("Reward")->Show(items); }
