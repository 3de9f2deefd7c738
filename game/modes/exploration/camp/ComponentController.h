#pragma once

#include "game/app/NotYet.h"
#include "game/modes/exploration/map/Destination.h"

namespace NewMap_2 {

/// A widget of the map: a row of part_respond_event_def. Its node has "Icon", "Info/Name" and "Info/TaskState".
class ComponentController : public Destination {
public:
	void Init(int WidgetID) { NotYet(); }

protected:
	void Use() override { NotYet(); }
};

} // namespace NewMap_2
