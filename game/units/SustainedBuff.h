#pragma once

#include "game/save/Saved.h"

/// Lasting effects on a unit or building while the home is being invaded. Start times are game seconds since 1970,
/// the others seconds.
struct SustainedBuff {
	bool IsSilence = false; ///< the unit does not act
	double SilenceST = 0;
	int SilencingTime = 0;
	bool IsBurning = false;
	int BurningAttribID = 0;   ///< each second this attribute of the unit is taken from its hit points …
	int BurningBaseDamage = 0; ///< … and this much besides
	double BurnST = 0;
	float BurnUpateTime = 0; ///< engine time of the last burn
	int BurningTime = 0;
	bool IsHaveShield = false;
	int ShieldHp = 0, ShieldMaxHp = 0;
	double ShieldGetTime = 0;
	int ShieldContinueTime = 0;

	SAVED(IsSilence, SilenceST, SilencingTime, IsBurning, BurningAttribID, BurningBaseDamage, BurnST, BurningTime,
	      IsHaveShield, ShieldHp, ShieldMaxHp, ShieldGetTime, ShieldContinueTime)
};
