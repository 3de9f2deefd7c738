#pragma once

#include "game/items/OperationPlace.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/Records.h"

struct NewFightData;
struct Pet;

/// Saved line-ups: which pets stand where, and with how much of their hit points. Lists of units are made of copies
/// that share the placements and hit-point records of the pets in the pet house. Part of PetData.
class PetLineUps {
public:
	/// Deploys a pet. Nothing happens when it is already there, or serves in another of the first three kinds.
	static void PetUp(Pet &p, PetProjectionType petProjectionType, int x, int y);
	static void PetUp(Pet &p, PetProjectionType petProjectionType, const std::string &ValueString);
	/// Takes the first pet away that stands at that place.
	static void PetDown(PetProjectionType type, const std::string &Value);
	/// Out of every line-up, the teams of the museum and what waits for the next fight on an island included.
	static void ClearPetUpData();
	static void ClearPetUpData(Pet &pet);

	/// Units at the places of a formation.
	static void GetNewFightPetProjection(Records<Pet> &PetList, PetProjectionType type);
	static void NewFightPetDown(PetProjectionType type, int Clumon, int StartPoint);
	static std::shared_ptr<Pet> NewFightPet(PetProjectionType type, const std::string &OldValue);
	static void NewFightPetValueChange(PetProjectionType type, const std::string &OldValue,
	                                   const std::string &NewValue);
	static void NewFightPetValueChange(PetProjectionType type, int CodeID, const std::string &NewValue);
	static void PetAllDownByType(PetProjectionType type);
	static void PetAllDownByType(const Records<Pet> &plist, PetProjectionType type);
	/// Keeps what is left of each pet's hit points after a fight.
	static void RecordHPInfo(const NewFightData &newFightData, PetProjectionType type);

	static std::shared_ptr<Pet> GetFightPetProjection();
	static void FightPetDown(OperationPlace operationPlace);
	static void AssistPetDown(int pIndex);

	static int GetHomePetNum();
	/// Puts the defenders on the grid anew, as strong as their pets are now. Their wounds stay.
	static void GetHomePetProjection();

	/// A copy of the pet as the unit at a place, with that part of its hit points; null without column and row.
	static std::shared_ptr<Pet> UnitAt(const std::string &place, const Pet &pet, double hp = 1);
	static double PartOfHp(const Pet &unit);
	/// That part as the last fight left it; 1 when the pet has not fought there.
	static double HpLeft(Pet &pet, PetProjectionType type);
	/// Ends one deployment. The museum counts a pet's recovery in its hit-point record, which therefore stays.
	static void TakeDown(Pet &pet, PetProjectionType type);
};
