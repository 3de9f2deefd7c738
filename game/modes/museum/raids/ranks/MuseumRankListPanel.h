#pragma once

#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/modes/ranks/RankScreen.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// Who has the finest collection, and who raids best: this week and this month. The others can be visited.
class MuseumRankListPanel : public Dialog<MuseumRankListPanel, RankScreen> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	int Row() const override { return MuseumRanks::RowOf(list); }
	void ClaimRewards() override { MuseumRanks::Claim(); }
	void ShowRow(NodeRef item, const RankRow &row) override;
	void Choose(int next);

	int list = MuseumRanks::Collections;
};

}
