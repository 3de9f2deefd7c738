#pragma once

#include "engine/base/Geometry.h"
#include "game/modes/expedition/Coordinate.h"

#include <memory>

namespace OutMapEventitems {

class MapEventController;

enum State_Type { Rest, Chase, Work, Patrol, HangOut, Escape, InitState };

/// What an event of the hex map does in one of its states.
class IState {
public:
	explicit IState(MapEventController &unit) : unit(unit) {}
	virtual ~IState() = default;
	virtual void OnStart() {}
	virtual void OnUpdate() {}
	virtual void OnExit() {}

	/// Null when a unit of that kind (ai_type) has no such state.
	static std::unique_ptr<IState> Make(State_Type state, int ai_type, MapEventController &unit);

protected:
	MapEventController &unit;
};

} // namespace OutMapEventitems
