#pragma once

#include "game/shop/mall/pages/MallPage.h"

/// The function goods, and the diamond shop's lists of the day, the week and all times.
class GoodsPage : public MallPage {
public:
	void Created() override;
	void Frame() override;
	void Select(int tab, int subTab, int goods) override;
	void Refresh() override;
	bool OffersRecovery() const override { return !IsDrawn(); }
	/// Whether that list of the diamond shop has its special goods, unseen and unbought.
	static bool HasNews(int subTab);

private:
	int Type() const;
	bool IsDrawn() const;
	std::vector<int> Listed();
	void ShowChosen() override;
	int AccessPrice() const;
	bool InitBuyAccessUI();
	void OnClickRefresh();
	void UpdateShopUpdateTime();

	bool hadNews = false; ///< when the player came to this list
};
