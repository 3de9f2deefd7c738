/*
 * Sorts events by how they happen and by their kind. The two tests of the happen type accept null,
 * and so does Box, which starts with one of them; Key needs a row.
 */
#include "game/fight/encounters/rules/EventKind.h"

#include "tables/instance_event_def.h"

namespace EventKind {

bool IsOnTheWay(const CSV::instance_event_def *event) { return event && event->event_happen_type() == 1; }
bool IsOfHerd(const CSV::instance_event_def *event) { return event && event->event_happen_type() == 2; }

int Key(const CSV::instance_event_def &event) { return IsOnTheWay(&event) ? Fall : event.event_type(); }

std::optional<GameEventType> Box(const CSV::instance_event_def *event) {
	// An event met on the way has no box here, even if its kind is Fight.
	if (!IsOfHerd(event)) return {};
	switch (event->event_type()) {
	case Fight: return GameEventType::战斗;
	case Fell: return GameEventType::砍伐;
	case Dig: return GameEventType::挖掘;
	case Collect: return GameEventType::采集;
	case PickUp: return GameEventType::拾取;
	default: return {};
	}
}

} // namespace EventKind
