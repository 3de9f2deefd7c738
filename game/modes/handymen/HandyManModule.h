#pragma once

#include "game/modes/handymen/HandyManSystem.h"

/// The handymen who were placed on the maps.
class HandyManModule {
public:
	static Handyman CreatHandyMan(int ID) {
		Handyman handyman;
		handyman.ID = ID;
		return handyman;
	}
	/// What they add there, in ten-thousandths; type 2 brings monster herds back sooner.
	static float GetRaceUpdataPara(int sceneID, int type) { return 0; }
};
