#pragma once

#include "game/app/NotYet.h"
#include "game/modes/handymen/HandyManSystem.h"

#include <string>

/// The handymen who were placed on the maps.
class HandyManModule {
public:
	static Handyman CreatHandyMan(int ID) {
		Handyman handyman;
		handyman.ID = ID;
		return handyman;
	}
	/// What they add there, in ten-thousandths; type 2 brings monster herds back sooner.
	static float GetRaceUpdataPara(int sceneID, int type) { return NotYet(0); }
	/// His trade, as screens name it.
	static std::string GetHandyManTypeDesc(int ID) {
		NotYet();
		return {};
	}
	/// Starts their trial, once.
	static void InitTrial() { NotYet(); }
	/// Makes the big boss of this week.
	static void UpdateBigBoss() { NotYet(); }
	/// Brings what they have studied back to its limits.
	static void CheckHamdyMan() { NotYet(); }
};
