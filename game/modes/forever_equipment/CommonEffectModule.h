#pragma once

#include "game/app/NotYet.h"

/// The bonuses of artifacts, home skills and bonds of permanent equipment, added up.
class CommonEffectModule {
public:
	/// What they add to a number, by the kind of effect and what it is for.
	static float GetAllEffectAddNum(int effectType, int para1, int para2) { return NotYet(0); }
	/// The share that they add to it: 0.1 for 10 percent.
	static float GetAllEffectAddPara(int effectType, int para1, int para2) { return NotYet(0); }
};
