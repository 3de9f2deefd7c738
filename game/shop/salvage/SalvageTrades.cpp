/*
 * Trades the salvage's takings: points for shop goods, a token for a pet, gold or copper hooks for
 * silver ones. Every trade runs in the same order: test that it is allowed, take the price, hand
 * the goods over through Give. Shop and hook trades then raise a counter in the Salvage record,
 * and the next trade's limit is worked out from that counter. Prices are Costs, which know whether
 * the player can pay.
 */
#include "game/shop/salvage/SalvageTrades.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/config/GamePara.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/salvage/SalvageDraw.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/Toast.h"
#include "tables/lucky_draw.h"
#include "tables/lucky_draw_shop.h"

#include <algorithm>

namespace {

enum { TooFewPoints = 2329, StoreIsEmpty = 2424, TooManyPets = 3056 };
constexpr int MostPets = 1100, GoldHook = 20003, CopperHook = 20001;
constexpr int DiscountedRatios = 107, RegularRatios = 109, NoDiscount = 111; ///< rows of game_para

Costs PriceOf(const CSV::lucky_draw_shop &goods) {
	return {{goods.lucky_draw_cost_type(), goods.lucky_draw_cost_id(), goods.lucky_draw_cost_num()}};
}

void Give(int type, int id, int count, DropPropWay way) {
	DropModule::AddDropProp(type, id, count, way);
	Toast(Format("{0}{1}*{2}", Word(Words::BoughtThese), PropModule::GetPropName(type, id), count));
}

} // namespace

// Pets in the house and in the warehouse count together against the one limit. Items of other
// types are not limited here.
bool SalvageTrades::HasRoomFor(int itemType) {
	if (itemType != PropType::Pet && itemType != PropType::GrownPet) return true;
	if (int(PlayerData::GetPetHouse().size()) + Warehouse::WarehouseSystem::Instance->GetPetCount() <= MostPets)
		return true;
	return Toast(TooManyPets), false;
}

// The shop's limits are read from ExShopDic without a look at the month, so this has to run before
// they are shown or used. It stores the current month even when nothing is cleared, which also
// brings an older save to the newer form.
void SalvageTrades::BeginMonth() {
	Salvage &record = SalvageDraw::Record();
	int month = TimeFormat::GetNowTimeStampMonth(), last = std::exchange(record.ExShopUpdateMon, month);
	bool isSame = last == month || last == ActivitiesModule::GetNowMonth(); // older saves do not know the year
	if (!isSame) record.ExShopDic.Clear();
}

// A row without an entry counts as never traded. With a limit of 5 and 2 trades done, 3 are left;
// a negative limit is handed back as it is.
int SalvageTrades::GetClickItemMaxNum(const CSV::lucky_draw_shop &goods) {
	const int *done = SalvageDraw::Record().ExShopDic.Find(AsText(goods.id()));
	int limit = goods.lucky_draw_limit_times();
	return limit < 0 ? limit : NumFormat::Count(int64_t(limit) - (done ? *done : 0));
}

// Room is tested first, then stock, then price, and the first failure gives the toast. Only a
// stock of exactly 0 refuses, so the negative value for unlimited goods passes. A price below 1 is
// refused, so that a row without a proper price is not given away.
bool SalvageTrades::CanExchange(const CSV::lucky_draw_shop &goods) {
	if (!HasRoomFor(goods.lucky_draw_item_type())) return false;
	if (GetClickItemMaxNum(goods) == 0) return Toast(StoreIsEmpty), false;
	if (goods.lucky_draw_cost_num() < 1 || !PriceOf(goods).AreMet()) return Toast(TooFewPoints), false;
	return true;
}

