#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// The weekly shop. It lies over the mall as one of its pages.
class LimitShopV3Panel : public Dialog<LimitShopV3Panel, ShopView> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	void InitContent();
	/// Shows the goods where the mall sells them; false when it does not.
	static bool GoToShop(int shopType, int shopID);

private:
	void AskForStage();
	void InitShop();
	void AddPage(int index);
	void SetTime(const std::string &time);
	void OnClickBuy(int index);
	void OnClickPack(int index);
	static void OnClickGoods(int type, int id);

	std::string saying; ///< of the shopkeeper, for this visit
	double nextQuestion = 0;
};
