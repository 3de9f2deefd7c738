#pragma once

#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/Records.h"

#include <functional>

struct Pet;

/// The pets of the pet house: counting them, finding them, using them up, and keeping the list sound. An id of 0 asks
/// for any species. Part of PetData.
class PetRoster {
public:
	static constexpr size_t MaxPets = 100;

	static int GetPetNum();
	static int GetAllPetNum() { return GetPetNum(); }
	static int GetPetIDNum(int ID);
	static int GetPetIDNumInPetHouse(int ID) { return GetPetIDNum(ID); }
	static int GetPetTypeNum(); ///< different species
	/// Free are those neither locked nor following, assisting or defending the home.
	static int GetFreePetNum(int ID);
	/// Uses up free pets of the species, the least valuable first.
	static void DeletePetIDNum(int ID, int Num);
	static int GetPetMaxLv(int PetID); ///< -1 without such a pet
	static int GetPetMinLv(int PetID); ///< 100000 without such a pet
	static bool PetIsHaveLv(int PetID, int Lv);
	/// The most strengthened one. None when all are untrained.
	static std::shared_ptr<Pet> FindFortissimoPet(int petID);
	static int FindPetMaxLv(int petID);

	/// Those that stand guard or travel are copies of pets of the pet house. Whether two are one and the same pet:
	static bool AreOne(const Pet &one, const Pet &other);
	/// The pet of the pet house behind a copy. Any other is itself.
	static std::shared_ptr<Pet> Original(const std::shared_ptr<Pet> &pet);
	/// Whoever feeds, locks or strengthens a pet does it by this: to the pet itself and to all its copies, whichever of
	/// them is given.
	static void Change(Pet &pet, const std::function<void(Pet &)> &change);

	/// All that the player owns, also those in the warehouse and the one that is becoming another kind. Whatever time
	/// does to pets, such as the rest after a fight, it does to all of them.
	static Records<Pet> Everyone();
	/// Puts a new pet into the pet house, or into the warehouse when that is full. From now on it has a unit id, and
	/// its species is known.
	static void TakeIn(std::shared_ptr<Pet> pet);

	/// Gives a pet without a unit id one that no pet of the list and none in the warehouse has. After five taken ones
	/// it stays without.
	static void SetPetUnitID(const Records<Pet> &plist, Pet &pet);
	/// Removes the later ones of pets with the same unit id.
	static void ClearPetSameUnitID();
	/// Removes pets without a species.
	static void ClearPetErrorData();
	/// Whether two pets hold the same place of a line-up in which only one can stand there.
	static bool PlaceIsSame(const Pet &p1, const Pet &p2);
	/// Takes later pets out of places that an earlier one holds.
	static void ClearErrorSameData();
	/// Removes the pets that exist only on exploration maps.
	static void DeleteNewMapPet();
	static constexpr int deletePetIDList[] = {12001, 12002, 12003, 12004, 12005, 12006, 12007, 12008,
	                                          12009, 12010, 13001, 13002, 13003, 13004, 13005};

	/// When a save is entered: stars and growth that the species has at the least, and pets of older saves into the pet
	/// house.
	static void PetRestPetStar();
	static void RecyclingPet(bool isFirstCall = false);
	/// Gives a pet that lives nowhere a placement and takes it in. One that is deployed there already stays out.
	static void PetRecycling(const std::shared_ptr<Pet> &p, PetProjectionType petProjectionType,
	                         const std::string &ValueString);
	static void RecyclingNewFightPet(const Records<Pet> &plist, PetProjectionType type);
};
