#pragma once

#include <map>

/// Something that a trap or a pet has done to a monster, for a while of game time.
struct DeBuffInfo {
	enum Kind { Frozen = 2, Snared = 3, Poisoned = 101 };

	Kind effectID = Frozen;
	float effectPara = 0; ///< factor on its seconds for a cell; 0 holds it fast
	float ContinueTime = 0;
	std::map<int, float> effectBaseDamage; ///< each second, by kind of attack
	float TriggerTime = 0, updateTime = 0;
};
