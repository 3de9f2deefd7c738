#pragma once

#include "game/app/NotYet.h"

/// The service through which the game is shared.
class MobShareSDKModule {
public:
	/// Tells it that the player has agreed to the privacy policy.
	static void Init() { NotYet(); }
};
