#pragma once

#include "engine/base/Geometry.h"
#include "game/save/Records.h"

struct Pet;

/// Species of pets: making one, and what can be said of it. Part of PetData.
class PetKinds {
public:
	/// A new pet that belongs to nobody yet. Null when there is no such species.
	static std::shared_ptr<Pet> CreatPet(int PetID);
	/// A grown one, from a row of pet_add_attribute.
	static std::shared_ptr<Pet> CreatAddAttributePet(int ID);
	/// An unlocked twin that shares nothing with the pet.
	static std::shared_ptr<Pet> CreatIdenticalPet(const Pet &pet);

	static constexpr Color lv1Color = Color::Hex(0xFFFFFF), lv2Color = Color::Hex(0x85C7FF),
	                       lv3Color = Color::Hex(0xFFB4AB), lv4Color = Color::Hex(0xBCFFEA),
	                       lv5Color = Color::Hex(0xD2B2EA), lv6Color = Color::Hex(0xFBE8B5);
	static Color GetPetColor(int awakenLv);
	/// What a pet serves in: 1 formation fights, 2 home defence, 3 both; 0 stands for any.
	static std::string GetPetTypeString(int PetType);
	static std::string GetPetTypeDesc(int PetID);
	static std::string GetAIDesc(int AIType);
	/// -1 for an unknown species.
	static int GetPetRaceID(int petID);
	static std::string GetPetRaceName(int petID);
	/// Its skills in formation fights.
	static std::vector<int> GetPetSkillSetID(int petID);
	static bool PetIsHaveSpecies(int petID, int type);
};
