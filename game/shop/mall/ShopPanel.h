#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

class MallPage;

/// The mall: five tabs with their sub-tabs, each of which shows one of the pages in the folder beside this file.
class ShopPanel : public Dialog<ShopPanel, ShopView> {
public:
	enum Tab { Offers = 1, Functions, DiamondShop, Looks, TopUp };
	enum SubTabOfOffers { Packages = 1, Card, WeeklyShop, Bank };

	void Created() override;
	void Frame() override;
	/// Shows the page of a pair of tabs, and there the goods with that number. The top-up with sub-tab 0 stands alone.
	void Init(int TipsID, int TipsType, int ShopID);
	/// Opens it at the look or role that the player was looking at elsewhere.
	static void OpenAt(int tab, int subTab, int propType, int propID);
	/// For a player who is short of diamonds.
	static void OpenTopUp();
	/// Stands in the place of the weekly shop when the way to that is hidden.
	void InitContentType_2() { ShowPage("Store", 0); }
	/// Shows the present page anew.
	void ResetShopInfo();
	void OnClose();

	/// Asks the player, and pays once the game service has shown that it is there.
	static void InitConfirmedUI(const Purchase &purchase);
	/// Restores purchases, which one store can do.
	static void OnClickRecover();

	// Of the first payment and the offer for a limited time, which have no page
	static void OnClickBuyBeginnerbag(int number);
	static void OnClickBuyLimitBag();
	static void OnClickMaterial(int ShopType, int ShopID, int number);
	static void OnClickPurchasedInfo();

private:
	void ShowPage(std::string_view name, int ShopID);
	void ShowTabs();
	void ShowRecovery();
	bool IsWeeklyShop() const;
	const char *PageName() const;

	int ClickTips = Offers, ClickTipsType = 1;
	Ref<MallPage> page;
};
