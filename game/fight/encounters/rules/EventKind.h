#pragma once

#include "game/items/boxes/BoxDropModule.h"

#include <optional>

namespace CSV {
class instance_event_def;
}

/// What is done at an event on a map (instance_event_def.event_type), and what follows from that.
namespace EventKind {

enum : int { Fight = 1, Fell = 2, Dig = 3, Collect = 4, PickUp = 5, Fall = 6 };

constexpr bool NeedsTool(int kind) { return kind >= Fell && kind <= Collect; }
/// The type of equipment that such work takes; 0 for none.
constexpr int ToolType(int kind) { return NeedsTool(kind) ? kind + 3 : 0; }
/// Where the hero carries it; for all else his weapon.
constexpr int ToolSlot(int kind) { return NeedsTool(kind) ? ToolType(kind) - 1 : 0; }
/// The attribute that says how well he does it; 0 for none.
constexpr int WorkAttribute(int kind) { return NeedsTool(kind) ? kind + 24 : 0; }

/// Whether the event is a herd that stands on its scene, or is met on the way.
bool IsOfHerd(const CSV::instance_event_def *event);
bool IsOnTheWay(const CSV::instance_event_def *event);
/// Under which events are counted and get their bonuses: the kind, but 6 for all that is met on the way.
int Key(const CSV::instance_event_def &event);
/// What a herd's event may leave a box for.
std::optional<GameEventType> Box(const CSV::instance_event_def *event);

} // namespace EventKind
