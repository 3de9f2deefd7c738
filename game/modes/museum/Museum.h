#pragma once

#include "game/app/Singleton.h"

namespace Museum {

/// The player's museum.
class Museum : public Singleton_Normal<Museum> {
public:
	/// What its flags add to an attribute of the hero (objectType 1) or the pets (2).
	int GetFlagAttribute(int objectType, int attributeID) { return 0; }
	/// The share that they add to it: 0.1 for 10 percent.
	float GetFlagAttributePercent(int objectType, int attributeID) { return 0; }
};

}
