#pragma once

#include "game/app/NotYet.h"

namespace RemakeMap {

/// The remade world, which has a clock of its own.
class MapMaster {
public:
	static void TimeStart() { NotYet(); }
	static void TimeStop() { NotYet(); }
	/// Opens its screen instead of those of the normal world, and lets its time run.
	static void StartInRemakeMap() { NotYet(); }
};

} // namespace RemakeMap
