#pragma once

#include "game/save/Records.h"

struct Pet;

/// What a pet is able to do, worked out from its species, its growth and everything that raises pets (game/units/
/// Attributes.h has the numbers). Reading gives a pet without growth or star level those of its species. Part of
/// PetData.
class PetAttributes {
public:
	/// The attribute as screens and most rules use it. Buffs of the day count when asked for.
	static float GetBaseAttrib(Pet &pet, int AttribID, bool IsAddDailyBuff);
	/// The same for what counts in fights, without the doubling by an artifact.
	static float GetFightBaseAttrib(Pet &pet, int AttribID, bool IsAddDailyBuff);
	/// What that would be with other growth.
	static float GetNextLvFightBaseAttrib(Pet &pet, int StrengthLv, int StarLv, float StarGrowVaule, int awakeLV,
	                                      int AttribID, bool IsAddDailyBuff);

	/// The parts of which an attribute is made.
	static float GetTabAttrib(int petID, int AttribID);
	static float GePetStarStrengthenAttrib(int AttribID, int lv);
	static float GetPetAwakenAttribNum(int AttribID, const Pet &pet, int awakeLv, int starStrengthenLV);
	static float GePetStrengthenAttrib(int AttribID, int petID); ///< level of its line in the strengthen room
	static float GetPetAdvanceAttrib(int AttribID, int petID);   ///< advance of that line
	static float GetPetDamageAttrib(int AttribID, int petID);    ///< bought share on both
	static float GetStrengthenPropAddAttrib(const Pet &pet, int AttribID, int TargetType);
	/// As the pet book shows it: by species and growth alone.
	static float GetBookBaseAttrib(Pet &pet, int AttribID);

	static int GetPetWeight(Pet &p);
	static int GetPetWeight(Pet &p, int Lv);
	static int GetPetGroupAttackVision(const Pet &pet);
	static int GetPetPatrolRange(const Pet &pet);
	static float GetStrengthenPropAddRange(const Pet &pet);
	/// A line for each thing that so many strengthen items add.
	static std::vector<std::string> GetGetStrengthenPropAddDesc(const Pet &pet, int propID, int useNum);
};
