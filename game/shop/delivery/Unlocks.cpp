// What goods unlock in the place of items, and how it is taken back after a refund.

#include "game/app/Util.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/save/LoginCallBack.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/Rights.h"
#include "tables/holiday_package_def.h"
#include "tables/recommend_commodity_def.h"
#include "tables/role_def.h"
#include "tables/small_mall.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_role_def.h"

#include <algorithm>

using namespace LimitType;
using namespace ShopRecords;

namespace {

constexpr int MostEqualTalents = 5;
constexpr int CollectionCard = 1010, ItsTwin = 1011;
constexpr int RevocablePackages[] = {1200, 1300, 1500, 1600, 1804, 1900};

/// Null for a type that is kept in no list.
std::vector<int> *ListOf(int type) {
	switch (type) {
	case PropType::Role: return &Account().RoleList;
	case PropType::Talent: return &Account().TalentList;
	case PropType::RoleSkin: return &Account().SkinList;
	case PropType::HeadFrame: return &Account().HeadframeList;
	case PropType::HomeSkin: return &Account().HomeSkinList;
	case PropType::HomeDecoration: return &Account().HomeDecorateList;
	case PropType::GameTalent: return &GameShop().TalentList;
	case PropType::GameRoleSkin: return &GameShop().SkinList;
	case PropType::GameHeadFrame: return &GameShop().HeadframeList;
	case PropType::GameHomeSkin: return &GameShop().HomeSkinList;
	default: return nullptr;
	}
}

/// A role counts as bought, wherever it came from.
void NoteRoleBought(int role) {
	int goods = role;
	for (const auto &row : CSV::system_mall_role_def::ms_table)
		if (row.open_role() == role && CSV::role_def::Find(role)) goods = row.function_id();
	if (goods && PurchaseDropModule::GetBuyNum(ShopType::Function, goods) < 1)
		PurchaseDropModule::SetShopInfo(ShopType::Function, goods, 1);
}

template<class Row> bool IsMissingOr(int id, bool (*holds)(const Row &)) {
	const Row *row = Row::Find(id);
	return !row || holds(*row);
}

/// The service lists only what was paid with money.
template<class Row> bool IsLastingForMoney(const Row &row) {
	return row.limit_type() == ByAccount && row.price_type() == 0 && row.price() > 0;
}

} // namespace

void PurchaseDropModule::DispensedPurchaseShop(int type, int id) {
	if (type == PropType::Right) return Rights::DropFunction(id);
	std::vector<int> *list = ListOf(type);
	if (list && std::ranges::count(*list, id) < (type == PropType::GameTalent ? MostEqualTalents : 1))
		list->push_back(id);
	if (type == PropType::Role) NoteRoleBought(id);
}

void PurchaseDropModule::DeletePurchaseShop(int type, int id) {
	if (type == PropType::Right) Rights::DeleteFunction(id);
	if (type >= PropType::Role && type <= PropType::HomeDecoration) std::erase(*ListOf(type), id);
}

bool PurchaseDropModule::IsCanDelete(int type, int id) {
	switch (type) {
	case ShopType::Function:
		return (id != CollectionCard && id != ItsTwin) ||
		       !Login().ShopList.Contains(Goods::ProductKey(type, id == ItsTwin ? CollectionCard : ItsTwin));
	case ShopType::VIP:
	case ShopType::Appearance: return true;
	case ShopType::LimitTime:
		return IsMissingOr<CSV::system_limit_time_content>(
		    id, [](auto &row) { return row.goods_type() == Goods::SoldOnce; });
	case ShopType::Package: return Util::ArrayContain(RevocablePackages, id);
	case ShopType::Holiday:
		return IsMissingOr<CSV::holiday_package_def>(id, [](auto &row) { return row.package_type() == 1; });
	case ShopType::SmallMall: return IsMissingOr<CSV::small_mall>(id, IsLastingForMoney);
	case ShopType::Recommended: return IsMissingOr<CSV::recommend_commodity_def>(id, IsLastingForMoney);
	default: return false;
	}
}

void PurchaseDropModule::DeletePurchaseDrop(int type, int id, int BuyNum, bool) {
	constexpr int Untouched[] = {ShopType::FirstPay, ShopType::Diamond, ShopType::Recharge, ShopType::HolidayMall};
	auto goods = Util::ArrayContain(Untouched, type) ? std::nullopt : Goods::Find(type, id);
	if (!goods) return;
	if (type == ShopType::VIP) Account().Vip.IsBuyVIP = false;
	if (type == ShopType::Recommended && goods->limitType == ByDay) SetDayBuyShopData(type, id, BuyNum);
	// Goods inside recommended ones have records of their own, by which they are taken back.
	for (const Goods::Part &part : goods->parts)
		if (type != ShopType::Recommended || !part.mallType) DeletePurchaseShop(part.type, part.id);
	if (!goods->drop) return;
	for (const std::string &text : DropModule::AnalysisDrop(goods->drop, float(BuyNum), 0))
		if (auto item = DropModule::ReadDrop(text)) DeletePurchaseShop(item->Type, item->ID);
}