// Tests again by itself, so a caller need not have asked CanExchange. Take relies on that test for
// the points being there.
void SalvageTrades::Exchange(const CSV::lucky_draw_shop &goods) {
	if (!CanExchange(goods)) return;
	PriceOf(goods).Take();
	Give(goods.lucky_draw_item_type(), goods.lucky_draw_item_id(), goods.lucky_draw_item_num(), DropPropWay::兑换获取);
	// Counts trades, not items: a row that gives 10 at once uses up 1 of its limit.
	SalvageDraw::Record().ExShopDic[AsText(goods.id())]++;
	TalkingDataMoudle::GameEventMonitor("卡池兑换：" + Split(goods.lucky_draw_name(), "#")[0]);
}

// The index counts from 0 through three columns of the pool's row that belong together: type, id
// and number.
void SalvageTrades::ExchangePet(int index) {
	auto *pool = CSV::lucky_draw::Get(SalvageDraw::PetPool);
	if (!pool || index >= pool->group2_type().size()) return;
	int type = pool->group2_type()[index], id = pool->group2_id()[index];
	// Room comes before payment, because Pay already takes the token and nothing here would return
	// it.
	if (!HasRoomFor(type)) return;
	if (!Costs{SalvageDraw::PetToken}.Pay()) return Toast(Words::NotEnough);
	Give(type, id, pool->group2_num()[index], DropPropWay::兑换获取);
	SalvageDraw::Report("伙伴币兑换", PropModule::GetPropName(type, id));
}

bool SalvageTrades::Hooks::HasDiscount() { return GamePara(NoDiscount) != 1; }

/// 5.1 stands for five that give one.
SalvageTrades::Hooks::Ratio SalvageTrades::Hooks::RatioOf(bool isDiscounted) const {
	// The direction is added to the first row: with the discount, gold reads row 107 and copper
	// 108; without it, 109 and 110. A value of 5.1 becomes given 5 and got 51 % 10 = 1, so got is
	// a single digit.
	float ratio = GamePara((isDiscounted ? DiscountedRatios : RegularRatios) + direction);
	return {Truncate(ratio), Truncate(ratio * 10) % 10};
}

// A unit is one trade at the ratio, not one hook: 3 units at 5.1 cost 15 hooks and bring 3 silver
// ones. The product is formed in 64 bits, so a large number of units cannot overflow it.
Cost SalvageTrades::Hooks::Price(int units) const {
	return {PropType::Material, direction == 金转银 ? GoldHook : CopperHook,
	        NumFormat::Count(int64_t(RatioOf(HasDiscount()).given) * units)};
}

// Each direction has its own record, under its number as text, but both are held against the same
// maximum. Units are counted, not hooks.
int SalvageTrades::Hooks::GetFishhookInventory() const {
	const Salvage &record = SalvageDraw::Record();
	return NumFormat::Count(int64_t(record.FishhookExchangeMaxNum) -
	                        record.GetFishhookExchangeRecord(AsText(int(direction))));
}

// The smaller of what the limit leaves and what the player can pay. With 40 units left, 23 hooks
// owned and 5 to a unit, it is 4. A unit price below 1 gives 0, which also keeps the division from
// a zero.
int SalvageTrades::Hooks::GetExchangMaxNum() const {
	Cost unit = Price(1);
	return unit.count < 1 ? 0 : std::min(GetFishhookInventory(), unit.Owned() / unit.count);
}

// The range test covers both limit and price, so Take needs no test of its own. The toast tells
// the two apart: an exhausted limit has its own text, any other refusal says that there is not
// enough.
bool SalvageTrades::Hooks::Convert(int units) const {
	if (units < 1 || units > GetExchangMaxNum())
		return Toast(GetFishhookInventory() == 0 ? Words::TooMany : Costs::NotEnough), false;
	Costs{Price(units)}.Take();
	Give(PropType::Material, Silver, units * RatioOf(HasDiscount()).got, DropPropWay::其他);
	SalvageDraw::Record().AddFishhookExchangeRecord(AsText(int(direction)), units);
	SalvageDraw::Report(direction == 金转银 ? "金转银" : "铜转银");
	return true;
}
