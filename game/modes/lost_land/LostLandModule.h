#pragma once

#include "game/modes/lost_land/altar/Altar.h"
#include "game/modes/lost_land/camp/CampStall.h"
#include "game/modes/lost_land/camp/SearchingTasks.h"
#include "game/modes/lost_land/run/BoxRing.h"
#include "game/modes/lost_land/run/Rounds.h"
#include "game/modes/lost_land/run/RunClock.h"

/// The rules of the Lost Land under one name: LostLandModule::UpdateRound, LostLandModule::GetAltarAdd … Each part has
/// a file of its own; here are the bosses of its camps.
class LostLandModule : public Rounds,
                       public RunClock,
                       public BoxRing,
                       public SearchingTasks,
                       public CampStall,
                       public Altar {
public:
	/// Whether a boss of the present map is still to be beaten.
	static bool IsHaveBoss();
	/// How many bosses of a map have been beaten.
	static int GetLostLandChallengeLv(int MapID);
};
