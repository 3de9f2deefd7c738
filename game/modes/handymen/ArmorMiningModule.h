#pragma once

#include "game/modes/handymen/mining/Drilling.h"
#include "game/modes/handymen/mining/MiningBag.h"
#include "game/modes/handymen/mining/MiningEvents.h"
#include "game/modes/handymen/mining/Pit.h"

/// The rules of the tar pit under one name: ArmorMiningModule::UpdateMiningState, ArmorMiningModule::EventFail … Each
/// part has a file of its own.
class ArmorMiningModule : public Pit, public Drilling, public MiningBag, public MiningEvents {};
