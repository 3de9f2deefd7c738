#pragma once

#include "game/modes/festivals/GoodCards.h"

/// A shop of the festival: one good at a time, a list, a list with gifts to choose, or packages. Part of FestivalPanel.
class FestivalShopPage : public GoodCards {
public:
	enum Layout { OneByOne = 1, Listed, WithGifts, Packages };

	void Created() override;
	void Init(int shop);

private:

	void ShowWithGift(const NodeRef &entry, const CSV::holiday_mall &row);
	/// How many are left; -1 without a limit.
	int Left(const CSV::holiday_mall &row) const;
	void Turn(int by);
	void OnClickBuyBtn(int product);

	void InitOptionalUI(int product);
	void OnClickGift(int index);

	int shop = 0, layout = 0;
	int ShowShopTage = 0; ///< the good that is shown, where it is one at a time
	std::vector<const CSV::holiday_mall *> ProductList;
	int OptionalProductID = 0;
};
