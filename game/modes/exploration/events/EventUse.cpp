/*
 * Books one use of an event: counts it, sets the cooldown state at the limit, and passes it on to
 * the tasks and the statistics.
 */
#include "game/modes/exploration/events/EventUse.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/clock/TimeSchedule.h"
#include "tables/survive_instance_event.h"

namespace NewMap_2 {

void EventUse::Book(OutMapUnitData &unit, bool wasFight) {
	unit.UseTimes = NumFormat::Sum(unit.UseTimes, 1);
	// From here on EventShow treats the unit as used up at its next update.
	if (unit.UseTimes >= unit.MaxTimes) unit.IsCDState = true;
	TaskbarModule::UpdateTaskbarState_Type242();
	TimeSchedule::KeepGains();
	if (!wasFight) TaskbarModule::UpdateTaskbarState_Type200_201(unit.ID);

	int map = OutMapSystem::Instance->playerData.MapID;
	TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "事件完成_" + AsText(map), AsText(unit.ID));
	// The row is looked up on the autumn map only; elsewhere the pointer stays null and the second
	// report is not sent.
	auto *event = map == MapIds::AutumnMap ? CSV::survive_instance_event::Find(unit.ID) : nullptr;
	if (event) TalkingDataMoudle::GameMonitorByKeyValuePair("暮秋", "事件完成", DescFormat::GetDesc(event->tips()));
}

} // namespace NewMap_2
