#pragma once

#include "game/app/NotYet.h"

namespace SpringFestival {

/// The kumquat tree of the spring festival.
class KumquatData {
public:
	/// What the fruit that were eaten add to a hero's attribute.
	static int AttribAdd(int AttribID) { return NotYet(0); }
};

} // namespace SpringFestival
