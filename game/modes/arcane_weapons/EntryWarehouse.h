#pragma once

#include "game/app/NotYet.h"
#include "game/app/Singleton.h"

#include <string>

namespace Entry {

/// The abilities that arcane weapons were given.
class EntryWarehouse : public Singleton_Normal<EntryWarehouse> {
public:
	bool RemoveEntry(const std::string &code) { return NotYet(false); }
};

} // namespace Entry
