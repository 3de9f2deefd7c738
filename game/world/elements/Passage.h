#pragma once

namespace CSV {
class part_respond_event_def;
}

/// The rules of elements that lead to another map. One of them is a dive, for which a bottle of air lasts an hour.
class Passage {
public:
	/// Real seconds for which it is still free; 0 when it has to be paid for.
	static double FreeSeconds(const CSV::part_respond_event_def &row);
	/// Pays and goes there. False, with a toast, when the cost is not at hand.
	static bool Go(const CSV::part_respond_event_def &row);
};
