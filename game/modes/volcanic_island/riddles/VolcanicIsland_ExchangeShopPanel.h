#pragma once

#include "game/shop/mall/traders/MerchantView.h"
#include "game/ui/dialogs/Dialog.h"

namespace VolcanicIsland {

/// The island's trader, who has two shops. What he has given away counts for good.
class VolcanicIsland_ExchangeShopPanel : public Dialog<VolcanicIsland_ExchangeShopPanel, MerchantView> {
public:
	void Created() override;
	void Init(int widgetID);

private:
	void Exchanged(const Merchant::Row &offer) override;
	/// The first shop is for the road, the second for home.
	void OnClickTopButton(bool isNewMap);

	int widgetID = 0;
};

} // namespace VolcanicIsland
