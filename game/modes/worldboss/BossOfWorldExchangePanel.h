#pragma once

#include "game/modes/worldboss/PointsStoreView.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The `mall_id` of its goods. The islands have two pages: one where coins are had, and one where they are spent.
enum class ThePointsStoreType : int {
	世界Boss = 1, ///< the world boss
	PVP挑战,      ///< the arena
	群岛掠夺,     ///< the first page of the islands
	群岛商品,     ///< their second
	巅峰对决      ///< the tournament
};

/// A store that takes the coins of a rank list.
class BossOfWorldExchangePanel : public Dialog<BossOfWorldExchangePanel, PointsStoreView>, public GuideTarget {
public:
	/// While the arena explains itself, its tutorial also points at the goods.
	void Init(ThePointsStoreType type, bool isFinishGuide);
	void Created() override;
	Vec3 GetGuidePosition(int GuideID) const override;
};
