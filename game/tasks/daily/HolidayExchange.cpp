/*
 * Joins a row of the exchange table with what the save knows of it: how often it was made and
 * whether its reminder is ticked. Both lie in the codexMessage record under the row's id, so an
 * offer is only a pointer and can be copied freely. Make relies on GetExchangeMaxNum for the limit
 * and the means, then pays, counts and gives, in that order.
 */
#include "game/tasks/daily/HolidayExchange.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "tables/holiday_exchange_def.h"

#include <algorithm>

// Stands in for the limit of an offer that has none.
static constexpr int MostAtOnce = 10'000'000;

static CodexMessage &Book() { return *GameInfoData::Me->codexMessage; }

std::vector<HolidayExchange> HolidayExchange::Listed() {
	std::vector<HolidayExchange> offers;
	if (ActivitiesModule::GetHappenHolidy() == 0) return offers;
	for (const CSV::holiday_exchange_def &row : CSV::holiday_exchange_def::ms_table) {
		if (row.is_display() != 1) continue;
		const HolidayExchange &offer = offers.emplace_back(row);
		// On the first look each offer that is not sold out gets its tick; later only those that
		// still have one keep it.
		offer.Watch((offer.IsWatched() || !Book().IsInitHintList) && !offer.IsSoldOut());
	}
	// Set after the loop; within it, only the first offer would be ticked.
	Book().IsInitHintList = true;
	return offers;
}

int HolidayExchange::Id() const { return row->id(); }
Costs HolidayExchange::Price() const {
	return Costs::Of(row->need_item_type(), row->need_item_id(), row->need_item_num());
}

std::vector<Prize> HolidayExchange::Goods() const {
	return Prize::Of(row->target_item_type(), row->target_item_id(), row->target_item_num());
}

// A negative limit means none.
bool HolidayExchange::IsLimited() const { return Limit() >= 0; }
int HolidayExchange::Limit() const { return row->limited_time(); }

int HolidayExchange::Left() const {
	const int *made = Book().ExchangeNumDic.Find(AsText(Id()));
	return Limit() - (made ? *made : 0);
}

int HolidayExchange::GetExchangeMaxNum() const {
	Costs price = Price();
	// An item that costs nothing would be met without end, so such an offer cannot be made.
	if (std::ranges::any_of(price, [](const Cost &cost) { return cost.count <= 0; })) return 0;
	// With a limit of 5 and 3 made, the answer is 2 at most, however much the player has.
	return price.TimesMet(IsLimited() ? std::max(Left(), 0) : MostAtOnce);
}

bool HolidayExchange::Make(int times) const {
	// Paying comes last, so a refused count costs nothing, and a failed payment is neither counted
	// nor rewarded.
	if (times < 1 || times > GetExchangeMaxNum() || !Price().Times(times).Pay()) return false;
	int &made = Book().ExchangeNumDic[AsText(Id())];
	made = NumFormat::Sum(made, times);
	for (const Prize &prize : Goods())
		DropModule::AddDropProp(prize.type, prize.id, NumFormat::Count(int64_t(prize.count) * times),
		                        DropPropWay::游戏内直接掉落);
	TalkingDataMoudle::GameMonitorByKeyValuePair("节日兑换", "ID", AsText(Id()));
	return true;
}

bool HolidayExchange::IsWatched() const { return Util::ArrayContain(Book().ExchangeHintIDList, Id()); }

void HolidayExchange::Watch(bool on) const {
	if (!on) std::erase(Book().ExchangeHintIDList, Id());
	if (on && !IsWatched()) Book().ExchangeHintIDList.push_back(Id());
}
