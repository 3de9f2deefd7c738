/*
 * Finds a hunter's offers in the exchange table, works out what is left and what it costs, and
 * carries out an exchange. The place decides nearly everything: which shop the widget has, which
 * counters hold the purchases, who pays and where the goods go. The object keeps only its keys;
 * the counts lie in the map's data, so another one made with the same keys sees the same numbers.
 */
#include "game/modes/exploration/camp/HunterShop.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_normal.h"

namespace NewMap_2 {

int HunterShop::ShopID() const {
	auto *row = CSV::part_respond_event_def::Get(widgetID);
	if (!row) return 0;
	const auto &shops = place == OperationPlace::NewMap ? row->type_para4() : row->type_para5();
	return shops.empty() ? 0 : shops[0];
}

int &HunterShop::Bought(const Offer &offer) const {
	auto map = OutMapUtil::GetOutMapData(mapID);
	auto &shops = place == OperationPlace::NewMap ? map->onceChallengeBuyTimes : map->shopBuyTimes;
	// Counts lie under the widget first and then the offer, so two hunters with the same shop
	// count apart. The reference lets Exchange raise the number in place.
	return shops[AsText(widgetID)][AsText(offer.id())];
}

std::vector<const HunterShop::Offer *> HunterShop::Offers() const {
	constexpr int HidesWhatIsSoldOut = 10000;
	std::vector<const Offer *> offers;
	int shop = ShopID();
	for (const Offer &offer : CSV::part_respond_exchange_normal::ms_table)
		if (offer.exchange_normal_id() == shop && offer.is_display() == 1 &&
		    (shop != HidesWhatIsSoldOut || Left(offer) > 0))
			offers.push_back(&offer);
	return offers;
}

int HunterShop::Left(const Offer &offer) const {
	// A negative limit means no limit.
	if (offer.exchange_normal_time() < 0) return NumFormat::Largest;
	// A count above the limit gives 0: with 3 allowed and 5 bought nothing is left, not -2.
	return std::max(offer.exchange_normal_time() - Bought(offer), 0);
}

Costs HunterShop::Price(const Offer &offer, int count) const {
	if (offer.need_auxiliary_type().empty() || offer.need_auxiliary_type()[0] == 0) return {};
	return Costs::Of(offer.need_auxiliary_type(), offer.need_auxiliary_id(), offer.need_auxiliary_num())
	    .Times(count)
	    .In(place);
}

bool HunterShop::GoesHome(const Offer &offer) const {
	return place == OperationPlace::NewMap && offer.is_out_appendage() == 1;
}

void HunterShop::Exchange(const Offer &offer, int count) const {
	constexpr int ExchangeMade = 206;
	if (count < 1 || count > Left(offer)) return;
	// Paying comes after the check of the count and before the goods, so a failed payment changes
	// neither bag nor counter.
	if (!Price(offer, count).Pay()) return Toast(Costs::NotEnough);
	int type = offer.reward_auxiliary_type(), id = offer.reward_auxiliary_id(),
	    sum = NumFormat::Count(int64_t(offer.reward_auxiliary_num()) * count);
	bool isForPack = place == OperationPlace::NewMap && !GoesHome(offer);
	if (isForPack)
		OutMapSystem::Instance->outBackpack.DropProp_OutMap(type, id, sum);
	else
		DropModule::AddDropProp(type, id, sum, DropPropWay::其他);
	int &bought = Bought(offer);
	// Exchanges are counted, not pieces: taking an offer of 5 pieces 3 times hands out 15 and adds
	// 3.
	bought = NumFormat::Sum(bought, count);

	std::string name = PropModule::GetPropName(type, id);
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    "凛冬将至", Format("商店{0}兑换_{1}", place == OperationPlace::NewMap ? 1 : 2, mapID), name);
	if (mapID == MapIds::AutumnMap) TalkingDataMoudle::GameMonitorByKeyValuePair("暮秋", "商店兑换", name);
	TaskbarModule::UpdateTaskbarState_Type3(type, id, sum);
	TaskbarModule::UpdateTaskbarState_Type202_232(ExchangeMade);
	Toast(Word(Words::BoughtThese) + (isForPack ? name : ElementBag::InBackpack(name)) + "*" + AsText(sum));
}

} // namespace NewMap_2
