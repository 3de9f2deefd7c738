#pragma once

namespace RemakeMap {

/// The remade world, which has a clock of its own.
class MapMaster {
public:
	static void TimeStart() {}
	static void TimeStop() {}
	/// Opens its screen instead of those of the normal world, and lets its time run.
	static void StartInRemakeMap() {}
};

} // namespace RemakeMap
