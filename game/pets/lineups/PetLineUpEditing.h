#pragma once

#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/Records.h"

struct Pet;

/// Line-ups while the player arranges them. A screen starts editing one, which copies the saved placements; all changes
/// go to the copy until it is saved, or forgotten when the next editing starts. Without a list these work on the pet
/// house. Part of PetData.
class PetLineUpEditing {
public:
	static void SetCopyPetProjectionData(Records<Pet> &AllPetlist, PetProjectionType type);
	static void SetCopyPetProjectionData(PetProjectionType type);
	/// Gives each pet the code by which the screen finds it again.
	static void SetPetCodeID(Records<Pet> &AllPetList);
	static void SetPetCodeID();

	static void PVPPetUp(Pet &p, PetProjectionType petProjectionType, int x, int y);
	static void PVPPetDown(const Records<Pet> &AllPetList, PetProjectionType type, int Clumon, int StartPoint);
	static void PVPPetDown(PetProjectionType type, int Clumon, int StartPoint);
	static void PVPPetAllDownByType(const Records<Pet> &AllPetList, PetProjectionType type);
	static void PVPPetAllDownByType(PetProjectionType type);
	static void PVPPetValueChange(const Records<Pet> &AllPlist, PetProjectionType type, int CodeID,
	                              const std::string &NewValue);
	static void PVPPetValueChange(PetProjectionType type, int CodeID, const std::string &NewValue);
	static void PVPPetValueChange(PetProjectionType type, const std::string &OldValue, const std::string &NewValue);

	/// The units of the line-up as it is being edited.
	static void GetPVPPetProjection(Records<Pet> &UpPetList, Records<Pet> &AllPetList, PetProjectionType type);
	static void GetPVPPetProjection(Records<Pet> &UpPetList, PetProjectionType type);

	static bool PetProjectionDataIsChange(PetProjectionType type);
	static void SavePetProjectionData(PetProjectionType type);
	static void SavePetProjectionData(Records<Pet> &plist, PetProjectionType type);
	/// Saves it also as one of the several line-ups of a mode, under the key made of these parts.
	static void SaveOtherPetProjectionData(PetProjectionType type, const std::vector<std::string> &keyParas);
};
