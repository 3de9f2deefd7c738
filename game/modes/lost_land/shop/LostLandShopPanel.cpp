/*
 * Shows the goods of one tab as a list, with the chosen one in a counter. ClickTag and ClickShopID
 * hold tab and choice, and ResetUIState rebuilds everything seen from these two. A tab click sets
 * both through Init, while a delivered purchase or a new date rebuilds the page and keeps them.
 */
#include "game/modes/lost_land/shop/LostLandShopPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/Counter.h"
#include "game/ui/Screen.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/gift_pack.h"
#include "tables/system_mall_diamond_def.h"

#include <algorithm>

COMPONENT_NAME(LostLandShopPanel)
SCREEN(LostLandShopPanel, .taps = Screen::Guided, .parts = {{"List/List", Screen::Free}})

void LostLandShopPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (int tab = Packs; tab <= Regulars; tab++)
		OnClick("Tabs/" + AsText(tab), [this, tab] {
			// A tap on the open tab is ignored, or it would lose the choice and the place in the
			// list.
			if (ClickTag != tab) Init(tab, 0);
		});
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ResetUIState(); });
	UpdateChains::dateChanged->Add(*this, [this] { // packs of another week
		Land().LookShopDay = TimeFormat::GetNowDay();
		ResetUIState();
	});
	Land().LookShopDay = TimeFormat::GetNowDay();
	ResetUIState();
}

void LostLandShopPanel::Init(int tab, int goods) {
	ClickTag = tab;
	ClickShopID = goods;
	ResetUIState();
	ScrollTo("List/List", 1);
}

std::vector<Goods> LostLandShopPanel::Listed() const {
	constexpr int OfTheLostLand = 5;
	std::vector<Goods> listed;
	auto add = [&](int type, int id) {
		if (auto goods = Goods::Find(type, id)) listed.push_back(*goods);
	};
	if (ClickTag == Regulars) {
		for (const auto &row : CSV::system_mall_diamond_def::ms_table)
			if (row.goods_type() == OfTheLostLand && row.is_disp() == 1) add(ShopType::Diamond, row.id());
	} else {
		// The numbers of Tab are also the pack types in the table: 1 for Packs, 2 for WeeklyPacks.
		for (const auto &row : CSV::gift_pack::ms_table)
			if (row.pack_type() == ClickTag) add(ShopType::GiftPack, row.id());
	}
	return listed;
}

void LostLandShopPanel::ResetUIState() {
	const std::pair<Tab, int> tabs[] = {{Packs, 1242}, {WeeklyPacks, 1243}, {Regulars, 438}};
	for (auto [tab, caption] : tabs) PutTab(At("Tabs/" + AsText(int(tab))), Word(caption), tab == ClickTag);
	// This tab can be seen only while it is open, so a click cannot lead to it; a call of Init
	// does.
	At("Tabs/" + AsText(int(WeeklyPacks)))->Show(ClickTag == WeeklyPacks);
	std::vector<Goods> listed = Listed();
	Empty("List/List");
	for (const Goods &goods : listed) AddGoods("List/List", goods, [this, id = goods.id] { Choose(id); });
	// A choice that is no longer listed falls back to the first goods. After Init(tab, 0) with
	// goods 7 and 9 listed, 7 is chosen. With an empty list the old choice stays, as there is no
	// listed[0].
	bool isListed = std::ranges::any_of(listed, [this](const Goods &goods) { return goods.id == ClickShopID; });
	Choose(isListed || listed.empty() ? ClickShopID : listed[0].id);
}

void LostLandShopPanel::Choose(int goods) {
	Mark("List/List", ClickShopID = goods);
	Find<Counter>("Counter")->Show(ClickTag == Regulars ? ShopType::Diamond : ShopType::GiftPack, goods);
}
