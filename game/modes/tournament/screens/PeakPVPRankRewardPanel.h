#pragma once

#include "game/items/rewards/RewardPages.h"
#include "game/modes/tournament/TournamentRewards.h"
#include "game/ui/dialogs/Dialog.h"

namespace PeakPVP {

/// Shows what cups have paid, a page for each. The player has it already.
class PeakPVPRankRewardPanel : public Dialog<PeakPVPRankRewardPanel, RewardPages> {
public:
	void Init(std::vector<TournamentRewards::Reward> rewards);

private:
	void ShowPage(size_t page) override;

	std::vector<TournamentRewards::Reward> rewards;
};

} // namespace PeakPVP
