#pragma once

#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Shows what the museum's rank lists have paid, a page for each list.
class MuseumRankRewardPanel : public Dialog<MuseumRankRewardPanel> {
public:
	void Init(std::vector<MuseumRanks::Reward> rewards);
	void Created() override;

private:
	void OnClose();
	void Turn(int pages);
	void InitReward();

	std::vector<MuseumRanks::Reward> rewards;
	int page = 0;
};

}
