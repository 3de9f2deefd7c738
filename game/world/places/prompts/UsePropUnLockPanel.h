#pragma once

#include "game/items/PropInfo.h"
#include "game/items/costs/Costs.h"
#include "game/world/places/PlacePanel.h"

struct NoviceBenefitShopInfo;

/// Asks for items that open something on a scene, and may offer a pack that has them.
class UsePropUnLockPanel : public PlaceDialog<UsePropUnLockPanel> {
public:
	/// The callback runs when the items are paid. The last is a row of novice_benefits_def, or 0.
	void Init(std::string Title, std::string Desc, std::string buttonName, const Sprite *showIcon, const PropInfo &prop, std::function<void()> callback, int NoviceBenefitPushID);

	void Created() override;

private:
	void ShowCost();
	void OfferPack(int row);
	void ShowPack();

	Cost cost;
	std::shared_ptr<NoviceBenefitShopInfo> pack; ///< which has the items, if there is one
};
