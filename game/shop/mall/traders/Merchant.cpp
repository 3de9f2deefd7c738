/*
 * Trades one kind of item for another at a merchant and keeps count of how often each offer was
 * used. The counts lie in ShopBuyTimes under the row's id, and UpdataShowBuyTimes sets them back
 * when a day, week or month has passed, so it should run before limits are read. Limit, Left and
 * Most turn a count into what may still be bought, Price and CanPay cover the cost, and Exchange
 * ties them together. Offers of the Pool type share one allowance; when it is used up they remain
 * for sale at a changed price.
 */
#include "game/shop/mall/traders/Merchant.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/config/GamePara.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/expedition/OutBackpack.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr int CardsShare = 105, FactorBeyondPool = 106; ///< rows of game_para
constexpr int HidesWhatIsGone = 10000;                  ///< shop
constexpr int Exchanged = 206;                          ///< event of tasks
constexpr int FirstExplorationMap = 100000, LastExplorationMap = 109999, FirstRewardRow = 303, LastRewardRow = 309;

// Only equipment is looked for in the warehouse; other costs must be met without it.
int Stored(const Cost &cost) {
	return cost.type == PropType::Equipment ? Warehouse::WarehouseSystem::Instance->GetPropNum(cost.type, cost.id) : 0;
}

void Take(const Cost &cost) {
	// The warehouse pays first and the backpack the rest: a cost of 5 with 3 stored takes 3 there
	// and 2 from the backpack.
	int stored = std::min(Stored(cost), cost.count);
	if (stored > 0) Warehouse::WarehouseSystem::Instance->DeleteProp(cost.type, cost.id, stored);
	if (cost.count > stored) BackpackModule::DeleteProp(cost.type, cost.id, cost.count - stored);
}

/// On an exploration map it goes into the bag that is carried there.
void Give(const Merchant::Row &row, int count) {
	int type = row.reward_auxiliary_type(), id = row.reward_auxiliary_id(), map = WorldRecords::Whereabouts().MapID;
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	// These rows are merged into the list of rewards instead of being dropped into the bag as
	// loose items.
	bool isKeptAsReward = row.id() >= FirstRewardRow && row.id() <= LastRewardRow;
	if (map < FirstExplorationMap || map > LastExplorationMap)
		DropModule::AddDropProp(type, id, count, DropPropWay::兑换获取);
	else if (auto item = PropModule::CreatProp(type, id, count))
		isKeptAsReward ? DropModule::Merge(bag.rewardPropList, *item) : bag.DropProp_OutMap(item);
	TaskbarModule::UpdateTaskbarState_Type3(type, id, count);
}

/// Whether the period has changed; it is the present one afterwards.
bool Turn(int *stored, int now) { return stored && std::exchange(*stored, now) != now; }

} // namespace

void Merchant::UpdataShowBuyTimes() {
	// Kept in a variable because a second call to Turn in the same week would say false, and two
	// entries of the table below need the answer.
	bool isNewWeek = Turn(week, TimeFormat::GetNowTimeStampWeeks());
	// Indexed by exchange_normal_type: the day, the week twice, then the month.
	const bool isOver[] = {Turn(day, TimeFormat::GetNowDay()), isNewWeek, isNewWeek,
	                       Turn(month, TimeFormat::GetNowTimeStampMonth())};
	for (auto &[id, count] : *ShopBuyTimes)
		if (const Row *row = Row::Find(ToInt(id));
		    row && size_t(row->exchange_normal_type()) <= Monthly && isOver[row->exchange_normal_type()])
			count = 0;
	if (isNewWeek) WorldRecords::Happened().IsShowSoulStoneHint = false;
}

std::vector<const Merchant::Row *> Merchant::Offers() const {
	std::vector<const Row *> offers;
	for (const Row &row : Row::ms_table)
		if (row.is_display() == 1 && row.exchange_normal_id() == ShopID && IsShow(row)) offers.push_back(&row);
	return offers;
}

bool Merchant::IsShow(const Row &row) const {
	// In this one shop an offer disappears when its count reaches its limit. A negative limit
	// means unlimited, so such an offer stays.
	return ShopID != HidesWhatIsGone || row.exchange_normal_time() < 0 || CountOf(row) < row.exchange_normal_time();
}

/// By all his offers together.
int Merchant::GetExchangeNum() const {
	int used = 0;
	for (const Row *offer : Offers()) used = NumFormat::Sum(used, CountOf(*offer));
	return used;
}

int Merchant::CountOf(const Row &row) const {
	const int *count = ShopBuyTimes->Find(AsText(row.id()));
	return count ? *count : 0;
}

