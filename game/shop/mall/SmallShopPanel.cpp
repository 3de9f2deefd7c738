#include "game/shop/mall/SmallShopPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/Counter.h"
#include "game/shop/mall/Stock.h"
#include "tables/small_mall.h"

using namespace ShopRecords;

COMPONENT_NAME(SmallShopPanel)

namespace {
enum Texts { FirstTitle = 6310, TimeLeft = 3382, SoldOut = 6308 };
constexpr int Tabs = 3, BesideCounter = 2; ///< page_type; the others are cards

const CSV::small_mall *FirstRowOf(int page) {
	for (const auto &row : CSV::small_mall::ms_table)
		if (row.page_id() == page) return &row;
	return nullptr;
}

void NoteVisit(SmallShopType shop) {
	int today = TimeFormat::GetNowDay();
	switch (shop) {
	case SmallShopType::帮工商店: PlayerData::Me->handyManSystem->LookShopDay = today; break;
	case SmallShopType::伙伴商店: PlayerData::Me->handyManSystem->LookPetShopDay = today; break;
	case SmallShopType::家园入侵商店: PlayerData::Me->homeInvasion->LookShopDay = today; break;
	case SmallShopType::科技迷城商店: GameInfoData::Me->technologySystem->LookShopDay = today; break;
	case SmallShopType::秘器: break;
	}
}
} // namespace

void SmallShopPanel::Created() {
	if (GameShop().DayShopListClearTime < TimeFormat::GetNowDay()) GameShop().DayShopList.clear();
	GameShop().DayShopListClearTime = TimeFormat::GetNowDay();
	ClosesOn("Ret");
	for (int tab = 1; tab <= Tabs; tab++)
		OnClick(Format("Tabs/{0}", tab), [this, tab] {
			ClickTag = tab;
			ClickShopID = 0;
			ResetUIState();
		});
	PurchaseDropModule::OnDelivered(*this, [this](int, int) { ResetUIState(); });
}

void SmallShopPanel::Init(SmallShopType shopType) {
	ThisShopType = shopType;
	ClickTag = 1;
	ClickShopID = 0;
	SetText("Title", Word(FirstTitle + int(shopType)));
	At("Points")->Show(shopType == SmallShopType::科技迷城商店);
	At("Vouchers")->Show(shopType != SmallShopType::科技迷城商店);
	NoteVisit(shopType);
	ResetUIState();
}

int SmallShopPanel::PageID(int tab) const { return (int(ThisShopType) + 1) * 100 + tab; }

void SmallShopPanel::ResetUIState() {
	for (int tab = 1; tab <= Tabs; tab++) {
		auto *first = FirstRowOf(PageID(tab));
		At(Format("Tabs/{0}", tab))->Show(first);
		if (first) PutTab(At(Format("Tabs/{0}", tab)), DescFormat::GetDesc(first->page_name()), tab == ClickTag);
	}
	auto *first = FirstRowOf(PageID(ClickTag));
	bool hasCounter = first && first->page_type() == BesideCounter;
	At("List")->Show(hasCounter);
	At("Cards")->Show(!hasCounter);
	Empty("List");
	Empty("Cards");
	for (const auto &row : CSV::small_mall::ms_table) {
		if (row.page_id() != PageID(ClickTag) || row.is_disp() != 1) continue;
		Goods goods = *Goods::Find(ShopType::SmallMall, row.id());
		if (hasCounter && !ClickShopID) ClickShopID = goods.id;
		hasCounter ? void(AddGoods("List", goods, [this, id = goods.id] { Choose(id); })) : AddCard(goods);
	}
	Choose(ClickShopID);
}

void SmallShopPanel::Choose(int id) {
	Mark("List", ClickShopID = id);
	Find<Counter>("Counter")->Show(ShopType::SmallMall, id);
}

void SmallShopPanel::AddCard(const Goods &goods) {
	NodeRef card = AddEntry("Cards", goods.id);
	Purchase purchase = *Purchase::Of(goods.type, goods.id);
	Stock stock = Stock::Of(goods);
	Put(card, "Icon", IconOf(goods));
	Put(card, "Name", purchase.name);
	Put(card, "Desc", DescFormat::GetDesc(goods.desc));
	Put(card, "Limit", stock.Text());
	Put(card, "Buy/Text", stock.IsOut() ? Word(SoldOut) : purchase.PriceText());
	PutLabel(card, "Discount", goods.hasDiscount && !stock.IsOut() ? goods.discount : "");
	ShowContents(Format("Cards/Viewport/Content/{0}/Contents", goods.id), goods);
	Tap(card, "Buy", [purchase, stock] {
		if (stock.Check(1) && purchase.CheckFunds()) Confirm(purchase);
	});
}

void SmallShopPanel::Confirm(const Purchase &purchase) {
	bool isReported = Me && Me->ThisShopType == SmallShopType::科技迷城商店;
	purchase.Ask([purchase, isReported] {
		if (purchase.Pay() && isReported)
			TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "商店购买", purchase.name);
	});
}

void SmallShopPanel::Frame() {
	if (ThisShopType != SmallShopType::秘器 || !ClickShopID) return;
	int64_t left = Entry::ArcaneWeaponWarehouse::SecondsLeft(ClickShopID);
	Find<Counter>("Counter")->SetHint(
	    left ? Word(TimeLeft) + Word(Words::Colon) + TimeFormat::GetTimeFormat_2(left, "时分秒", ":") : "");
}
