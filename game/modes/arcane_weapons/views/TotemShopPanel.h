#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class addition_attribute_shop_def;
}

namespace Entry {

/// Sells arcane weapons and what they take, each only so many times.
class TotemShopPanel : public Dialog<TotemShopPanel> {
public:
	void Created() override;

private:
	void InitLeft();
	void InitRight();
	void OnBuy();
	static int MaxNum(const CSV::addition_attribute_shop_def &row);
	static void Grant(const CSV::addition_attribute_shop_def &row, int count);

	int selectID = 0;
};

/// The one exchange of totem fragments for a legendary weapon.
class TotemExchangePanel : public Dialog<TotemExchangePanel> {
public:
	void Created() override;

private:
	void OnExchange();
};

} // namespace Entry
