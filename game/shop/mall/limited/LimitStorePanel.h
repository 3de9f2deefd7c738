#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The chest store: five chests a week, one of them free.
class LimitStorePanel : public Dialog<LimitStorePanel, ShopView> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	static void OnClickDraw();
	void OnCloseChestDataUI();

private:
	void Loading();
	/// Again and again until the service has told them.
	void AskForChests();
	void InitChest();
	void AddChest(int id);
	void InitChestDataUI(int ChestID);
	void OnClickChestPreviewSwitch();
	void OnClickBuy();

	int PreviewChestID = 0, PreviewSwitchMultiple = 0;
	double loadingSince = 0, nextQuestion = 0; ///< real seconds
};
