#pragma once

#include "game/items/EquipRules.h"
#include "game/items/PropCatalogue.h"
#include "game/items/using/PropUsing.h"

/// What items are and what they do, under one name: PropModule::GetPropName, PropModule::UseProp … Each part has a file
/// of its own.
class PropModule : public PropCatalogue, public PropUsing, public EquipRules {};
