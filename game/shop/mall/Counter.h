#pragma once

#include "game/shop/Goods.h"
#include "game/shop/mall/ShopView.h"

/// Where one good is looked at and bought: what it is, what is in it, how many, and the total. Layouts place it with
/// <counter>.
class Counter : public ShopView {
public:
	int endless = 100;       ///< pieces at once of goods without a limit
	bool offersTopUp = true; ///< when the diamonds are short
	FIELDS(endless, offersTopUp)
	/// Called first when the player wants to buy what is still to be had; true when it has dealt with that.
	std::function<bool()> intercept;

	void Created() override;
	/// Hides itself for goods that do not exist. Those that are shown already keep the count that was chosen, until
	/// they are bought.
	void Show(int type, int id);
	void SetHint(std::string hint) { SetText("Hint", std::move(hint)); }

private:
	void ShowTotal();
	void OnClickBuy();

	Goods goods;
};
