#include "game/modes/ranks/RankRewards.h"

#include "game/app/MainApp.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/guide/GuidePanel.h"

void RankRewards::Claim(int list) {
	if (!MainApp::Me || !MainApp::Me->IsCanStart) return;
	// An earlier hero's reward would cover what the tutorial's hand points at. It waits for the next visit.
	if (GuidePanel::Me) return;
	const Json &rewards = Ranking::Of(list).Rewards;
	if (rewards.Size() == 0) return;
	Open<LoadingPanel>();
	ServicesDataMethod::getReward(list, rewards[0]["matchID"].Int());
}