// -1 means unlimited. While a month card runs, Pool offers get more: a limit of 10 becomes 15 if
// the parameter holds 5.
int Merchant::Limit(const Row &row) const {
	if (row.exchange_normal_time() < 0) return -1;
	bool hasMore = row.exchange_normal_type() == Pool && MonthCardManager::Runs();
	return row.exchange_normal_time() + (hasMore ? Truncate(GamePara(CardsShare)) : 0);
}

bool Merchant::IsOwned(const Row &row) {
	return ItemLimits::IsOwnedForGood(row.reward_auxiliary_type(), row.reward_auxiliary_id());
}

// -1 stands for unlimited, so test for a negative number before comparing. Pool offers subtract
// what all offers used together: with a limit of 15 and counts of 6 and 4, each of them has 5
// left.
int Merchant::Left(const Row &row) const {
	if (IsOwned(row)) return 0;
	if (Limit(row) < 0) return -1;
	int64_t used = row.exchange_normal_type() == Pool ? GetExchangeNum() : CountOf(row);
	return NumFormat::Count(Limit(row) - used);
}

bool Merchant::IsBeyondPool(const Row &row) const { return row.exchange_normal_type() == Pool && Left(row) == 0; }

float Merchant::PriceFactor() { return GamePara(FactorBeyondPool); }

int Merchant::Most(const Row &row) const {
	// While the pool lasts, a purchase cannot exceed what is left in it, so one purchase never
	// mixes the two prices.
	return Left(row) < 0 || IsBeyondPool(row) ? mostAtOnce : std::min(Left(row), mostAtOnce);
}

// Searches by halves, which works because the price does not fall as the number grows. With at
// most 10 and money for 3, the range is 1 to 9, the first number whose successor is too dear is 3
// at index 2, and the result is 3. It never goes below 1, even if not a single one can be paid
// for, so CanPay is still needed.
int Merchant::MostAffordable(const Row &row) const {
	auto further = std::views::iota(1, std::max(Most(row), 1));
	auto tooMany = std::ranges::partition_point(further, [&](int times) { return CanPay(row, times + 1); });
	return int(tooMany - further.begin()) + 1;
}

bool Merchant::CanPay(const Row &row, int times) const {
	return std::ranges::all_of(Price(row, times), [](const Cost &cost) { return Owned(cost) >= cost.count; });
}

Costs Merchant::Price(const Row &row, int times) const {
	Costs costs = Costs::Of(row.need_auxiliary_type(), row.need_auxiliary_id(), row.need_auxiliary_num()).Times(times);
	// Type 0 marks an unused cost column.
	std::erase_if(costs, [](const Cost &cost) { return cost.type == 0; });
	if (IsBeyondPool(row))
		for (Cost &cost : costs) cost.count = Truncate(float(cost.count) * PriceFactor());
	return costs;
}

int Merchant::Owned(const Cost &cost) { return NumFormat::Sum(cost.Owned(), Stored(cost)); }

// All refusals come before the first change, so a failed exchange takes and counts nothing.
bool Merchant::Exchange(const Row &row, int times) {
	if (times < 1 || times > Most(row)) return Toast(Words::BoughtAll), false;
	// Worked out before the count goes up, since using the last of the pool would change the
	// price.
	Costs price = Price(row, times);
	if (!CanPay(row, times)) return Toast(Costs::NotEnough), false;
	if (!SalvageTrades::HasRoomFor(row.reward_auxiliary_type())) return false;
	// Purchases beyond the pool are not counted.
	if (!IsBeyondPool(row)) (*ShopBuyTimes)[AsText(row.id())] += times;
	for (const Cost &cost : price) Take(cost);
	// Multiplied in 64 bits, so the product cannot overflow before Count receives it.
	int count = NumFormat::Count(int64_t(row.reward_auxiliary_num()) * times);
	Give(row, count);
	TaskbarModule::UpdateTaskbarState_Type202_232(Exchanged);
	Toast(Format("{0}{1}*{2}", Word(Words::BoughtThese),
	             PropModule::GetPropName(row.reward_auxiliary_type(), row.reward_auxiliary_id()), count));
	return true;
}

void Merchant::ResetExchangeNum() {
	// A missing entry reads as 0 in CountOf, so erasing is enough. Offers returns a list of its
	// own, which the erasing does not disturb.
	for (const Row *row : Offers()) ShopBuyTimes->Erase(AsText(row->id()));
	WorldRecords::Happened().IsShowSoulStoneHint = false;
}
