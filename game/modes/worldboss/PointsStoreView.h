#pragma once

#include "game/modes/worldboss/PointsStore.h"
#include "game/shop/mall/ShopView.h"

/// What the screens of the stores for coins share, and layouts fill with <pointsstore>: the goods, the chosen one with
/// its price and limit, and how many are bought.
class PointsStoreView : public ShopView {
public:
	void Created() override;

protected:
	/// Shows the goods of that `mall_id`, and chooses the first.
	void ShowStore(int store);

	int mostAtOnce = 100;
	bool keepsCount = false; ///< when other goods are chosen

private:
	void Choose(const PointsStore::Row &goods);
	void Refresh();
	std::string LimitText() const;

	const PointsStore::Row *chosen = nullptr;
};
