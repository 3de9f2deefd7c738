/*
 * Defines what sets one shop type apart from another as a constant table, Rows, with one entry per
 * type. ShopTypeRow::Of picks the entry, its find reads a table row into a Goods, and its rules
 * and function pointers settle pictures, places, limits and delivery. The small functions and
 * templates before the table are the parts that its entries are put together from. Several rules
 * call ShopModule, PurchaseDropModule or ShopTypeRow::Of, which can consult the same entry again,
 * so a rule must not depend on a question that leads back to itself.
 */
#include "game/shop/ShopTypes.h"

#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/LoginCallBack.h"
#include "game/shop/GoodsTables.h"
#include "game/shop/ShopModule.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/Grants.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "tables/gift_pack.h"
#include "tables/holiday_mall.h"
#include "tables/holiday_package_def.h"
#include "tables/limited_time_shop_treasure_chest.h"
#include "tables/nobility_def.h"
#include "tables/recommend_commodity_def.h"
#include "tables/small_mall.h"
#include "tables/system_first_pay_def.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/system_mall_function_def.h"
#include "tables/system_mall_package_def.h"
#include "tables/system_recharge_diamond_def.h"
#include "tables/system_vip_function_def.h"
#include "tables/transparent_box_def.h"

namespace {

// What they are

template<class Row> std::optional<Goods> FindIn(int id) {
	// The class of the row selects the ReadGoods overload, so one template serves all tables. No
	// row gives an empty optional, which callers take to mean that the goods do not exist.
	if (auto *row = Row::Get(id)) return ReadGoods(*row);
	return {};
}

// The loader is a template argument, so each use is a plain function that fits the picture pointer
// of an entry. Art 0 means no picture, and the loader is not called.
template<const auto &load> const Sprite *Drawn(const Goods &goods) { return goods.art ? load(goods.art) : nullptr; }

const Sprite *RecommendedPicture(const Goods &goods) {
	return goods.art ? LoadSprite::GetRecommendImage(goods.art) : nullptr;
}

// Goes by the id of the goods, so art plays no part here.
const Sprite *OwnPicture(const Goods &goods) { return LoadSprite::GetSystemMallDiamondDefPic(goods.id); }

/// Of the rights and the like, only roles have a picture.
const Sprite *RolePicture(const Goods &goods) {
	constexpr int Roles = 2;
	// Goods of another kind get an empty list, so they and roles without contents both end in
	// null. The first item is taken to be the role.
	auto contents = goods.kind == Roles ? goods.Contents() : std::vector<Goods::Part>();
	return contents.empty() ? nullptr : LoadSprite::GetRoleBody(contents[0].id);
}

// Whether the row brings these other goods along; a missing row brings nothing.
template<class Row> bool Holds(int id, int innerType, int innerID) {
	auto *row = Row::Find(id);
	if (!row) return false;
	CSV::Ints types = row->mall_type(), ids = row->mall_id();
	// The two columns are read in pairs, and the shorter one ends the search. With types 2, 9 and
	// ids 1010, 5, the pair 9 and 5 is found, but 2 and 5 is not.
	for (int i = 0; i < types.size() && i < ids.size(); i++)
		if (types[i] == innerType && ids[i] == innerID) return true;
	return false;
}

// Where the mall sells them

template<int page, int tab> MallPlace Page(int) { return {page, tab}; }

MallPlace ShelfOfRight(int id) {
	int shelf = RightOffer::ShelfOf(id);
	// Shelf 0 means that the right is on no shelf, and the default place with page 0 says so to
	// the caller.
	return shelf ? MallPlace{ShopPanel::Functions, shelf} : MallPlace();
}

MallPlace ShelfOfLook(int id) {
	auto *row = CSV::system_mall_appear_def::Find(id);
	// The division doubles as the tab, so anything below 1, like a missing row, is not sold in the
	// mall.
	return row && row->goods_type() >= 1 ? MallPlace{ShopPanel::Looks, row->goods_type()} : MallPlace();
}

MallPlace ShelfForMoney(int id) {
	auto *row = CSV::system_mall_diamond_def::Find(id);
	// Goods with another currency, or with a division outside Day to Normal, get no place.
	bool isListed = row && row->price_type() == PriceType::Money && row->goods_type() >= ShopData::Day &&
	                row->goods_type() <= ShopData::Normal;
	// Divisions are numbered one higher than their tabs: a listed goods_type of 2 opens tab 1.
	return isListed ? MallPlace{ShopPanel::DiamondShop, row->goods_type() - 1} : MallPlace();
}

// Rules

template<class Row, class Value> const Row *RowOf(Value (Row::*)() const, int id) { return Row::Find(id); }

/// Whether a column of their row has that value.
template<auto column, int value> bool Is(int, int id) {
	// RowOf finds the table from the class that the column belongs to, so an entry names only
	// column and value. Without a row the answer is no.
	auto *row = RowOf(column, id);
	return row && (row->*column)() == value;
}

template<auto column, int value> bool IsGoneOr(int type, int id) {
	// Unlike Is, a missing row counts as yes, so purchases whose goods have left the table can
	// still be taken back.
	return !RowOf(column, id) || Is<column, value>(type, id);
}

/// The service lists only what was paid with money.
template<class Row> bool IsGoneOrPaidForGood(int, int id) {
	auto *row = Row::Find(id);
	// Goods at price 0, paid in another currency or not limited by account would be missing from
	// the service's list without any refund, so their absence must not cost the player anything.
	return !row ||
	       (row->limit_type() == LimitType::ByAccount && row->price_type() == PriceType::Money && row->price() > 0);
}

bool Always(int, int) { return true; }
// Asks the entry of the goods' own type, which lets types with different ideas of lasting share
// the rules built on it. It must not be used as a lasts rule itself, or it would call itself
// without end.
bool Lasts(int type, int id) { return ShopTypeRow::Of(type).lasts(type, id); }
bool WasBought(int type, int id) { return !PurchaseDropModule::IsFirstBuyShop(type, id); }
// The purchase count is asked first. Only goods never bought are looked up, and these must have a
// row.
bool HasLook(int type, int id) { return WasBought(type, id) || Stock::BringsOwnedLook(*Goods::Find(type, id)); }
// Goods that do not last are never sold out by this rule, however often they were bought.
bool WasBoughtForGood(int type, int id) { return Lasts(type, id) && WasBought(type, id); }
bool IsOfAccount(int type, int id) { return ShopModule::GetShoplimitType(type, id) == LimitType::ByAccount; }
bool IsOfGame(int type, int id) { return ShopModule::GetShoplimitType(type, id) == LimitType::ByGame; }
// Of the goods of the Function type, only this one is counted by game and brought into every game.
bool IsWelcomePack(int, int id) { return id == Goods::WelcomePack; }
// Type and id do not matter, because the account has a single card flag.
bool HasCard(int, int) { return ShopRecords::Account().Vip.IsBuyVIP; }

bool IsShelfEmpty(int type, int id) {
	// The limit is checked first because a limit of 0 also leaves a stock of 0, and such goods are
	// not meant as sold out here. The goods must exist, since the result of Find is used directly.
	return Goods::Find(type, id)->limit > 0 && ShopModule::GetShopInventory(type, id) == 0;
}

// Reads the account's count directly. GetShopInventory would use the present game's count for
// holiday mall and recommended goods, whose entries always count by game. With a limit of 3 by
// account, the third purchase sells them out. The goods must exist.
bool HasAccountAll(int type, int id) {
	auto goods = Goods::Find(type, id);
	return goods->limitType == LimitType::ByAccount && goods->limit > 0 &&
	       PurchaseDropModule::GetBuyNum(type, id) >= goods->limit;
}

/// One of these two stays while the other is listed.
bool IsTwinGone(int, int id) {
	constexpr int CollectionCard = 1010, ItsTwin = 1011;
	// Any other id passes at once. For 1010 the list is searched for 1011 and the other way round,
	// so neither is taken back while its twin is still listed.
	return (id != CollectionCard && id != ItsTwin) ||
	       !Login().ShopList.Contains(Goods::ProductKey(ShopType::Function, id == ItsTwin ? CollectionCard : ItsTwin));
}

bool IsRevocablePackage(int, int id) {
	// Packages outside this list are not taken back, even when the service no longer lists them.
	constexpr int Revocable[] = {1200, 1300, 1500, 1600, 1804, 1900};
	return Util::ArrayContain(Revocable, id);
}

// Only the missing limit type means any number; a limit of 0 under a real limit type stays 0.
int AsLimited(const Goods &goods) { return goods.limitType == LimitType::None ? -1 : goods.limit; }
int Endless(const Goods &) { return -1; }
// Offers that can be bought again have no upper number; those sold once are held to one.
int OnceIfLasting(const Goods &goods) { return goods.kind == Goods::SoldOnce ? 1 : -1; }

/// In the order of the types. The first row stands for those that do not exist.
constexpr ShopTypeRow Rows[] = {
    {},
    {
        .type = ShopType::FirstPay,
        .find = FindIn<CSV::system_first_pay_def>,
        .answers = "1238",
        .lasts = Always,
        .isSoldOut = WasBoughtForGood,
        .isRepeated = WasBought,
        .grant = Grants::FirstPayment,
        .reachesEveryGame = Lasts,
    },
    {
        .type = ShopType::Function,
        .find = FindIn<CSV::system_mall_function_def>,
        .answers = "123678",
        .picture = RolePicture,
        .place = ShelfOfRight,
        .lasts = Always,
        .isSoldOut = WasBoughtForGood,
        .countsPerGame = IsWelcomePack,
        .isRepeated = WasBought,
        .grant = Grants::Drop,
        .reachesEveryGame = IsWelcomePack,
        .isTakenBack = IsTwinGone,
    },
    {
        .type = ShopType::VIP,
        .find = FindIn<CSV::system_vip_function_def>,
        .answers = "1368",
        .place = Page<ShopPanel::Offers, ShopPanel::Card>,
        .lasts = Always,
        .isSoldOut = HasCard,
        .grant = Grants::VIPCard,
        .isTakenBack = Always,
    },
    {
        .type = ShopType::Diamond,
        .find = FindIn<CSV::system_mall_diamond_def>,
        .answers = "1234568",
        .picture = OwnPicture,
        .place = ShelfForMoney,
        .countsPerGame = Always,
        .offered = AsLimited,
        .grant = Grants::OfDiamondShop,
    },
    {
        .type = ShopType::Appearance,
        .find = FindIn<CSV::system_mall_appear_def>,
        .answers = "12368",
        .place = ShelfOfLook,
        .lasts = Always,
        .isSoldOut = WasBoughtForGood,
        .isRepeated = HasLook,
        .grant = Grants::Drop,
        .isTakenBack = Always,
    },
    {
        .type = ShopType::Recharge,
        .find = FindIn<CSV::system_recharge_diamond_def>,
        .answers = "1238",
        .picture = Drawn<LoadSprite::GetDiamonds>,
        .place = Page<ShopPanel::TopUp, 1>,
        .isRepeated = WasBought,
        .offered = Endless,
        .grant = Grants::Drop,
    },
    {
        .type = ShopType::LimitTime,
        .find = FindIn<CSV::system_limit_time_content>,
        .answers = "12378",
        .lasts = Is<&CSV::system_limit_time_content::goods_type, Goods::SoldOnce>,
        .isSoldOut = WasBoughtForGood,
        .isRepeated = WasBoughtForGood,
        .offered = OnceIfLasting,
        .grant = Grants::Drop,
        .isTakenBack = IsGoneOr<&CSV::system_limit_time_content::goods_type, Goods::SoldOnce>,
    },
    {
        .type = ShopType::GiftPack,
        .find = FindIn<CSV::gift_pack>,
        .answers = "123468",
        .picture = Drawn<LoadSprite::GetGiftPackShopIcon>,
        .isSoldOut = IsShelfEmpty,
        .countsPerGame = Always,
        .offered = AsLimited,
        .grant = Grants::Drop,
    },
    {
        .type = ShopType::Package,
        .find = FindIn<CSV::system_mall_package_def>,
        .answers = "123468",
        .picture = Drawn<LoadSprite::GetSystemMallPackageDefShopIcon>,
        .place = Page<ShopPanel::Offers, ShopPanel::Packages>,
        .holds = Holds<CSV::system_mall_package_def>,
        .lasts = Is<&CSV::system_mall_package_def::package_type, 1>,
        .isSoldOut = IsShelfEmpty,
        .countsPerGame = IsOfGame,
        .offered = AsLimited,
        .grant = Grants::Package,
        .reachesEveryGame = IsOfAccount,
        .isTakenBack = IsRevocablePackage,
    },
    {
        .type = ShopType::Holiday,
        .find = FindIn<CSV::holiday_package_def>,
        .answers = "12368",
        .picture = Drawn<LoadSprite::GetHolidyMallPicRes>,
        .holds = Holds<CSV::holiday_package_def>,
        .lasts = Is<&CSV::holiday_package_def::package_type, 1>,
        .isSoldOut = WasBoughtForGood,
        .countsPerGame = Always,
        .grant = Grants::Parts,
        .reachesEveryGame = Lasts,
        .isTakenBack = IsGoneOr<&CSV::holiday_package_def::package_type, 1>,
    },
    {
        .type = ShopType::SmallMall,
        .find = FindIn<CSV::small_mall>,
        .answers = "123468",
        .picture = Drawn<LoadSprite::GetSmallMall>,
        .lasts = Is<&CSV::small_mall::limit_type, LimitType::ByAccount>,
        .isSoldOut = HasAccountAll,
        .countsPerGame = IsOfGame,
        .offered = AsLimited,
        .grant = Grants::OfSmallShop,
        .reachesEveryGame = IsOfAccount,
        .isTakenBack = IsGoneOrPaidForGood<CSV::small_mall>,
    },
    {
        .type = ShopType::HolidayMall,
        .find = FindIn<CSV::holiday_mall>,
        .answers = "123468",
        .picture = Drawn<LoadSprite::GetHolidyMallPicRes>,
        .holds = Holds<CSV::holiday_mall>,
        .lasts = Is<&CSV::holiday_mall::limit_type, LimitType::ByAccount>,
        .isSoldOut = HasAccountAll,
        .countsPerGame = Always,
        .offered = AsLimited,
        .grant = Grants::OfHolidayMall,
        .reachesEveryGame = IsOfAccount,
    },
    {
        .type = ShopType::Recommended,
        .find = FindIn<CSV::recommend_commodity_def>,
        .answers = "1234568",
        .picture = RecommendedPicture,
        .holds = Holds<CSV::recommend_commodity_def>,
        .lasts = Is<&CSV::recommend_commodity_def::type, 1>,
        .isSoldOut = HasAccountAll,
        .countsPerGame = Always,
        .offered = AsLimited,
        .grant = Grants::Recommended,
        .isTakenBack = IsGoneOrPaidForGood<CSV::recommend_commodity_def>,
    },
    {
        .type = ShopType::MonthCard,
        .find = FindIn<CSV::nobility_def>,
        .answers = "12368",
        .grant = Grants::MonthCard,
    },
    {
        .type = ShopType::Chest,
        .find = FindIn<CSV::limited_time_shop_treasure_chest>,
        .answers = "1238",
        .grant = Grants::Chest,
    },
    {
        .type = ShopType::BlindBox,
        .find = FindIn<CSV::transparent_box_def>,
        .answers = "138",
        .grant = Grants::BlindBox,
    },
};
// ShopTypeRow::Of uses the type as an index, so an entry in the wrong position would give one type
// the rules of another. This stops the build instead.
static_assert([] {
	// Starts at 0 to include the empty entry in front. A type added after BlindBox needs a new
	// upper bound here and below.
	for (int type = 0; type <= ShopType::BlindBox; type++)
		if (Rows[type].type != type) return false;
	// The loop sees only positions up to BlindBox; the size check also catches entries left over
	// behind it.
	return std::size(Rows) == ShopType::BlindBox + 1;
}());

} // namespace

// With 17 entries, types 1 to 16 find their own, while 0, -1 or 17 get the empty one. Its rules
// all say no, but its function pointers are null and must be checked before a call.
const ShopTypeRow &ShopTypeRow::Of(int type) { return Rows[type >= 1 && type < int(std::size(Rows)) ? type : 0]; }
