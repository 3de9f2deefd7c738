/*
 * Answers questions about goods by shop type and id, and runs the clocks that renew limited goods.
 * Goods::Find supplies the facts, ShopTypeRow says which of them a type answers and whose
 * purchases count, and stock is the limit less that count. The clock methods compare a saved time
 * with the present one, store the new time and clear what has expired. The timed offer alternates
 * between open and closed through UpdateLimitShop. Shop state lives in the save of the present
 * game, so one must be loaded.
 */
#include "game/shop/ShopModule.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopTypes.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/system_limit_time_content.h"
#include "tables/system_limit_time_def.h"
#include "tables/system_mall_diamond_def.h"

#include <algorithm>

// GetShopInfo reads this row for the VIP type whatever id it was asked for, and GetShopDrop
// unpacks it when other goods bring the card.
static constexpr int VIPCard = 1300;

static FileShopInfo &Shop() { return *PlayerData::Me->ThisFileShopInfo; }

bool ShopModule::HasStore() { return !FileSaveData::UserID().empty(); }

// What goods are

namespace {

// The numbers double as the digits in ShopTypeRow::answers, so they must match those strings and
// stay below 10.
enum Request { Name = 1, Description, Price, Before, Note, Limit, Kind, Currency };

// Answers for goods without a row, asked only once the type is known to answer the request. The
// limit matters most, because GetShopInventory works on it: "-1" leaves a missing small shop good
// without end, "0" leaves none.
std::string OfMissing(int ShopType, int RequestID) {
	switch (RequestID) {
	case Price: return ShopType == ShopType::Recommended ? "" : "0";
	case Before: return ShopType == ShopType::GiftPack ? "" : "0";
	case Limit:
		if (ShopType == ShopType::SmallMall) return "-1";
		return ShopType == ShopType::VIP || ShopType == ShopType::Holiday ? "1" : "0";
	case Kind:
	case Currency: return "0";
	default: return "";
	}
}

} // namespace

// A request that the type does not answer gives empty text before any table is read. Chests, for
// example, answer "1238", so asking for their limit, 6, gives "" and not "0".
std::string ShopModule::GetShopInfo(int ShopType, int ShopID, int RequestID) {
	if (ShopTypeRow::Of(ShopType).answers.find(char('0' + RequestID)) == std::string_view::npos) return "";
	auto goods = Goods::Find(ShopType, ShopType == ShopType::VIP ? VIPCard : ShopID);
	if (!goods) return OfMissing(ShopType, RequestID);
	switch (RequestID) {
	case Name: return DescFormat::GetDesc(goods->name);
	case Description: return DescFormat::GetDesc(goods->desc);
	case Price: return AsText(goods->price);
	case Before: return goods->before;
	case Note: return goods->discount;
	case Limit:
		// Without a limit type, the number in a small shop row means nothing and -1 takes its
		// place.
		return AsText(ShopType == ShopType::SmallMall && goods->limitType == LimitType::None ? -1 : goods->limit);
	case Kind: return AsText(goods->kind);
	// Currency ends here. Recommended goods report 0 whatever their row says.
	default: return AsText(ShopType == ShopType::Recommended ? 0 : goods->priceType);
	}
}

std::string ShopModule::GetShopName(int ShopType, int ShopID) {
	// Takes the id as given, also for VIP, and gives chests no name, unlike GetShopInfo.
	auto goods = ShopType == ShopType::Chest ? std::nullopt : Goods::Find(ShopType, ShopID);
	return goods ? DescFormat::GetDesc(goods->name) : "";
}

const Sprite *ShopModule::GetShopIcon(int ShopType, int ShopID) {
	// The comparison relies on the order of the type numbers: month cards, chests and blind boxes
	// come last.
	if (ShopType == ShopType::VIP || ShopType >= ShopType::MonthCard) return nullptr;
	auto goods = Goods::Find(ShopType, ShopID);
	if (!goods) return nullptr;
	// Goods with art of their own show it; the others borrow the icon of their first item.
	if (goods->art != 0) return goods->Picture();
	auto items = goods->Contents();
	return items.empty() ? nullptr : LoadSprite::GetMaterialSprite(items[0].type, items[0].id, -1);
}

const Sprite *ShopModule::GetShopPic(int ShopType, int ShopID) {
	if (ShopType == ShopType::VIP) return LoadSprite::GetCommen("VIPIcon");
	if (ShopType == ShopType::MonthCard) return LoadSprite::GetMonthCardImage(ShopID);
	auto goods = Goods::Find(ShopType, ShopID);
	return goods ? goods->Picture() : nullptr;
}

