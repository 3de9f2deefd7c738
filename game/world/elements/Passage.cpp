/*
 * Decides whether a passage has to be paid for now, and where it leads. Go asks FreeSeconds first
 * and takes the cost if no free time is left; for the dive it then notes the start of a new hour
 * in the exploration schedule, where FreeSeconds finds it next time.
 */
#include "game/world/elements/Passage.h"

#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/ui/LoadPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/places/resources/ResourceMapPanel.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"

static constexpr double BottleSeconds = 3600;

double Passage::FreeSeconds(const CSV::part_respond_event_def &row) {
	if (row.id() != WidgetIds::Whirlpool) return 0;
	auto &schedule = *PlayerData::Me->explorationSchedule;
	return TimeSystem::Left(schedule.oxygenBottleTime, schedule.oxygenBottleBefore, BottleSeconds);
}

bool Passage::Go(const CSV::part_respond_event_def &row) {
	ElementCost cost{row, ElementBag::Backpack()};
	// An element without a cost skips the payment, and so does a dive while its hour lasts.
	if (cost.Exists() && FreeSeconds(row) == 0) {
		if (!cost.Check()) return false;
		cost.Take();
		if (row.id() == WidgetIds::Whirlpool) {
			// Both fields are set together, because FreeSeconds reckons with both.
			PlayerData::Me->explorationSchedule->oxygenBottleTime = AsText(TimeFormat::GetNowSecondsTime());
			PlayerData::Me->explorationSchedule->oxygenBottleBefore = 0;
		}
	}
	int map = Truncate(row.type_para1());
	if (row.type() == WidgetType::Passage) {
		MapJumpModule::MapJump(map, true);
		return true;
	}
	// This map gets its own panel, and the jump goes to the world map instead.
	if (!cost.Exists() && map == MapIds::SecondResourceMap) {
		Open<ResourceMapPanel>();
		map = MapIds::WorldMap;
	}
	MapJumpModule::MapJump(Truncate(row.type_para2()), map);
	return true;
}
