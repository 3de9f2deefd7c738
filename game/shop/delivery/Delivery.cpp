// How bought goods become the player's.

#include "game/app/MainApp.h"
#include "game/items/DropModule.h"
#include "game/login/title/SelectPeoplePanel.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/system_mall_function_def.h"
#include "tables/system_recharge_diamond_def.h"

namespace {

/// The drop that goods hold for this purchase; 0 when they give nothing.
int DropOf(int type, int id) {
	bool isFirst = PurchaseDropModule::IsFirstBuyShop(type, id);
	if (type == ShopType::Function) {
		auto *row = CSV::system_mall_function_def::Get(id);
		return row && isFirst ? row->drop_id() : 0;
	}
	if (type == ShopType::Recharge) {
		auto *row = CSV::system_recharge_diamond_def::Get(id);
		return !row ? 0 : isFirst ? row->first_diamond_drop_id() : row->normal_diamond_drop_id();
	}
	return NotYet(0);
}

} // namespace

void PurchaseDropModule::PurchaseDrop(int ShopType, int ShopID, const std::string &transactionID, int BuyNum,
                                      bool isCallBcak) {
	if (OrderRecords::IsGuarded() &&
	    (OrderRecords::OrderIsUse(transactionID) || !OrderRecords::LocalOrderIsTrue(transactionID)))
		return OrderRecords::Refuse();
	OrderRecords::AddOrder(transactionID);
	ToDrop(ShopType, ShopID, BuyNum, isCallBcak);
}

void PurchaseDropModule::ToDrop(int ShopType, int ShopID, int BuyNum, bool isCallBcak) {
	if (int drop = DropOf(ShopType, ShopID)) {
		DropModule::AddDropProp(DropModule::AnalysisDrop(drop, BuyNum, 0));
		SetShopInfo(ShopType, ShopID, BuyNum);
	}
	if (auto goods = Goods::Find(ShopType, ShopID); goods && goods->priceType == 0)
		FileSaveData::Me->GSystem.RechargeAmount += goods->price;
	if (isCallBcak && SelectPeoplePanel::Me) SelectPeoplePanel::Me->InitUnitList();
	if (MainApp::Me && MainApp::Me->IsCanStart)
		MainApp::Me->SaveFile(false);
	else
		FileSaveData::SaveFile();
}
