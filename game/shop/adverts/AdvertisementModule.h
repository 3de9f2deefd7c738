#pragma once

#include "game/app/NotYet.h"

/// What adverts give.
class AdvertisementModule {
public:
	/// Seconds until the owl is back.
	static double GetResidualsTime() { return NotYet(0); }
	/// Brings the owl back when its time has come.
	static void UpdateOwl() { NotYet(); }
	/// The reward of chapter 2 for those who have watched enough.
	static void HandOutChapter2AttribReward() { NotYet(); }
};
