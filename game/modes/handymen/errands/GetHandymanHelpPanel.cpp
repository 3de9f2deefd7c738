/*
 * Sends the player to where more helpers can be had: the shop, the hiring page or a chest. Created
 * looks once for a chest that holds a missing helper; the outcome settles both the texts and what
 * the second button opens. Each way closes this dialog after opening the next panel.
 */
#include "game/modes/handymen/errands/GetHandymanHelpPanel.h"

#include "game/app/Words.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/chests/HandymanChestsPanel.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "tables/box_def.h"
#include "tables/partner_def.h"

COMPONENT_NAME(GetHandymanHelpPanel)
SCREEN(GetHandymanHelpPanel, .taps = Screen::Guided)

static bool MayHold(const CSV::box_def &chest, int helper) {
	for (int i = 0; i < chest.item_types().size(); i++)
		if (chest.item_types()[i] == PropType::Handyman && chest.item_ids()[i] == helper) return true;
	return false;
}

/// Where whoever is still missing may be; null as long as somebody can be hired.
static const CSV::box_def *ChestOfLastHelper() {
	const CSV::box_def *found = nullptr;
	for (const auto &helper : CSV::partner_def::ms_table) {
		// Only workers who are not here yet matter.
		if (!HandyManModule::IsWorker(helper.id()) || HandyManModule::GetHandymanByID(helper.id())) continue;
		const CSV::box_def *holding = nullptr;
		// There is no break, so the last chest in the table that may hold the helper wins.
		for (const auto &chest : CSV::box_def::ms_table)
			if (MayHold(chest, helper.id())) holding = &chest;
		// One missing helper who is in no chest is enough to point to hiring instead. If all
		// missing ones are in chests, the chest of the last of them is returned; if nobody is
		// missing, null.
		if (!holding) return nullptr;
		found = holding;
	}
	return found;
}

static void ShowChest(const CSV::box_def &chest) {
	if (auto chests = Open<HandymanChestsPanel>()) chests->Init(chest);
}

static void ShowHiring() {
	constexpr int Hiring = 2;
	if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店, Hiring);
}

void GetHandymanHelpPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Shop", [this] {
		if (auto shop = Open<ShopPanel>()) shop->Init(1, 1, 0);
		LoadPanel::ClosePanel(node);
	});
	auto *chest = ChestOfLastHelper();
	// Otherwise the texts of the layout stay, and the button leads to hiring.
	if (chest) {
		enum : int { Chests = 1559, OneIsInAChest = 16400 };
		SetText("Desc", Word(OneIsInAChest));
		SetText("HandymanShop/Text", Word(Chests));
	}
	OnClick("HandymanShop", [this, chest] {
		chest ? ShowChest(*chest) : ShowHiring();
		LoadPanel::ClosePanel(node);
	});
}
