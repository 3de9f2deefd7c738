#pragma once

#include "game/items/rewards/RewardPages.h"
#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Shows what the museum's rank lists have paid, a page for each list.
class MuseumRankRewardPanel : public Dialog<MuseumRankRewardPanel, RewardPages> {
public:
	void Init(std::vector<MuseumRanks::Reward> rewards);

private:
	void ShowPage(size_t page) override;
	void OnClose() override;

	std::vector<MuseumRanks::Reward> rewards;
};

}
