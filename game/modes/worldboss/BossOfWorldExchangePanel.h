#pragma once

#include "game/modes/worldboss/PointsStore.h"
#include "game/shop/mall/ShopView.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The `mall_id` of its goods.
enum class ThePointsStoreType : int { 世界Boss = 1, PVP挑战 = 2, 群岛掠夺 = 3, 巅峰对决 = 5 };

/// A store that takes the coins of a rank list.
class BossOfWorldExchangePanel : public Dialog<BossOfWorldExchangePanel, ShopView>, public GuideTarget {
public:
	/// While the arena explains itself, its tutorial also points at the goods.
	void Init(ThePointsStoreType type, bool isFinishGuide);
	void Created() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	void Choose(const PointsStore::Row &goods);
	void Refresh();
	std::string LimitText() const;

	ThePointsStoreType mallType = ThePointsStoreType::世界Boss;
	const PointsStore::Row *chosen = nullptr;
};
