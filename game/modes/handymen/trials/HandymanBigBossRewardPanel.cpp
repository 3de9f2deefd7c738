/*
 * Shows what the next victory over the giant boss pays, read once when the panel is created, and
 * closes on either of its two buttons.
 */
#include "game/modes/handymen/trials/HandymanBigBossRewardPanel.h"

#include "game/items/rewards/RewardList.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(HandymanBigBossRewardPanel)
SCREEN(HandymanBigBossRewardPanel, .taps = Screen::Guided)

void HandymanBigBossRewardPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	Find<RewardList>("Rewards")->Show(HandyManModule::GetRewards(HandyManModule::Giant));
}