Records<PropInfo> ShopModule::GetShopDrop(int ShopType, int ShopID) {
	auto goods = Goods::Find(ShopType, ShopID);
	if (!goods) return {};
	// A drop takes precedence, and the parts are then not looked at.
	if (goods->drop) return DropModule::AnalysisDrop_3(goods->drop, 1);
	Records<PropInfo> items;
	for (const Goods::Part &part : goods->parts) {
		// A part with an item type is an item. One without names other goods of the mall, of which
		// only the VIP card is unpacked; others add nothing to the list.
		if (part.type) {
			if (auto item = PropModule::CreatProp(part.type, part.id, part.count)) items.push_back(item);
		} else if (part.mallType == ShopType::VIP && part.mallID == VIPCard) {
			// If the card has no row, a default Goods takes its place, so the empty optional is
			// not dereferenced.
			for (const Goods::Part &gift : Goods::Find(ShopType::VIP, VIPCard).value_or(Goods()).Contents())
				if (auto item = PropModule::CreatProp(gift.type, gift.id, gift.count)) items.push_back(item);
		}
	}
	return items;
}

// One match is enough, even if the rest of the contents is new. Handymen are looked up by the text
// of their id in the present game, roles in the account.
bool ShopModule::ShopIsHave(int ShopType, int ShopID) {
	auto items = GetShopDrop(ShopType, ShopID);
	return std::any_of(items.begin(), items.end(), [](auto &item) {
		if (item->Type == PropType::Handyman)
			return PlayerData::Me->handyManSystem->PlaceHandyman.Contains(AsText(item->ID));
		return item->Type == PropType::Role && Util::ArrayContain(FileSaveData::Me->GProperty.RoleList, item->ID);
	});
}

// How many there are

int ShopModule::GetShoplimitType(int ShopType, int ShopID) {
	auto goods = Goods::Find(ShopType, ShopID);
	return goods ? goods->limitType : 0;
}

bool ShopModule::CountsPerGame(int ShopType, int ShopID) {
	return ShopTypeRow::Of(ShopType).countsPerGame(ShopType, ShopID);
}

// With a limit of 5, three purchases leave 2 and seven leave 0. A negative limit returns -1 before
// anything is counted.
int ShopModule::GetShopInventory(int ShopType, int ShopID) {
	int limit = ToInt(GetShopInfo(ShopType, ShopID, Limit));
	if (limit < 0) return -1;
	// OfMissing says "0" for a package without a row, which would read as sold out; this makes it
	// endless instead.
	if (ShopType == ShopType::Package && !Goods::Find(ShopType, ShopID)) return -1;
	// Diamond goods limited by the day take today's count from ActivityRecord; other goods follow
	// the rule of their type.
	bool isOfToday = ShopType == ShopType::Diamond && GetShoplimitType(ShopType, ShopID) == LimitType::ByDay;
	int bought = isOfToday                         ? ActivityRecord::GetTodayShopBuyTimes(ShopType, ShopID)
	             : CountsPerGame(ShopType, ShopID) ? PurchaseDropModule::GetExpendsBuyNum(ShopType, ShopID)
	                                               : PurchaseDropModule::GetBuyNum(ShopType, ShopID);
	return std::max(limit - bought, 0);
}

// What comes round again

/// Goods of the diamond shop that are counted by the day or the week.
static void ForgetPurchases(int goodsType) {
	for (auto &shop : Shop().shopInfoList) {
		// The table is asked for diamond goods only, since an id means something else in the table
		// of another type. Counts whose row is gone are left alone.
		auto *row = shop->ShopType == ShopType::Diamond ? CSV::system_mall_diamond_def::Find(shop->ShopID) : nullptr;
		if (row && row->goods_type() == goodsType) shop->Num = 0;
	}
}

// Does nothing while the saved day is the present one, so it may be called as often as wanted. The
// new day is stored before the counts are cleared.
void ShopModule::UpdateDayShop() {
	if (TimeFormat::DaysSince(Shop().DayShopUpdateTime) == 0) return;
	Shop().DayShopUpdateTime = TimeFormat::GetNowDay();
	ForgetPurchases(ShopData::Day);
	ShopData::ResetDayShop();
}

// Keeps a date of its own, apart from that of UpdateDayShop, so that neither call uses up the
// other's new day.
void ShopModule::ClearDayShopNum() {
	if (TimeFormat::DaysSince(Shop().DayShopListClearTime) == 0) return;
	Shop().DayShopListClearTime = TimeFormat::GetNowDay();
	Shop().DayShopList.clear();
	Shop().IsLookDayShop = false; // another gift is there
}

void ShopModule::UpdateWeekShop() {
	constexpr int Week = 7;
	// Counts from the last reset and not by calendar week: 7 days are not enough, 8 are.
	if (TimeFormat::DaysSince(Shop().WeekShopUpdateTime) <= Week) return;
	Shop().WeekShopUpdateTime = TimeFormat::GetNowDay();
	ForgetPurchases(ShopData::Week);
}

