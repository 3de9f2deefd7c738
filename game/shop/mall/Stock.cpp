/*
 * Works out how much of a good this player may still buy: the limit from the goods less what was
 * bought in the span that the limit covers. Of makes a snapshot, which IsOut, Text and Check then
 * read without looking at the records again. After a purchase a new one has to be made. Things
 * that the player owns count as out, whatever the counters say.
 */
#include "game/shop/mall/Stock.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Toast.h"

#include <algorithm>

using namespace LimitType;

namespace {

enum { LeftToday = 2123, SoldOutToday = 2124, LeftThisWeek = 2129, SoldOutThisWeek = 2130 };

// The limit type selects the counter. Daily purchases of diamonds are counted in ActivityRecord,
// those of other goods in PurchaseDropModule.
int Bought(const Goods &goods) {
	int type = goods.type, id = goods.id;
	switch (goods.limitType) {
	case ByAccount: return PurchaseDropModule::GetBuyNum(type, id);
	case ByGame: return PurchaseDropModule::GetExpendsBuyNum(type, id);
	case ByDay:
		return type == ShopType::Diamond ? ActivityRecord::GetTodayShopBuyTimes(type, id)
		                                 : PurchaseDropModule::GetToDayBuyNum(type, id);
	case ByWeek: return type == ShopType::Diamond ? ActivityRecord::GetWeekShopBuyTimes(type, id) : 0;
	default: return 0;
	}
}

/// Two goods of the small shops are handymen.
bool IsOwned(const Goods &goods) {
	if (goods.type == ShopType::Appearance) return Stock::BringsOwnedLook(goods);
	if (goods.type == ShopType::Package) return goods.limit > 0 && ShopModule::ShopIsHave(goods.type, goods.id);
	// Among the small shops only goods with a limit by account can be owned; all others go by
	// their counters alone.
	if (goods.type != ShopType::SmallMall || goods.limitType != ByAccount) return false;
	constexpr std::pair<int, const char *> Handymen[] = {{1010, "10010"}, {1000, "10005"}}; // goods, and who they are
	auto &placed = PlayerData::Me->handyManSystem->PlaceHandyman;
	return std::ranges::any_of(Handymen,
	                           [&](auto &one) { return one.first == goods.id && placed.Contains(one.second); });
}

} // namespace

bool Stock::BringsOwnedLook(const Goods &goods) {
	// One owned look is enough. The test takes a whole range of PropType, so a new type between
	// RoleSkin and HomeDecoration is treated as a look as well.
	return std::ranges::any_of(goods.Contents(), [](const Goods::Part &part) {
		return part.type >= PropType::RoleSkin && part.type <= PropType::HomeDecoration &&
		       BackpackModule::GetPropNum(part.type, part.id) > 0;
	});
}

bool Stock::BringsOnlyNeedless(const Goods &goods) {
	auto contents = goods.Contents();
	// all_of is true for an empty list, so goods without contents are ruled out first; otherwise
	// they would count as needless.
	return !contents.empty() && std::ranges::all_of(contents, [](const Goods::Part &part) {
		return ItemLimits::IsNeedless(part.type, part.id);
	});
}

Stock Stock::Of(const Goods &goods) {
	// A limit of 0 has two meanings. For these three types it says that there are none to sell;
	// for the others it says that there is no limit. Below 0 there is no limit for any type.
	bool zeroIsNone =
	    goods.type == ShopType::Package || goods.type == ShopType::SmallMall || goods.type == ShopType::GiftPack;
	if (goods.limitType == None || goods.limit < (zeroIsNone ? 0 : 1)) return {};
	// With a limit of 5 and 2 bought, 3 are left. The subtraction is done in 64 bits so that it
	// can't overflow before Count makes an int of it.
	return {IsOwned(goods) ? 0 : NumFormat::Count(int64_t(goods.limit) - Bought(goods)), goods.limit, goods.limitType};
}

std::string Stock::GoneText(const Goods &goods) {
	constexpr int Yours = 6304, Bought = 6508;
	bool isForGood = goods.type == ShopType::Function || goods.type == ShopType::Appearance;
	// The order of the tests decides the word. A paid function or look is called bought even if
	// IsOwned would be true as well; a free one goes on to the next tests.
	if (isForGood && goods.price > 0) return Word(Bought);
	if (IsOwned(goods)) return Word(Yours);
	return Word(goods.priceType == PriceType::Free || goods.price == 0 ? Words::Claimed : Words::SoldOut);
}

int Stock::MostAtOnce(const Goods &goods, int endless) {
	int left = Of(goods).left;
	// Goods that are out still give 1, so this number doesn't tell whether they can be bought;
	// Check does. With 3 left it gives 3, but 1 if they cost money.
	return goods.priceType == PriceType::Money ? 1 : left == Endless ? endless : std::max(left, 1);
}

std::string Stock::Text() const {
	if (left == Endless) return Word(Words::NoBuyingLimit);
	// With 3 of 5 left, "3/5" is put into the sentence for the span of the limit.
	return Format(Word(limitType == ByDay    ? LeftToday
	                   : limitType == ByWeek ? LeftThisWeek
	                                         : Words::LeftToBuy),
	              Format("{0}/{1}", left, limit));
}

bool Stock::Check(int count) const {
	// Endless is -1 and has to be tested by itself, as no count would be within it.
	if (left == Endless || count <= left) return true;
	Toast(limitType == ByDay ? SoldOutToday : limitType == ByWeek ? SoldOutThisWeek : Words::BoughtAll);
	return false;
}
