#include "game/modes/arcane_weapons/EntryWarehouse.h"

static const Entry::EntryWarehouse::Key key("EntryWarehouse");
