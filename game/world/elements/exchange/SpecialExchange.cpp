/*
 * Works out the price and the outcome of a special exchange from its table row and the element's
 * state. Exchange pays first and stops if that fails. A plain exchange then gives its reward and
 * reports it to the tasks; a cultivation goes to Cultivate, which counts payments in `Lv` and
 * rewards the one that fills the row.
 */
#include "game/world/elements/exchange/SpecialExchange.h"

#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_exchange_special.h"

namespace {
enum : int { NotFondYet = 560, WonOver = 561 };
}

bool SpecialExchange::IsPlain() const { return offer.exchange_type() == 1; }

Costs SpecialExchange::Materials(int count) const {
	// An empty list, or a first type of 0, means that nothing is asked for.
	if (offer.need_auxiliary_type().empty() || offer.need_auxiliary_type()[0] == 0) return {};
	Costs once = Costs::Of(offer.need_auxiliary_type(), offer.need_auxiliary_id(), offer.need_auxiliary_num());
	// At 2 pieces each, three plain exchanges take 6; a cultivation takes 2, whatever the count.
	return IsPlain() ? once.Times(count) : once;
}

bool SpecialExchange::Exchange(int count) const {
	constexpr int ExchangeMade = 206;
	if (IsPlain() && count <= 0) return false;
	if (!Materials(count).Pay()) return Toast(Costs::NotEnough), false;
	// True means that he has paid, also while the row of hearts is not full yet.
	if (!IsPlain()) return Cultivate(), true;
	Reward(count, Words::BoughtThese);
	TaskbarModule::UpdateTaskbarState_Type3(offer.reward_auxiliary_type(), offer.reward_auxiliary_id(),
	                                        NumFormat::Count(int64_t(count) * offer.reward_auxiliary_num()));
	TaskbarModule::UpdateTaskbarState_Type202_232(ExchangeMade);
	return true;
}

void SpecialExchange::Reward(int count, int text) const {
	int type = offer.reward_auxiliary_type(), id = offer.reward_auxiliary_id();
	int given = NumFormat::Count(int64_t(count) * offer.reward_auxiliary_num());
	DropModule::AddDropProp(type, id, given, DropPropWay::兑换获取);
	Toast(Word(text) + PropModule::GetPropName(type, id) + "*" + AsText(given));
}

void SpecialExchange::Cultivate() const {
	constexpr int CraterDwellers = 15093;
	state.Lv = NumFormat::Sum(state.Lv, 1);
	// With a goal of 3, the first two payments end here with `Lv` at 1 and 2; the third makes it 3
	// and goes on to the reward.
	if (state.Lv < offer.train_star_num()) return Toast(NotFondYet);
	// Lets the row be filled anew, and tells the panel that it was full.
	state.Lv = 0;
	Reward(1, WonOver);
	if (state.ID != WidgetIds::Crater) return;
	VolcanicIsland::VolcanicIsland::Instance->AddRace(CraterDwellers);
	MapElementModule::Complete(state);
	TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "完成火山口", "*");
}
