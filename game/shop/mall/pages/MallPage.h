#pragma once

#include "game/shop/mall/ShopView.h"

/// One page of the mall.
class MallPage : public ShopView {
public:
	/// With goods 0 what was chosen under that tab before is chosen again, or else the first that it lists.
	virtual void Select(int tab, int subTab, int goods);
	virtual void Refresh() {}
	/// Whether it sells what a store can restore.
	virtual bool OffersRecovery() const { return false; }

protected:
	/// Fills "List" with these goods, and chooses one of them.
	void ListGoods(int type, const std::vector<int> &ids);
	virtual void ShowChosen() {}
	/// Empty for goods that are not listed.
	NodeRef EntryOf(int id) const;

	int tab = 0, subTab = 0, chosen = 0;

private:
	bool isNew = false;
};
