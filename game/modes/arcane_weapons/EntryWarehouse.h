#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"

#include <string>

namespace Entry {

/// The abilities that arcane weapons were given.
class EntryWarehouse : public InSlot<EntryWarehouse> {
public:
	bool RemoveEntry(const std::string &code) { return NotYet(false); }
};

} // namespace Entry
