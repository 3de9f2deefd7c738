#pragma once

#include "game/modes/festivals/holiday/FestivalTrade.h"
#include "game/shop/mall/ShopView.h"

/// Where festival items are traded: in rows, as cards, or in layers that open one after the other. Part of
/// FestivalPanel.
class FestivalTradePage : public ShopView {
public:
	void Created() override;
	void Init(int shop);

private:
	enum Layout { Rows = 1, Cards, Layers };

	void ShowFunds();
	void ShowLayers();
	void ShowTrade(const NodeRef &entry, const FestivalTrade &trade);
	void OnClickTrade(const FestivalTrade &trade);
	void OnClickUnLock(const FestivalTrade &trade);

	int shop = 0, layout = 0;
	int ClickExchangeLayer = 0, MaxExchangeLayer = 0; ///< the layer on show, and the highest that is open
};
