#include "game/modes/handymen/trials/HandymanBigBossRewardPanel.h"

#include "game/items/rewards/RewardList.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/ui/gestures/GuardedTap.h"

COMPONENT_NAME(HandymanBigBossRewardPanel)

void HandymanBigBossRewardPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnGuardedTap(*node, button, [this] { LoadPanel::ClosePanel(node); });
	if (auto *boss = HandyManModule::GetBoss(HandymanTrials::Giant))
		Find<RewardList>("Rewards")->Show(HandyManModule::GetRewards(*boss));
}
