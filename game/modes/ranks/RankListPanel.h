#pragma once

#include "game/modes/ranks/RankScreen.h"
#include "game/ui/dialogs/Dialog.h"

/// The rankings: one tab with those of the week, and one with the records that last.
class RankListPanel : public Dialog<RankListPanel, RankScreen> {
public:
	int TipsID = 1; ///< the tab
	int TagID = 1;  ///< the list in it, from 1; whoever opens the screen may choose another one at once

	void Created() override;
	void FirstFrame() override;

	/// The row of rank_list_def that is shown.
	int GetRankListDefID() const;

private:
	int Row() const override { return GetRankListDefID(); }
	bool HasPeriods() const override { return TipsID == 1; }
	bool ClaimsAnyway() const override { return false; }
	void ShowRow(NodeRef item, const RankRow &row) override;
	void OnClickTips(int tab);
	void OnClickTags(int tag);
	void ShowTabs();
};
