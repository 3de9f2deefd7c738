#pragma once

/// What a single effect of an artifact gives, without its growth and condition.
struct ArtifactEffectModule {
	/// To an attribute of the hero or his pets.
	static float Effect_1(float Para2, float Para3, int AttribID) { return Para2 == float(AttribID) ? Para3 : 0; }
	/// To an attribute of one piece of equipment.
	static float Effect_2(float Para1, float Para2, float Para3, int EquipID, int AttribID) {
		return Para1 == float(EquipID) ? Effect_1(Para2, Para3, AttribID) : 0;
	}
	static float Effect_3(float Para3) { return Para3; }
};
