/*
 * Sells goods for the coins of the rank lists and counts limited purchases. Buy checks limit and
 * price, then goes one of three ways: an exchange for nautical coins, a purchase paid without the
 * list's coins, or one that spends coins at the service. All three use the same delivery step,
 * which takes the price, hands out the goods and raises the count. UpdateShop drops counts of past
 * weeks and months, so it has to run before Left can be relied on.
 */
#include "game/modes/worldboss/PointsStore.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Toast.h"
#include "tables/Boss_of_World_mall.h"

#include <algorithm>
#include <cstdlib>

namespace {

// These are compared with the table's limit_type, so their values must match it: 1 for weekly, 2
// for monthly.
enum Period : int { Forever, Weekly, Monthly };

Counts &Bought() { return BossOfWorldModule::Record().losLandShop.buyShopTimesDic; }

void Deliver(const PointsStore::Row &goods, int count) {
	constexpr int Exchanged = 206; // an event of the tasks
	PointsStore::Price(goods, count).Take();
	// Multiplied in 64 bits, because the product can exceed an int: 50,000,000 pieces bought 100
	// times make 5,000,000,000.
	int number = NumFormat::Count(int64_t(goods.item_num()) * count);
	DropModule::AddDropProp(goods.type(), goods.item_id(), number, DropPropWay::其他);
	std::string name = PropModule::GetPropName(goods.type(), goods.item_id());
	Toast(Format("{0}{1}*{2}", Word(Words::BoughtThese), name, number));
	// Only goods with a limit are counted, under their id as text; Left and UpdateShop look them
	// up by the same key.
	if (goods.limit_times() > 0) Bought()[AsText(goods.id())] += count;
	switch (ThePointsStoreType(goods.mall_id())) {
	case ThePointsStoreType::世界Boss: return TaskbarModule::UpdateTaskbarState_Type202_232(Exchanged);
	case ThePointsStoreType::PVP挑战: return TalkingDataMoudle::GameMonitorByKeyValuePair("离线PVP", "兑换物品", name);
	case ThePointsStoreType::群岛掠夺:
	case ThePointsStoreType::群岛商品:
		return TalkingDataMoudle::GameMonitorByKeyValuePair("群岛掠夺", "兑换物品", name);
	case ThePointsStoreType::巅峰对决:
		return TalkingDataMoudle::GameMonitorByKeyValuePair("巅峰对决", "兑换物品", name);
	default: return;
	}
}

} // namespace

int PointsStore::ListOf(int store) {
	switch (ThePointsStoreType(store)) {
	case ThePointsStoreType::世界Boss: return RankLists::WorldBoss;
	case ThePointsStoreType::PVP挑战: return RankLists::Arena;
	case ThePointsStoreType::群岛掠夺:
	case ThePointsStoreType::群岛商品: return RankLists::Islands;
	case ThePointsStoreType::巅峰对决: return RankLists::Tournament;
	default: return 0;
	}
}

void PointsStore::UpdateShop() {
	BossOfWorld &boss = BossOfWorldModule::Record();
	constexpr int LongestMonth = 5; // weeks
	int week = TimeFormat::GetNowTimeStampWeeks(), month = ActivitiesModule::GetNowMonth();
	// The present week is stored as the old one is read, so a second call in the same week gets 0
	// and erases nothing. A date that was set back gives a negative number and counts as a new
	// week, too.
	int64_t weeks = int64_t(week) - std::exchange(boss.UpdateWeek, week);
	bool isNewWeek = weeks != 0;
	// The same month of another year is a new one, too.
	bool isNewMonth = std::exchange(boss.UpdateMonth, month) != month || std::abs(weeks) > LongestMonth;
	for (const Row &goods : Row::ms_table)
		if ((goods.limit_type() == Weekly && isNewWeek) || (goods.limit_type() == Monthly && isNewMonth))
			Bought().Erase(AsText(goods.id()));
}

std::vector<const PointsStore::Row *> PointsStore::Goods(int store) {
	std::vector<const Row *> goods;
	for (const Row &row : Row::ms_table)
		if (row.mall_id() == store) goods.push_back(&row);
	return goods;
}

int PointsStore::Left(const Row &goods) {
	const int *bought = Bought().Find(AsText(goods.id()));
	// A negative limit means none. With a limit of 5 and 2 bought, 3 are left; if the table's
	// limit has since dropped to 1, the result is 0 and not -1.
	if (goods.limit_times() < 0) return Unlimited;
	return std::max(goods.limit_times() - (bought ? *bought : 0), 0);
}

int PointsStore::Most(const Row &goods, int atOnce) {
	int left = Left(goods);
	// With 3 left and 100 at once, TimesMet is asked for 3 at the most. When nothing is left or
	// affordable the result is still 1, so that the count has a valid range; refusing is up to
	// Buy.
	return std::max(Price(goods, 1).TimesMet(left == Unlimited ? atOnce : std::min(left, atOnce)), 1);
}

Costs PointsStore::Price(const Row &goods, int count) {
	return Costs::Of(goods.cost_item_types(), goods.cost_item_ids(), goods.cost_item_nums()).Times(count);
}

void PointsStore::Buy(const Row &goods, int count, std::function<void()> bought) {
	int left = Left(goods), list = ListOf(goods.mall_id()), coins = 0;
	if (left != Unlimited && count > left) return Toast(Words::BoughtAll);
	Costs price = Price(goods, count);
	if (!price.AreMet()) return Toast(Costs::NotEnough);
	ListenMouseClick::LetButtonRest();
	// Adds up only the part of the price paid in this list's coins. It stays 0 when the store has
	// no list.
	for (const Cost &cost : price)
		if (list && ItemKind{cost.type, cost.id} == RankLists::CoinOf(list)) coins += cost.count;
	// The goods are held by reference until an answer comes, so callers must pass a row of the
	// table and not a temporary copy.
	auto deliver = [&goods, count, bought = std::move(bought)] {
		Deliver(goods, count);
		if (bought) bought();
	};
	// Coins for goods: the service has to know of them first.
	if (ItemKind{goods.type(), goods.item_id()} == IslandsPlunder::IslandsPlunder::NauticalCoin)
		return IslandsPlunder::IslandsPlunder::ExchangeNauticalCoin(NumFormat::Count(int64_t(goods.item_num()) * count),
		                                                            deliver);
	// Without coins the service need not agree. Saving comes after the delivery, so that the save
	// contains it.
	if (coins < 1) return deliver(), PurchaseDropModule::SaveNow();
	ServicesDataMethod::MatchConsume(list, coins, goods.id(), deliver);
}
