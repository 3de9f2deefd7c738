/*
 * Settles wins against the herd an outing has attacked. The herd and the team within it come from
 * the outing's saved configuration, the drop from the row of the event. Win counts the event,
 * rolls and raises the drop, grants it and then takes one animal away, so CanGoOn called
 * afterwards tells whether another fight is possible.
 */
#include "game/fight/campaign/outings/HerdFights.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/Spoils.h"
#include "game/items/DropModule.h"
#include "game/items/PropInfo.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/instance_event_def.h"

#include <algorithm>

namespace {

constexpr int FirstVolcanoScene = 2000, LastVolcanoScene = 2008, ArcaneOfVolcano = 400010;
constexpr int FirstRichHerd = 15009, LastRichHerd = 15013; ///< these drop twice as much

RaceInfo *Herd() {
	auto *herd = PlayerData::Me->RaceDic.Find(AsText(GameInfoData::Me->goOutConfigurationData->EventTargetID));
	return herd ? herd->get() : nullptr;
}

Spoils Roll(const CSV::instance_event_def &event) {
	Spoils spoils;
	if (event.drop_id() != 0) spoils.Add(DropModule::AnalysisDrop(event.drop_id(), 1, 0));
	spoils.AddFestivalGifts(event.id());
	if (event.instance_id() >= FirstVolcanoScene && event.instance_id() <= LastVolcanoScene)
		spoils.AddArcaneWeapon(ArcaneOfVolcano, &event);
	return spoils;
}

} // namespace

RaceModelInfo *HerdFights::Troop(int eventID) {
	// A negative index becomes a huge number as size_t, so the one comparison below rejects it
	// along with those past the end.
	auto index = size_t(GameInfoData::Me->goOutConfigurationData->EventTargetModelIndex);
	RaceInfo *herd = CSV::instance_event_def::Find(eventID) ? Herd() : nullptr;
	return herd && index < herd->RaceModelList.size() ? &herd->RaceModelList[index] : nullptr;
}

bool HerdFights::CanGoOn(int eventID) { return Troop(eventID) && Troop(eventID)->Num > 0; }

HerdFights::Yield HerdFights::Win(int eventID, bool isListed) {
	auto *event = CSV::instance_event_def::Find(eventID);
	if (!event) return {};
	int &times = PlayerData::Me->explorationSchedule->EventHappenTimesDic[AsText(EventKind::Key(*event))];
	times = NumFormat::Sum(times, 1);

	Spoils spoils = Roll(*event);
	// The texts are taken before the loop changes the numbers, so they show the plain roll.
	Yield yield{spoils.DropTexts()};
	DropBonus bonus = DropBonus::Of(event);
	// Goes by the event's target, the herd, and not by the id of the event.
	bool isRich = event->event_target() >= FirstRichHerd && event->event_target() <= LastRichHerd;
	// Items are changed in place, so Grant below hands out the raised numbers; `given` gets copies
	// of them.
	for (PropInfo &item : spoils.items) {
		// The fraction is cut off before doubling: 7.5 after the bonus gives 7, and 14 from a rich
		// herd, not 15. The product is formed in 64 bits before Count turns it into an amount.
		item.Num = NumFormat::Count(int64_t(Truncate(bonus.On(item.Num))) * (isRich ? 2 : 1));
		yield.given.push_back(std::make_shared<PropInfo>(item));
	}
	spoils.Grant(isListed ? spoils.items.size() : 0);
	const GoOutConfigurationData &outing = *GameInfoData::Me->goOutConfigurationData;
	// An empty or missing team is left alone, though the drop has been given by then.
	if (CanGoOn(eventID)) Monster::KillMonster(outing.EventTargetID, outing.EventTargetModelIndex);
	return yield;
}
