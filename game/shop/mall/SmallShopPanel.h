#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

enum class SmallShopType : int { 帮工商店, 伙伴商店, 家园入侵商店, 科技迷城商店, 秘器 };

/// A shop that belongs to one feature, with up to three pages of small_mall. A page lists its goods beside the counter,
/// or shows them as cards.
class SmallShopPanel : public Dialog<SmallShopPanel, ShopView> {
public:
	void Created() override;
	void Frame() override;
	void Init(SmallShopType shopType);
	void ResetUIState();
	/// Asks the player, and pays.
	static void Confirm(const Purchase &purchase);

private:
	int PageID(int tab) const;
	void AddCard(const Goods &goods);
	void Choose(int id);

	SmallShopType ThisShopType = SmallShopType::伙伴商店;
	int ClickTag = 1, ClickShopID = 0;
};
