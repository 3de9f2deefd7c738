#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

/// The daily and weekly task books.
class DayAndWeekTaskPanel : public Panel {
public:
	static inline Global<Ref<DayAndWeekTaskPanel>> Me;
};
