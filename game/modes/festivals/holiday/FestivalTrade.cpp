/*
 * Decides whether a row of a festival's exchange can be traded, and carries the trade out. A trade
 * object holds only a pointer to its table row; unlocks and counts live in the festival's save
 * data, so copies of it agree. Make checks layer, unlock, price and limit before it takes
 * anything, then records the trade, gives the goods and adds the layer's bonus where one is due.
 */
#include "game/modes/festivals/holiday/FestivalTrade.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_exchange_layer_handsel.h"

#include <algorithm>

namespace {

enum { TradeIsMade = 2240, LayerIsClosed = 2369 };

} // namespace

std::vector<FestivalTrade> FestivalTrade::Of(int shop) {
	std::vector<FestivalTrade> trades;
	for (auto &row : CSV::holiday_exchange_def::ms_table)
		if (row.shop_id() == shop) trades.emplace_back(row);
	return trades;
}

bool FestivalTrade::LayerIsNull(int shop, int layer) {
	// A layer without a single trade counts as used up too.
	return std::ranges::all_of(
	    Of(shop), [layer](const FestivalTrade &trade) { return trade.row->layer() != layer || trade.IsUsedUp(); });
}

UnlockTerms FestivalTrade::Terms() const { return UnlockTerms(*row); }

Costs FestivalTrade::Price() const {
	return Costs::Of(row->need_item_type(), row->need_item_id(), row->need_item_num());
}

int FestivalTrade::Made() const { return FestivalModule::GetProductBeBuyTimes(row->shop_id(), row->id()); }
// A negative limit means no limit, while 0 is used up from the start.
bool FestivalTrade::IsUsedUp() const { return row->limited_time() >= 0 && Made() >= row->limited_time(); }

bool FestivalTrade::IsUnlocked() const {
	// Trades without terms are open without ever being recorded.
	return Terms().AreNone() || Util::ArrayContain(GameInfoData::Me->festival->UnLockShopID, row->id());
}

bool FestivalTrade::Unlock() const {
	// Keeps an open trade from being paid for and recorded a second time.
	if (IsUnlocked()) return true;
	if (!Terms().Pay()) return false;
	GameInfoData::Me->festival->UnLockShopID.push_back(row->id());
	return true;
}

bool FestivalTrade::CanBeMade() const {
	return !IsUsedUp() && (IsUnlocked() || Terms().IsCanUnLock()) && Price().AreMet();
}

bool FestivalTrade::Make() const {
	auto *layers = CSV::holiday_exchange_layer_handsel::Find(row->shop_id());
	// A shop without a row for layers skips this check and gives no bonus.
	if (layers && row->layer() > FestivalModule::GetCanExchangeMaxLayer(row->shop_id()))
		return Toast(LayerIsClosed), false;
	if (!IsUnlocked()) return Toast(Words::ConditionsNotMet), false;
	if (!Price().AreMet()) return Toast(Costs::NotEnough), false;
	if (IsUsedUp()) return Toast(Words::TooMany), false;

	// Read before the count goes up below, as the bonus depends on it.
	bool isFirst = Made() == 0;
	Price().Take();
	auto &shop = GameInfoData::Me->festival->ShopDic[AsText(row->shop_id())];
	if (!shop) shop = std::make_shared<FestivalShop>();
	int &made = shop->ExchangeRecordDic[AsText(row->id())];
	made = NumFormat::Sum(made, 1);
	Toast(TradeIsMade);
	DropModule::AddDropProp(row->target_item_type(), row->target_item_id(), row->target_item_num(), 1, true,
	                        DropPropWay::兑换获取);
	// With type 1 the bonus comes with every trade, otherwise only with the first one of this row.
	if (layers && (isFirst || layers->handsel_type() == 1)) GiveBonus();
	TalkingDataMoudle::GameMonitorByKeyValuePair("节日兑换", "ID", AsText(row->id()));
	return true;
}

void FestivalTrade::GiveBonus() const {
	auto *layers = CSV::holiday_exchange_layer_handsel::Get(row->shop_id());
	// Layers count from 1 and the bonus lists from 0: layer 2 reads index 1, and layer 0 is turned
	// away by the check below.
	int index = row->layer() - 1;
	if (!layers || index < 0 || index >= layers->extra_type().size()) return;
	int type = layers->extra_type()[index], id = layers->extra_id()[index], count = layers->extra_num()[index];
	if (type == 0) return;
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	DropModule::ShowHint(type, id, count);
}
