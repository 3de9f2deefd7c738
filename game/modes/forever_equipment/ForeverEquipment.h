#pragma once

/// The rules of permanent equipment.
class ForeverEquipment {
public:
	/// The share of its attributes that goes to a unit: the hero (TargetType 1, PetType 0) or the pets of a type (2).
	static float GetEquipAttribChangeover(int TargetType, int PetType, int AttribID) { return 0; }
};
