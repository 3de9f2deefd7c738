/*
 * Shows the goods that each pool's points can buy, filtered by two choices: the pool and the page
 * within it. Both are kept in fields, and a change of either runs Refresh, which rebuilds tabs,
 * pages and cells from the tables. A purchase goes through SalvageTrades and then refreshes the
 * open panel, so that limits and points are current.
 */
#include "game/shop/salvage/SalvageExchangePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/dialogs/AskIfNeedless.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/ShopView.h"
#include "game/shop/salvage/SalvagePanel.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/ui/dialogs/Dialog.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/lucky_draw.h"
#include "tables/lucky_draw_page.h"
#include "tables/lucky_draw_shop.h"

COMPONENT_NAME(SalvageExchangePanel)

namespace {
enum { NoneLeft = 2380, HandymanAgain = 2976 };
// The item id of a pool's points is 500 plus the pool's id, so pool 3 uses item 503.
constexpr int BeforePoolPoints = 500;
} // namespace

void SalvageExchangePanel::Created() {
	SalvageTrades::BeginMonth();
	// The panel may stay open into a new month, so the monthly record is checked again before the
	// limits are redrawn.
	UpdateChains::dateChanged->Add(*this, [this] {
		SalvageTrades::BeginMonth();
		Refresh();
	});
	ClosesOn("Ret");
}

void SalvageExchangePanel::Hidden() {
	Dialog::Hidden();
	// Points and items may have changed here, and the salvage screen need not be there.
	if (SalvagePanel::Me) SalvagePanel::Me->UpdateCount();
}

void SalvageExchangePanel::Init(int ShopID) {
	ClickShopTagID = ShopID;
	// Pages belong to a pool, so another pool starts at its first page.
	ClickProductType = 1;
	Refresh();
	ScrollTo("List", 1);
}

void SalvageExchangePanel::Refresh() {
	for (const char *list : {"Tags", "Pages", "List"}) Empty(list);
	for (const auto &pool : CSV::lucky_draw::ms_table) {
		if (pool.is_show() != 1) continue;
		// Only pools that are shown get this far, so 0 resolves to the first visible one.
		if (!ClickShopTagID) ClickShopTagID = pool.id();
		NodeRef tab = AddEntry("Tags", pool.id());
		PutTab(tab, DescFormat::GetDesc(pool.name()), pool.id() == ClickShopTagID);
		Tap(tab, "", [this, id = pool.id()] { Init(id); });
	}
	// A pool without a row here simply gets no page tabs.
	auto *pages = CSV::lucky_draw_page::Get(ClickShopTagID);
	for (int page = 1; pages && page <= pages->shop_page_num(); page++) {
		NodeRef tab = AddEntry("Pages", page);
		// Pages count from 1, their names from 0.
		PutTab(tab, DescFormat::GetDesc(pages->shop_page_name()[page - 1]), page == ClickProductType);
		Tap(tab, "", [this, page] { ClickProductType = page, Refresh(), ScrollTo("List", 1); });
	}
	Find<Purse>("Points")->id = BeforePoolPoints + ClickShopTagID;
	for (const auto &goods : CSV::lucky_draw_shop::ms_table)
		if (goods.lucky_draw_shop_id() == ClickShopTagID && goods.lucky_draw_shop_type() == ClickProductType)
			AddGoodsCell(goods);
}

void SalvageExchangePanel::AddGoodsCell(const CSV::lucky_draw_shop &goods) {
	NodeRef cell = AddEntry("List", goods.id());
	int left = SalvageTrades::GetClickItemMaxNum(goods), limit = goods.lucky_draw_limit_times();
	PutItem(cell->At("Item"), goods.lucky_draw_item_type(), goods.lucky_draw_item_id(), goods.lucky_draw_item_num());
	Put(cell, "Name", PropModule::GetPropName(goods.lucky_draw_item_type(), goods.lucky_draw_item_id()));
	// A negative rest means no limit. Otherwise the text shows what was used: a limit of 5 with 3
	// left reads (2/5).
	Put(cell, "Limit",
	    left < 0    ? Word(Words::NoBuyingLimit)
	    : left == 0 ? Word(NoneLeft)
	                : Format("({0}/{1})", limit - left, limit));
	PutPrice(cell->At("Buy"), {.priceType = PriceType::Points,
	                           .price = goods.lucky_draw_cost_num(),
	                           .item = {goods.lucky_draw_cost_type(), goods.lucky_draw_cost_id()}});
	cell->At("Buy")->Show(left != 0);
	Tap(cell, "Buy", [&goods] { OnClickExBtn(goods); });
}

// Static, because the answer to a question may arrive when the panel is gone; the callback looks
// up Me instead of holding this.
void SalvageExchangePanel::OnClickExBtn(const CSV::lucky_draw_shop &goods) {
	if (!SalvageTrades::CanExchange(goods)) return;
	auto exchange = [&goods] {
		SalvageTrades::Exchange(goods);
		if (Me) Me->Refresh();
	};
	// A handyman already owned calls for a question of its own; other goods go through the general
	// check for needless ones.
	bool isRepeat = goods.lucky_draw_item_type() == PropType::Handyman &&
	                PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(goods.lucky_draw_item_id()));
	isRepeat ? Ask(Word(Words::Note), Word(HandymanAgain), exchange)
	         : AskIfNeedless(goods.lucky_draw_item_type(), goods.lucky_draw_item_id(), exchange);
}
