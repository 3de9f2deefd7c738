#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

enum class SmallShopType : int {
	帮工商店,     ///< the handymen
	伙伴商店,     ///< the pet house
	家园入侵商店, ///< the invasion
	科技迷城商店, ///< the city in the fog
	秘器          ///< arcane weapons
};

/// A shop that belongs to one feature, with up to three pages of small_mall. A page shows its goods one at a time,
/// as cards, or in a list beside the counter.
class SmallShopPanel : public Dialog<SmallShopPanel, ShopView> {
public:
	void Created() override;
	void Frame() override;
	/// With one of its goods chosen, or else the first.
	void Init(SmallShopType shopType, int tab = 1, int goods = 0);
	void ResetUIState();
	/// Asks the player, and pays.
	static void InitConfirmedUI(const Purchase &purchase);
	/// Hides the second tab until this game has bought something on the table's page 1. No shop asks for that.
	void ShowTag();

private:
	enum Layout { Nothing, OneAtATime, Cards, BesideCounter };

	int PageID(int tab) const;
	Layout GetShopUIType() const;
	std::vector<Goods> Listed() const;
	void OnClickTag(int tab);
	void SetTagImage();
	void InitShop1();
	void ScrollViewChange(int pages);
	void InitShop2();
	void FillCard(const std::string &path, const Goods &goods);
	void InitShop3();
	void OnClickType3Item(int id);
	void UpdateTime();

	SmallShopType ThisShopType = SmallShopType::伙伴商店;
	int ClickTag = 1, ClickShopID = 0;
};
