#include "game/shop/mall/limited/LimitShopV3Panel.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/limited/LimitShopData.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/ui/LoadPanel.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/transparent_box_def.h"

#include <algorithm>

COMPONENT_NAME(LimitShopV3Panel)

namespace {

enum Texts { FirstSaying = 3376, TimeLeft = 3382, WasBefore = 6305, SoldOut = 6308 };

LimitShopData &Offer() { return *NewLimitStoreData::newLimitStoreData_V3; }

std::vector<Goods> GoodsOn(int index) {
	std::vector<Goods> all;
	if (auto page = Offer().goodsDic.find(index); page != Offer().goodsDic.end())
		for (auto [type, id] : page->second)
			if (auto goods = Goods::Find(type, id)) all.push_back(*goods);
	return all;
}

/// Empty unless the page is cheaper than its goods.
std::string FullPrice(const Purchase &page) {
	int64_t sum = 0;
	for (const Goods &goods : GoodsOn(page.id)) sum += goods.price;
	return sum > page.price ? Format(Word(WasBefore), sum) : "";
}

/// The tabs of the mall where the goods are sold; 0 for none.
std::pair<int, int> TabsOf(const Goods &goods) {
	constexpr int OfMallType[] = {1, 5, 2, 3, 4};
	switch (goods.type) {
	case ShopType::Function:
		return goods.kind >= 1 && goods.kind <= 5 ? std::pair(2, OfMallType[goods.kind - 1]) : std::pair(0, 0);
	case ShopType::VIP: return {1, 2};
	case ShopType::Diamond: {
		int list = CSV::system_mall_diamond_def::Get(goods.id)->goods_type();
		return {goods.priceType == PriceType::Money && list >= ShopData::Day && list <= ShopData::Normal ? 3 : 0,
		        list - 1};
	}
	case ShopType::Appearance: return {4, CSV::system_mall_appear_def::Get(goods.id)->goods_type()};
	case ShopType::Recharge: return {5, 1};
	case ShopType::Package: return {1, 1};
	default: return {};
	}
}

} // namespace

void LimitShopV3Panel::Created() {
	HidesOn("Details", {"Ret"});
	SetText("Saying", Word(FirstSaying + RandomUtil::Range(0, 2)));
	PurchaseDropModule::OnDelivered(*this, [this](int, int) { InitContent(); });
}

void LimitShopV3Panel::FirstFrame() {
	InitContent();
	Offer().TryUpdateInfo([] {
		if (Me) Me->InitContent();
	});
}

void LimitShopV3Panel::Frame() {
	SetText("Time", Word(TimeLeft) + Word(Words::Colon) +
	                    TimeFormat::GetTimeFormat_2(std::max<int64_t>(Offer().GetRemainingTime(), 0), "日时分", ""));
}

void LimitShopV3Panel::InitContent() {
	NewLimitStoreData::OfGame().InitStage();
	Empty("List");
	for (int index = 1; index <= LimitShopData::Pages; index++) AddPage(index);
}

void LimitShopV3Panel::AddPage(int index) {
	if (!CSV::transparent_box_def::Find(index)) return;
	Purchase page = *Purchase::Of(ShopType::BlindBox, index);
	std::vector<Goods> goods = GoodsOn(index);
	NodeRef card = AddEntry("List", index);
	Put(card, "Name", goods.size() == 1 ? DescFormat::GetDesc(goods[0].name) : page.name);
	if (const Sprite *own = goods.size() == 1 ? IconOf(goods[0]) : nullptr) Put(card, "Icon", own);
	Put(card, "Before", FullPrice(page));
	Put(card, "Buy/Text", Offer().IsPurchased(index) ? Word(SoldOut) : page.PriceText());
	card->Find<Button>("Buy")->usable = !Offer().IsPurchased(index);
	Tap(card, "Buy", [this, index] { OnClickBuy(index); });
	Tap(card, "Icon", [this, index] { OnClickPack(index); });
}

void LimitShopV3Panel::OnClickBuy(int index) {
	At("Details")->Show(false);
	Purchase::Of(ShopType::BlindBox, index)->Ask([index] { Offer().Buy(index); });
}

void LimitShopV3Panel::OnClickPack(int index) {
	Purchase page = *Purchase::Of(ShopType::BlindBox, index);
	At("Details")->Show(true);
	SetText("Details/Title", page.name);
	SetText("Details/Before", FullPrice(page));
	SetText("Details/Buy/Text", page.PriceText());
	Find<Button>("Details/Buy")->usable = !Offer().IsPurchased(index);
	Tap(node, "Details/Buy", [this, index] { OnClickBuy(index); });
	Empty("Details/List");
	for (const Goods &goods : GoodsOn(index)) {
		NodeRef entry = AddEntry("Details/List", goods.id);
		Put(entry, "Icon", IconOf(goods) ? IconOf(goods) : RecommendModule::GetSprite(goods.type, goods.id));
		Put(entry, "Name", DescFormat::GetDesc(goods.name));
		Tap(entry, "", [type = goods.type, id = goods.id] { OnClickGoods(type, id); });
	}
}

void LimitShopV3Panel::OnClickGoods(int type, int id) {
	Goods goods = *Goods::Find(type, id);
	if (auto [tab, subTab] = TabsOf(goods); tab) {
		if (auto shop = ::Open<ShopPanel>()) shop->Init(tab, subTab, id);
	} else if (auto items = ShopModule::GetShopDrop(type, id); !items.empty()) {
		if (auto list = ::Open<ShowRewardPanel>()) list->Init(DescFormat::GetDesc(goods.name), items, 0, "", nullptr);
	}
}
