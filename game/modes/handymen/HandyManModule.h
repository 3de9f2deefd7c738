#pragma once

#include "game/modes/handymen/chests/HandymanChests.h"
#include "game/modes/handymen/errands/HandymanErrands.h"
#include "game/modes/handymen/roster/HandymanAbilities.h"
#include "game/modes/handymen/roster/HandymanGear.h"
#include "game/modes/handymen/roster/HandymanRoster.h"
#include "game/modes/handymen/trials/HandymanTrials.h"

/// The rules of the helpers, whom the tables call partners, under one name: HandyManModule::GetHandyManAttrib,
/// HandyManModule::SetMonsterAddon … Each part has a file of its own.
class HandyManModule : public HandymanAbilities,
                       public HandymanRoster,
                       public HandymanGear,
                       public HandymanErrands,
                       public HandymanTrials,
                       public HandymanChests {};
