#pragma once

#include "game/app/Singleton.h"
#include "game/modes/tournament/TournamentRewards.h"

namespace PeakPVP {

/// Shows what cups have paid, a page for each. The player has it already.
class PeakPVPRankRewardPanel : public Singleton_Simple<PeakPVPRankRewardPanel> {
public:
	void Init(std::vector<TournamentRewards::Reward> rewards);
	void Created() override;

private:
	void InitReward();
	void Turn(int pages);
	void OnClose();

	std::vector<TournamentRewards::Reward> rewards;
	int page = 0;
	bool hasSeenAll = false;
};

} // namespace PeakPVP
