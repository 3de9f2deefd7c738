/*
 * Joins the shared rank screen with the arena's rows, and tells the guide where its targets lie on
 * it.
 */
#pragma once

#include "game/modes/ranks/RankScreen.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The arena's ranking.
class PVPRankListPanel : public Dialog<PVPRankListPanel, RankScreen>, public GuideTarget {
public:
	void Created() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	int Row() const override { return 10; }
	void ShowRow(NodeRef item, const RankRow &row) override;
};
