#pragma once

#include "game/app/NotYet.h"

/// The artifacts on show, and what they add to attributes.
class ArtifactShowModule {
public:
	static float GetHeroAddAttrib(int AttribID) { return NotYet(0); }
	static float GetPetAddAttrib(int AttribID) { return NotYet(0); }
};
