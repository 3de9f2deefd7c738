#pragma once

#include "game/app/NotYet.h"

/// The artifacts on show, and what they add to attributes.
class ArtifactShowModule {
public:
	/// Whether one more can be put on show.
	static bool IsShowRedPoint() { return NotYet(false); }
	static float GetHeroAddAttrib(int AttribID) { return NotYet(0); }
	static float GetPetAddAttrib(int AttribID) { return NotYet(0); }
};
