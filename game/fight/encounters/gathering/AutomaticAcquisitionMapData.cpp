/*
 * Keeps, for one scene, how many of each herd are to be gathered at a tap, and runs the gathering.
 * Prepare fills EventDatas with counts for the mastered events, the panel may then change them,
 * and Acquisition takes whatever stands above 0 and notes it in LastNum for the next Prepare. The
 * objects are held by the game's data under the scene's id as text, so whoever calls Of for a
 * scene works on the same one.
 */
#include "game/fight/encounters/gathering/AutomaticAcquisitionMapData.h"

#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/gathering/AcquisitionEventRecords.h"
#include "game/fight/encounters/gathering/BagGear.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/units/Monster.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"
#include "tables/monster_grow.h"

#include <map>

AutomaticAcquisitionMapData &AutomaticAcquisitionMapData::Of(int MapID) {
	auto &map = GameInfoData::Me->AutomaticAcquisitionMapDatas[AsText(MapID)];
	if (!map) map = std::make_shared<AutomaticAcquisitionMapData>();
	return *map;
}

std::vector<int> AutomaticAcquisitionMapData::EventsOf(int MapID) {
	std::vector<int> events;
	for (const CSV::instance_event_def &event : CSV::instance_event_def::ms_table) {
		if (event.instance_id() != MapID || !EventKind::IsOfHerd(&event)) continue;
		auto *herd = CSV::monster_grow::Find(event.event_target());
		// A renew of -1 leaves the herd out. The strengthened monster must have a row too, since
		// the panel reads its name and portrait without a test.
		if (herd && herd->renew() != -1 && CSV::monster_def::Get(Monster::GetStrengthenMonsterID(event.event_target())))
			events.push_back(event.id());
	}
	return events;
}

bool AutomaticAcquisitionMapData::IsMastered(int EventID) {
	const ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	return AutomaticAcquisitionEventData{EventID}.Kind() == EventKind::Fight
	           ? progress.PassEventIDForRound.Contains(AsText(EventID))
	           : Util::ArrayContain(progress.PassEventID, EventID);
}

void AutomaticAcquisitionMapData::Prepare(int MapID) {
	// LastNum stays as it is while Num is cut to the herd below: after a run of 8, a herd of 3
	// gives 3 now, and 8 again once it has grown back.
	for (auto &[id, event] : EventDatas)
		if (event->LastNum > 0) event->Num = event->LastNum;

	std::map<int, int> promised; // durability, by the type of tool
	for (int id : EventsOf(MapID)) {
		if (!IsMastered(id)) continue;
		auto &event = EventDatas[AsText(id)];
		if (!event) {
			event = std::make_shared<AutomaticAcquisitionEventData>(AutomaticAcquisitionEventData{id});
			if (event->Kind() == EventKind::Fight) continue; // those are chosen by himself
			int need = event->GetUseEquipDurabilityByTimes(1), tool = event->GetEventEquipType();
			event->Num = event->GetRaceNum();
			// New events that share a type of tool must not count on the same durability. With 100
			// in the bag and 10 a head, a herd of 6 promises 60, so the next new event gets at
			// most (100 - 60) / 10 = 4. A need of 0 skips the division.
			if (need >= 1) event->Num = std::min(event->Num, (BagGear::AllDurability(tool) - promised[tool]) / need);
			promised[tool] += need * event->Num;
		}
		event->Num = std::min(event->Num, event->GetRaceNum());
	}
}

int AutomaticAcquisitionMapData::GetEventNum() const {
	return int(std::ranges::count_if(EventDatas, [](const auto &entry) { return entry.second->Num > 0; }));
}

int AutomaticAcquisitionMapData::DurabilityFor(int kind) const {
	int sum = 0;
	for (const auto &[id, event] : EventDatas)
		if (event->Num >= 1 && event->Kind() == kind) sum = NumFormat::Sum(sum, event->GetUseEquipDurability());
	return sum;
}

void AutomaticAcquisitionMapData::Acquisition() {
	constexpr int ReportTitle = 2881, SeeTheReport = 3240; // texts
	std::string report;
	for (auto &[id, event] : EventDatas) {
		if (event->Num < 1) continue;
		report += event->AutomaticAcquisition().Report() + "\n\n";
		event->LastNum = event->Num;
	}
	if (auto dialog = Open<LongHintPanel>()) dialog->Init(Word(ReportTitle), report);
	Toast(SeeTheReport);
}
