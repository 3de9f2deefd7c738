#pragma once

#include "game/save/Saved.h"

/// What skills have done to a unit in a fight on a map.
struct SkillEffectState {
	bool IsInvisibility = false, IsImprison = false, IsQuickKill = false;
	int InvisibilityRound = 0, ImprisonRound = 0;
	bool IsLook = false, IsChaseAtt = false, IsFirstAtt = false;
	int FirstAttRound = 0;
	std::vector<int> NeedAnimationSkillList; ///< skills whose animation is still to be shown

	SAVED(IsInvisibility, IsImprison, IsQuickKill)
};
