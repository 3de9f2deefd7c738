#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The pack for the first payment: a screen of its own, or a layout of NewRecommendPanel.
class FirstChargePanel : public Panel {
public:
	static constexpr int ShopID = 3900; ///< among the mall's packages

	static Global<bool> isOffered; ///< on the main screen; nothing in the game switches it on
	static bool IsShow() { return isOffered; }
	static int GetMaxBuyNum();

	void FirstFrame() override;

private:
	void UpdatePurchaseState();
	static void OnClickPurchase();
	static void OnClose();
};
