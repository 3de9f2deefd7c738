/*
 * Keeps the stock of the voucher shop for one game. FillShelves draws a selection from the table
 * into ShopTodayRecord, either free on a new day through ResetByDay or on request through
 * RefreshShop. What is left is never stored: it is the stock less what the two exchange records
 * count, one for good and one since the last filling. ExchangeShop raises both.
 */
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/RandomUtil.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/selling/Selling.h"
#include "tables/accumulated_recharge_exchange_def.h"

#include <algorithm>

using Good = CSV::accumulated_recharge_exchange_def;

namespace {

int CountOf(const Counts &counts, int id) {
	const int *count = counts.Find(AsText(id));
	return count ? *count : 0;
}

// These three goods are tested against the account's lists, not the game's, so one gained in
// another game is also sold out here.
bool IsOwned(const Good &good) {
	constexpr int FirstRole = 16, SecondRole = 17, HeadFrame = 18;
	const GameProperty &account = FileSaveData::Me->GProperty;
	if (good.id() == FirstRole || good.id() == SecondRole) return Util::ArrayContain(account.RoleList, good.prop_id());
	return good.id() == HeadFrame && Util::ArrayContain(account.HeadframeList, good.prop_id());
}

} // namespace

AccumulatedRechargeExchangeData &AccumulatedRechargeExchangeData::Present() {
	return *GameInfoData::Me->accumulatedRechargeExchangeData_6;
}

void AccumulatedRechargeExchangeData::ResetByDay() {
	// UpdateDay starts at 0, so a new game gets its first shelves here. RefreshShopTimes is not
	// touched.
	if (TimeFormat::DaysSince(UpdateDay) == 0) return;
	FillShelves();
	UpdateDay = TimeFormat::GetNowDay();
}

void AccumulatedRechargeExchangeData::FillShelves(bool areOthersAsked) {
	// Featured and Never (3) are values of exchange_type, EveryDay is one of displaying_way, and
	// MostByChance is a number of goods.
	enum { Featured = 2, Never, EveryDay = 1, MostByChance = 6 };
	std::vector<const Good *> shelf, byChance;
	const Good *featured = nullptr;
	int rest = RandomUtil::Range(0, 10000);
	for (const Good &good : Good::ms_table) {
		if (good.is_show() != 0 || good.exchange_type() == Never) continue;
		if (good.exchange_type() == Featured) {
			// One roll serves all featured goods, each taking its share of 10000. With shares of
			// 3000 and 2000, a roll of 4200 leaves 1200 after the first and falls below 0 at the
			// second, which is chosen; from 5000 up there is none. A sold-out good keeps its share
			// and is dropped only later.
			if (!featured && (rest -= good.appear_probablity()) < 0) featured = &good;
		} else if (ShopAllInventory(good.id()) != 0) {
			(good.displaying_way() == EveryDay ? shelf : byChance).push_back(&good);
		}
	}
	auto wasShown = [&](const Good *good) { return ShopTodayRecord.Contains(AsText(good->id())); };
	while (byChance.size() > MostByChance) {
		auto one = byChance.begin() + RandomUtil::Range(0, int(byChance.size()));
		// Strikes out goods at random until six are left. When others are asked for, those shown
		// before go first: of ten with five shown, four of the shown are struck out. wasShown
		// reads ShopTodayRecord, so this must precede its clearing.
		if (!areOthersAsked || wasShown(*one) || std::ranges::none_of(byChance, wasShown)) byChance.erase(one);
	}
	shelf.insert(shelf.end(), byChance.begin(), byChance.end());
	if (featured && ShopAllInventory(featured->id()) != 0) shelf.push_back(featured);

	// The day's purchases start again with every filling, a paid one too; ExchangeAllRecord still
	// holds the limit for good.
	ExchangeTodayRecord.Clear();
	ShopTodayRecord.Clear();
	for (const Good *good : shelf) {
		ShopTodayRecord[AsText(good->id())] = std::min(good->day_exchange_max(), ShopAllInventory(good->id()));
		TalkingDataMoudle::GameMonitorByKeyValuePair("累充5", "出现兑换商品ID", AsText(good->id()));
	}
}

