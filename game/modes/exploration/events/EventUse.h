#pragma once

struct OutMapUnitData;

namespace NewMap_2 {

/// What is booked when an event of the map was used once, whatever it was. Do it as soon as that is decided: what the
/// player sees of it afterwards may be cut short.
class EventUse {
public:
	/// A fight tells the tasks itself.
	static void Book(OutMapUnitData &unit, bool wasFight = false);
};

} // namespace NewMap_2
