#pragma once

/// The artifacts on show, and what they add to attributes.
class ArtifactShowModule {
public:
	static float GetHeroAddAttrib(int AttribID) { return 0; }
	static float GetPetAddAttrib(int AttribID) { return 0; }
};
