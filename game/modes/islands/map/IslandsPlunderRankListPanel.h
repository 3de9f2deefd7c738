/*
 * Gives RankScreen what is particular to the islands: the row, and how long the list stays good.
 */
#pragma once

#include "game/modes/ranks/RankScreen.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// The islands' ranking.
class IslandsPlunderRankListPanel : public Dialog<IslandsPlunderRankListPanel, RankScreen> {
public:
	void Created() override;

private:
	int Row() const override { return 13; }
	// The same span as ListGoodFor on the map.
	double GoodFor() const override { return 600; }
};

} // namespace IslandsPlunder
