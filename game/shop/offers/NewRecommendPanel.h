#pragma once

#include "game/shop/offers/NewRecommendPack.h"
#include "game/shop/offers/OfferPanel.h"

namespace CSV {
class sales_package_def;
}

/// Sells a pack that the main screen offers: on the usual cards, or in the layout "Special/N" that its row names.
class NewRecommendPanel : public OfferPanel {
public:
	static Global<Ref<NewRecommendPanel>> Me;

	int openMode = 1; ///< any other flies out of the pack's icon
	FIELDS(openMode)

	void Init(std::shared_ptr<NewRecommendPack> pack, NodeRef icon);
	/// Opens the mall where an item of a pack is sold. False when it is nowhere.
	static bool GoToShop(const recommendPackUnit &item);

	void Created() override;
	void Frame() override;

private:
	bool TakePacks();
	void ShowSpecial(NodeRef layout);
	void ShowPack(NodeRef place, Pack pack);
	void ShowGoods(NodeRef place, const recommendPack &pack) const;
	void Confirm(const recommendPack &pack) override;
	void PurchaseSuccess(Pack pack) override;
	void Report(Moment moment, const recommendPack &pack) const override;

	std::shared_ptr<NewRecommendPack> newRecommendPack;
	const CSV::sales_package_def *row = nullptr;
};
