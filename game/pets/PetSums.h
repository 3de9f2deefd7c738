#pragma once

#include "game/save/Records.h"

struct Pet;

/// A pet's attack and defence in one number each, as screens show them: now, after the next step of its growth, and
/// what the assisting pets add in a fight. All are whole. Those ending in _2 are the pet's own kind of attack alone.
/// Part of PetData.
class PetSums {
public:
	static float GetPetAtt(Pet &p, bool IsAddDailyBuff);
	static float GetPetAtt_2(Pet &p);
	static float GetPetDefend(Pet &p, bool IsAddDailyBuff);
	static float GetPetBookAtt(Pet &p);
	static float GetPetBookDefend(Pet &p);

	/// An attribute as fights use it, with the help of the assisting pets; not whole.
	static float GetPetFightAttrib(Pet &pet, int AttribID);
	static float GetAssistFightingAttrib(int AttribID);
	static float GetAssistFightingAtt();
	static float GetAssistFightingAtt_2(int petID);
	static float GetAssistFightingDefend();
	/// Copies of the assisting pets by their place.
	static OrderedMap<std::string, std::shared_ptr<Pet>> GetAssistPetProjection();

	static float GetPetNextLvAtt(Pet &p);
	static float GetPetNextLvAtt_2(Pet &p);
	static float GetPetNextLvDefend(Pet &p);
	static float GetPetNextStarAtt(Pet &p);
	static float GetPetNextStarDefend(Pet &p);
	static float GetPetNextAdvanceAtt(Pet &p, float GrowValue);
	static float GetPetNextAdvanceAtt_2(Pet &p, float GrowValue);
	static float GetPetNextAdvanceDefend(Pet &p, float GrowValue);
	static float GetPetNextAwakenAtt(Pet &p);
	static float GetPetNextAwakenAtt_2(Pet &p);
	static float GetPetNextAwakenDefend(Pet &p);
};
