/*
 * Sells a single package for real money and closes itself as soon as it can't be bought any more.
 * FirstFrame fills the screen and listens for deliveries; on opening and after each delivered
 * package, UpdatePurchaseState asks GetMaxBuyNum whether one is left.
 */
#include "game/shop/offers/FirstChargePanel.h"

#include "game/app/text/DescFormat.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/LoadPanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/system_mall_package_def.h"

COMPONENT_NAME(FirstChargePanel)

Global<bool> FirstChargePanel::isOffered;

static void Report(std::string_view what) { TalkingDataMoudle::GameMonitorByKeyValuePair("首充礼包", what, "*"); }

int FirstChargePanel::GetMaxBuyNum() {
	auto *row = CSV::system_mall_package_def::Get(ShopID);
	// A limit of 0 or less is returned as it stands and a missing row gives 0; the panel closes on
	// either, as it needs at least 1.
	if (!row || row->limit_buy_times() <= 0) return row ? row->limit_buy_times() : 0;
	if (ShopModule::ShopIsHave(ShopType::Package, ShopID)) return 0;
	// Packages of type 1 are counted by another counter than the rest. With a limit of 1 and 1
	// bought, 0 is left.
	auto bought = row->package_type() == 1 ? PurchaseDropModule::GetBuyNum : PurchaseDropModule::GetExpendsBuyNum;
	return std::max(0, row->limit_buy_times() - bought(ShopType::Package, ShopID));
}

void FirstChargePanel::FirstFrame() {
	auto goods = Goods::Find(ShopType::Package, ShopID);
	if (!goods) return OnClose();
	SetText("Buy/Text", Selling::PriceTag(PriceType::Money, goods->price));
	SetText("Desc", DescFormat::GetDesc(goods->desc));
	ItemCells::Show(At("Viewport/Content/Item"), ShopModule::GetShopDrop(ShopType::Package, ShopID));
	OnClick("Buy", OnClickPurchase);
	OnClick("Ret", OnClose);
	PurchaseDropModule::delivered->Add(*this, [this](int type, int) {
		if (type != ShopType::Package) return;
		Report("购买成功");
		UpdatePurchaseState();
	});
	Report("打开界面");
	UpdatePurchaseState();
}

void FirstChargePanel::UpdatePurchaseState() {
	if (GetMaxBuyNum() >= 1) return;
	if (MainPanel::Me) MainPanel::Me->UpdateFirstCharge();
	OnClose();
}

void FirstChargePanel::OnClickPurchase() {
	ServicesDataMethod::SpecialRequire([] {
		auto purchase = Purchase::Of(ShopType::Package, ShopID);
		// Does nothing while another payment runs, and reports the click only if Pay() accepts it.
		if (purchase && !Selling::IsPaying() && purchase->Pay()) Report("点击购买");
	});
}

void FirstChargePanel::OnClose() {
	// Both names are closed, since the layout may be shown under either.
	LoadPanel::ClosePanel("FirstChargePanel");
	LoadPanel::ClosePanel("NewRecommendPanel");
}
