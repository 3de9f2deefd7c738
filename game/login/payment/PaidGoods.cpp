#include "game/login/payment/PaidGoods.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/host/Stores.h"
#include "game/login/channels/DouYinEvent.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"

namespace {

constexpr ProductID SalvagePack{ShopType::Package, 2900}, NewYearPack{ShopType::Package, 3000};

void CountMoney(ProductID product) {
	int price = product.Price();
	FileSaveData &device = *FileSaveData::Me;
	device.GProperty.InvestMoney = NumFormat::Sum(device.GProperty.InvestMoney, price);
	if (AccumulatedRechargePanel::IsShow()) device.GSystem.accumulatedRecharge += price;
	TalkingDataMoudle::GamePayEventMonitor("支付_成功_" + Stores::Name(), product.Text(), float(price));
	if (product == SalvagePack) TalkingDataMoudle::GameEventMonitorNullPara("打捞礼包支付开始");
}

/// A game that is continued takes back what the login has not named as the account's. So that has to learn of what
/// is bought after it, with all that this contains.
void DeliverAsOwned(ProductID product, const std::string &orderID) {
	FileSaveData &device = *FileSaveData::Me;
	Records<ShoppingInformation> before = device.GProperty.shopInfoList;
	PurchaseDropModule::PurchaseDrop(product.type, product.id, orderID, 1, true);
	for (const auto &bought : device.GProperty.shopInfoList) {
		ProductID goods{bought->ShopType, bought->ShopID};
		bool isOfThisOrder = goods == product || !Util::ArrayContain(before, bought);
		if (isOfThisOrder) device.GSystem.LoginCallBack.ShopList[goods.Text()] = bought->Num;
	}
}

} // namespace

void PaidGoods::ReportStart(ProductID product) {
	TalkingDataMoudle::GamePayEventMonitor("支付_开始_" + Stores::Name(), product.Text(), float(product.Price()));
	if (product == SalvagePack) TalkingDataMoudle::GameEventMonitorNullPara("打捞礼包支付开始");
	if (product == NewYearPack) TalkingDataMoudle::GameEventMonitorNullPara("瑞兔呈祥元旦礼包支付开始");
	DouYinEvent::onEventPay(product.Name(), product.Text(), product.Price());
}

std::string PaidGoods::IncludeGoodsArr() {
	return NewLimitStoreData::newLimitStoreData_V3->GetPayPara_IncludeGoodsArr();
}

bool PaidGoods::Deliver(ProductID product, const std::string &orderID, const std::string &transactionID,
                        const Json &answer) {
	if (!NewLimitStoreData::OrderConfirmed(product.type, product.id, transactionID, answer["data"])) return false;
	// Before the delivery, which saves, and whose screens show the sums.
	if (product.CountsAsNewMoney()) CountMoney(product);
	DeliverAsOwned(product, orderID);
	// The service's own counts hold: a login since the payment has brought the order's share of them already.
	if (answer.Has("monthCard")) MonthCardManager::Confirmed(answer["monthCard"]);
	int &recharge = FileSaveData::Me->GSystem.accumulatedRecharge;
	recharge = answer["accumulateRecharge_6"].Int(recharge);
	int &diamonds = FileSaveData::Me->GProperty.Diamond;
	diamonds = answer["data"]["diamonds"].Int(diamonds);
	return true;
}
