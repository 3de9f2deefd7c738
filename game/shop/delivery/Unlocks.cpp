// What goods unlock in the place of items, and how it is taken back after a refund.

#include "game/app/Util.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/save/LoginCallBack.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/Rights.h"
#include "tables/role_def.h"
#include "tables/system_mall_role_def.h"

#include <algorithm>

using namespace LimitType;
using namespace ShopRecords;

namespace {

// How often the same talent can be held in the present game.
constexpr int MostEqualTalents = 5;

/// Null for a type that is kept in no list.
std::vector<int> *ListOf(int type) {
	switch (type) {
	case PropType::Role: return &Account().RoleList;
	case PropType::Talent: return &Account().TalentList;
	case PropType::RoleSkin: return &Account().SkinList;
	case PropType::HeadFrame: return &Account().HeadframeList;
	case PropType::HomeSkin: return &Account().HomeSkinList;
	case PropType::HomeDecoration: return &Account().HomeDecorateList;
	// From here on the lists belong to the present game's shop record, those above to the account.
	case PropType::GameTalent: return &GameShop().TalentList;
	case PropType::GameRoleSkin: return &GameShop().SkinList;
	case PropType::GameHeadFrame: return &GameShop().HeadframeList;
	case PropType::GameHomeSkin: return &GameShop().HomeSkinList;
	default: return nullptr;
	}
}

/// A role counts as bought, wherever it came from.
void NoteRoleBought(int role) {
	// Without a matching row the role's own number serves as the id of the goods. If several rows
	// open the role, the last one counts.
	int goods = role;
	for (const auto &row : CSV::system_mall_role_def::ms_table)
		if (row.open_role() == role && CSV::role_def::Find(role)) goods = row.function_id();
	// GetBuyNum also sees packages, so a role whose goods are already counted, or came in a bought
	// package, gets no second purchase.
	if (goods && PurchaseDropModule::GetBuyNum(ShopType::Function, goods) < 1)
		PurchaseDropModule::SetShopInfo(ShopType::Function, goods, 1);
}

} // namespace

void PurchaseDropModule::DispensedPurchaseShop(int type, int id) {
	if (type == PropType::Right) return Rights::DropFunction(id);
	std::vector<int> *list = ListOf(type);
	// A fifth equal game talent is still added, a sixth is not; in the other lists an id stands
	// once. A type without a list falls through without effect.
	if (list && std::ranges::count(*list, id) < (type == PropType::GameTalent ? MostEqualTalents : 1))
		list->push_back(id);
	if (type == PropType::Role) NoteRoleBought(id);
}

// Removes every entry of the id, not just one. ListOf is used without a null check, so each type
// inside this range must have a list there.
void PurchaseDropModule::DeletePurchaseShop(int type, int id) {
	if (type == PropType::Right) Rights::DeleteFunction(id);
	if (type >= PropType::Role && type <= PropType::HomeDecoration) std::erase(*ListOf(type), id);
}

bool PurchaseDropModule::IsCanDelete(int type, int id) { return ShopTypeRow::Of(type).isTakenBack(type, id); }

// Goes through the fixed parts of the goods and then through their drop. Ordinary items may be
// among them: DeletePurchaseShop acts only on rights and on the types within its range, and so
// leaves those with the player. Goods whose shop type has no rule for taking back end at the first
// test.
void PurchaseDropModule::DeletePurchaseDrop(int type, int id, int BuyNum, bool) {
	auto goods = ShopTypeRow::Of(type).isTakenBack.says ? Goods::Find(type, id) : std::nullopt;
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
