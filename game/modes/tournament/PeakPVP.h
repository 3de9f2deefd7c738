#pragma once

#include "engine/base/Json.h"
#include "game/app/NotYet.h"
#include "game/app/Singleton.h"

namespace PeakPVP {

/// The weekly tournament.
class PeakPVP : public Singleton_Normal<PeakPVP> {
public:
	/// Sends a fight that this game has simulated to the server. The hit points that are left count out of 10000.
	void PreloadFightProgressFinish(int fightResult, int roundNum, int selfHP, int opponentHP, const Json &fightData) {
		NotYet();
	}
};

} // namespace PeakPVP