int AccumulatedRechargeExchangeData::ShopAllInventory(int ID) const {
	const Good *good = Good::Find(ID);
	if (!good) return Log::Error("兑换ID不存在"), 0;
	int most = good->exchange_max();
	// A maximum below 1 is passed on as it is, so 0 means none and a negative one no end. A
	// maximum of 5 with 2 taken leaves 3.
	return most < 1 ? most : std::max(most - CountOf(ExchangeAllRecord, ID), 0);
}

int AccumulatedRechargeExchangeData::ShopTodayInventory(int ID) {
	if (!ShopTodayRecord.Contains(AsText(ID))) return Log::Error("今天未填充兑换ID：{0}", ID), 0;
	const Good *good = Good::Find(ID);
	if (!good) {
		Log::Error("兑换ID不存在:{0}", ID);
		// This lookup can change the record, so take care when calling it while walking through
		// ShopTodayRecord.
		ShopTodayRecord.Erase(AsText(ID));
		return 0;
	}
	if (IsOwned(*good)) return 0;
	int stock = CountOf(ShopTodayRecord, ID);
	return stock < 1 ? stock : std::max(stock - CountOf(ExchangeTodayRecord, ID), 0);
}

// Tests neither stock nor funds; the caller must have done so.
void AccumulatedRechargeExchangeData::ExchangeShop(int ID) {
	const Good *good = Good::Get(ID);
	if (!good) return;
	DropModule::AddDropProp(good->prop_type(), good->prop_id(), good->prop_num(), DropPropWay::其他);
	BackpackModule::DeleteProp(good->desired_currency_type(), good->desired_currency_id(), good->price());
	DropModule::ShowHint(good->prop_type(), good->prop_id(), good->prop_num());
	ExchangeAllRecord[AsText(ID)]++;
	ExchangeTodayRecord[AsText(ID)]++;
}

std::string AccumulatedRechargeExchangeData::RefreshCountdown() {
	return TimeFormat::RestOfDay(TimeFormat::GetNowSecondsTime(), ":");
}

int AccumulatedRechargeExchangeData::GetRefreshPrice() const {
	constexpr int Step = 50, TimesAStep = 3, Dearest = 600;
	// The first refill is free, the 2nd to 4th cost 50, the 5th to 7th 100, and so on up to 600,
	// reached with 33 paid refills behind.
	return RefreshShopTimes == 0 ? 0 : std::min(Dearest, Step + Step * ((RefreshShopTimes - 1) / TimesAStep));
}

void AccumulatedRechargeExchangeData::RefreshShop(std::function<void()> callback) {
	static constexpr const char *Reason = "钻石刷新累充兑换";
	auto refill = [callback](AccumulatedRechargeExchangeData &shop) {
		shop.RefreshShopTimes++;
		shop.FillShelves(true);
		if (callback) callback();
	};
	if (GetRefreshPrice() < 1) return refill(*this);
	auto paid = [refill] {
		// Asks for the present record again instead of keeping this one, as payment may end after
		// this call has returned.
		refill(Present());
		TalkingDataMoudle::GameMonitorByKeyValuePair("累充5", Reason, "*");
	};
	auto isNewDay = [today = TimeFormat::GetNowDay()] { return TimeFormat::GetNowDay() != today; };
	Selling::SpendOrTopUp(GetRefreshPrice(), Reason, paid, isNewDay);
}

bool AccumulatedRechargeExchangeData::IsShowRedPoint() {
	return std::ranges::any_of(ShopTodayRecord, [this](auto &place) {
		const Good *good = Good::Find(ToInt(place.first));
		// Only an inventory of 0 is sold out; a negative one has no end and counts as left.
		return good && ShopTodayInventory(good->id()) != 0 &&
		       BackpackModule::GetPropNum(good->desired_currency_type(), good->desired_currency_id()) >= good->price();
	});
}
