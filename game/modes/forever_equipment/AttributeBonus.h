#pragma once

/// What lasting gear, artifacts and the home's skills add to an attribute. The hero, his equipment and each pet ask for
/// the same sums all the time, so these are kept until something that they are made of is another.
struct AttributeBonus {
	float effects = 0, pieces = 0;
	float share = 0; ///< 0.1 for 10 percent
	float shown = 0; ///< by the artifacts on show; the share does not raise it

	static AttributeBonus ForHero(int AttribID);
	/// By the `type` of the pet's species.
	static AttributeBonus ForPets(int PetType, int AttribID);
	/// For an attribute of what the hero wears on his way; pieces and shows add nothing to it.
	static AttributeBonus ForEquipment(int EquipID, int AttribID);
};