void ShopModule::ClearWeekShopNum() {
	int week = TimeFormat::GetNowTimeStampWeeks();
	// Both arguments are week numbers here, so 0 means that the saved week is still running.
	if (TimeFormat::DaysSince(Shop().UpdateWeek, week) == 0) return;
	Shop().UpdateWeek = week;
	Shop().IsLookWeekShop = false;
	// Covers goods of every type with a weekly limit, while UpdateWeekShop goes by the division of
	// the diamond shop.
	for (auto &shop : Shop().shopInfoList)
		if (GetShoplimitType(shop->ShopType, shop->ShopID) == LimitType::ByWeek) shop->Num = 0;
	ShopData::ResetWeekShop();
}

// The offer for a limited time

static void ChooseLimitShop(const CSV::system_limit_time_def &times) {
	// Drawn before the search, so the next pause is set even when no offer qualifies; LimitShopID
	// then keeps its former value.
	Shop().LimitShopCDTime = RandomUtil::Range(times.close_time_min(), times.close_time_max());
	std::vector<int> offers;
	for (auto &row : CSV::system_limit_time_content::ms_table)
		if (row.is_use() == 1 &&
		    (row.goods_type() != Goods::SoldOnce || PurchaseDropModule::IsFirstBuyShop(ShopType::LimitTime, row.id())))
			offers.push_back(row.id());
	if (!offers.empty()) Shop().LimitShopID = offers[RandomUtil::Range(0, int(offers.size()))];
}

// World time is in seconds. With a start of 10000 and 2 hours, this holds from 17200 on. Text that
// is not a number counts as 0.
static bool HaveHoursPassed(const std::string &since, int hours) {
	constexpr int64_t Hour = 3600;
	return PlayerData::Me->WorldInfo->TheWorldTimeLong - hours * Hour >= ReadInt64(since).value_or(0);
}

// The offer is open and its times are saved before the panels are checked. While the guide or the
// shop is on screen, only the pop-up and its report are left out.
static void OpenLimitShop(const CSV::system_limit_time_def &times) {
	Shop().LimitShopIsOpen = true;
	Shop().LimitShopOpenTime = Shop().LimitShopCloseTime = AsText(PlayerData::Me->WorldInfo->TheWorldTimeLong);
	ChooseLimitShop(times);
	if (LoadPanel::PanelIsActive("GuidePanel") || LoadPanel::PanelIsActive("ShopPanel")) return;
	if (auto mall = Open<ShopPanel>()) mall->Init(ShopPanel::Offers, ShopPanel::Bank, 0);
	TalkingDataMoudle::GameMonitorByKeyValuePair("购买商品信息", "限时礼包推送", "*");
}

// An id other than 0 means that an offer was chosen before, so repeated calls change nothing. The
// close time "0" lets the first pause run from the start of world time: 10 hours end at 36000.
void ShopModule::InitShopInfo() {
	auto *times = CSV::system_limit_time_def::Get(1);
	if (Shop().LimitShopID != 0 || !times) return;
	Shop().LimitShopIsOpen = false;
	Shop().LimitShopCloseTime = "0";
	ChooseLimitShop(*times);
}

// The pause that UpdateLimitShop waits for starts at this moment; its length was drawn when the
// offer was chosen.
void ShopModule::CloseLimitShop() {
	Shop().LimitShopIsOpen = false;
	Shop().LimitShopCloseTime = AsText(PlayerData::Me->WorldInfo->TheWorldTimeLong);
}

void ShopModule::UpdateLimitShop() {
	constexpr int QuietDays = 14, SmallChange = 5;
	bool isCustomer = FileSaveData::Me->GSystem.RechargeAmount > SmallChange;
	auto *times = CSV::system_limit_time_def::Get(1);
	// Up to day 14, with a RechargeAmount of 5 or less, nothing is opened or closed. Day 15 or an
	// amount above 5 is enough to go on.
	if (!times || (PlayerData::Me->WorldInfo->Day() <= QuietDays && !isCustomer)) return;
	// One call makes at most one change, opening or closing. An offer whose time is up still stays
	// open while the hero's IsBuyLimitShop is set.
	if (!Shop().LimitShopIsOpen) {
		if (HaveHoursPassed(Shop().LimitShopCloseTime, Shop().LimitShopCDTime)) OpenLimitShop(*times);
	} else if (HaveHoursPassed(Shop().LimitShopOpenTime, times->open_last_time()) &&
	           !PlayerData::GetHero()->IsBuyLimitShop) {
		CloseLimitShop();
	}
}
