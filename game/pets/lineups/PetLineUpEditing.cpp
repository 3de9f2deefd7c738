/*
 * Holds a line-up in each pet's CopyProjectionDataDic while it is being arranged, under the key of
 * its type and with the place as text. SetCopyPetProjectionData fills the copies from the saved
 * ProjectionDataDic, the PVPPet methods change only the copies, and SavePetProjectionData writes
 * them back and empties them. So an editing runs from the first to the last of these, and one type
 * is edited at a time. The versions without a list pass the pet house itself.
 */
#include "game/pets/lineups/PetLineUpEditing.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"

#include <algorithm>

using enum PetProjectionType;

// Erases from the caller's own list, which for the pet house means that such pets are gone from
// the house.
static void RemoveBroken(Records<Pet> &list) {
	std::erase_if(list, [](const auto &pet) { return pet->ID < 1; });
}

/// The first pet of the list that stands in the edited line-up and is the right one; null when there is none.
template<class Right> static Pet *FindPet(const Records<Pet> &list, PetProjectionType type, Right &&right) {
	// Pets without a copied place for this type are passed over before `right` is asked. The
	// pointer is only borrowed from the list.
	std::string key = KeyOf(type);
	for (const auto &pet : list)
		if (std::string *place = pet->CopyProjectionDataDic->Find(key); place && right(*pet, *place)) return pet.get();
	return nullptr;
}

void PetLineUpEditing::SetCopyPetProjectionData(Records<Pet> &AllPetlist, PetProjectionType type) {
	RemoveBroken(AllPetlist);
	std::string key = KeyOf(type);
	for (const auto &pet : AllPetlist) {
		// Drops the copies of all types, and with them whatever an earlier editing left unsaved.
		pet->CopyProjectionDataDic->Clear();
		const std::string *left = type == 车轮战 ? pet->ProjectionHpDataDic->Find(key) : nullptr;
		// Without a record of health left the pet is not beaten. The small margin lets a remainder
		// such as 0.000001 count as none.
		bool isBeaten = left && ToFloat(*left, 1) <= 0.00001f;
		// This erases the saved place, not just a copy: a beaten pet leaves its 车轮战 line-up, and
		// 小红龙试炼 starts empty each time, even if nothing is saved afterwards.
		if (type == 小红龙试炼 || isBeaten) pet->ProjectionDataDic->Erase(key);
		if (const std::string *place = pet->ProjectionDataDic->Find(key)) pet->CopyProjectionDataDic[key] = *place;
	}
}

void PetLineUpEditing::SetPetCodeID(Records<Pet> &AllPetList) {
	RemoveBroken(AllPetList);
	// The index in hundreds keeps the codes apart whatever the random part is: the pet at index 3
	// gets 300 and a small number. Calling this again changes the codes, so those kept from before
	// no longer find their pets.
	for (size_t i = 0; i < AllPetList.size(); i++) AllPetList[i]->CodeID = Random::Range(1, 9) + 100 * int(i);
}

void PetLineUpEditing::PVPPetUp(Pet &p, PetProjectionType petProjectionType, int x, int y) {
	// Column 2 and point 3 become "2_3", the same form that PVPPetDown builds to find the pet
	// again.
	p.CopyProjectionDataDic->Add(KeyOf(petProjectionType), Format("{0}_{1}", x, y));
}

void PetLineUpEditing::PVPPetDown(const Records<Pet> &AllPetList, PetProjectionType type, int Clumon, int StartPoint) {
	std::string at = Format("{0}_{1}", Clumon, StartPoint);
	Pet *pet = FindPet(AllPetList, type, [&](const Pet &, const std::string &place) { return place == at; });
	if (pet) pet->CopyProjectionDataDic->Erase(KeyOf(type));
}

void PetLineUpEditing::PVPPetAllDownByType(const Records<Pet> &AllPetList, PetProjectionType type) {
	// The saved places stay, so the line-up is really emptied only by saving.
	for (const auto &pet : AllPetList) pet->CopyProjectionDataDic->Erase(KeyOf(type));
}

void PetLineUpEditing::PVPPetValueChange(const Records<Pet> &AllPlist, PetProjectionType type, int CodeID,
                                         const std::string &NewValue) {
	// Finds only pets that already stand in the edited line-up; the code of any other changes
	// nothing.
	Pet *pet = FindPet(AllPlist, type, [&](const Pet &pet, const std::string &) { return pet.CodeID == CodeID; });
	if (pet) pet->CopyProjectionDataDic[KeyOf(type)] = NewValue;
}

void PetLineUpEditing::PVPPetValueChange(PetProjectionType type, const std::string &OldValue,
                                         const std::string &NewValue) {
	// Should two pets hold the old value, the first in the order of the house is changed.
	Pet *pet = FindPet(PlayerData::GetPetHouse(), type,
	                   [&](const Pet &, const std::string &place) { return place == OldValue; });
	if (pet) pet->CopyProjectionDataDic[KeyOf(type)] = NewValue;
}

void PetLineUpEditing::GetPVPPetProjection(Records<Pet> &UpPetList, Records<Pet> &AllPetList, PetProjectionType type) {
	UpPetList.clear();
	RemoveBroken(AllPetList);
	std::string key = KeyOf(type);
	for (const auto &pet : AllPetList) {
		const std::string *place = pet->CopyProjectionDataDic->Find(key);
		if (!place) continue;
		// Only 车轮战 carries health over from earlier fights; in other types the units start with
		// all of it.
		double left = type == 车轮战 ? std::clamp(PetData::HpLeft(*pet, type), 0.0, 1.0) : 1;
		// A place for which no unit comes back is left out, so the result can be shorter than the
		// line-up.
		if (auto unit = PetData::UnitAt(*place, *pet, left)) UpPetList.push_back(unit);
	}
}

bool PetLineUpEditing::PetProjectionDataIsChange(PetProjectionType type) {
	auto &house = PlayerData::GetPetHouse();
	RemoveBroken(house);
	std::string key = KeyOf(type);
	return std::ranges::any_of(house, [&](const auto &pet) {
		const std::string *now = pet->CopyProjectionDataDic->Find(key), *saved = pet->ProjectionDataDic->Find(key);
		// When one of the two is missing, the pointers are compared: both null means no change,
		// while a place only in the copy or only in the save is one.
		return now && saved ? *now != *saved : now != saved;
	});
}

void PetLineUpEditing::SavePetProjectionData(Records<Pet> &plist, PetProjectionType type) {
	RemoveBroken(plist);
	std::string key = KeyOf(type);
	for (const auto &pet : plist) {
		// A pet without a copy loses its saved place. Since the copies are emptied here too,
		// saving again without starting a new editing would clear the whole line-up.
		if (const std::string *place = pet->CopyProjectionDataDic->Find(key))
			pet->ProjectionDataDic[key] = *place;
		else
			pet->ProjectionDataDic->Erase(key);
		pet->CopyProjectionDataDic->Clear();
	}
}

void PetLineUpEditing::SaveOtherPetProjectionData(PetProjectionType type, const std::vector<std::string> &keyParas) {
	// Has to come first, because the loop below reads the saved places, not the copies.
	SavePetProjectionData(type);
	std::string mode = Join(keyParas, "_");
	for (const auto &pet : PlayerData::GetPetHouse()) {
		// A pet that is no longer placed is also erased from the mode's line-up, so that no old
		// place lingers there.
		const std::string *place = pet->ProjectionDataDic->Find(KeyOf(type));
		if (place)
			pet->otherProjectionDataDic[mode] = *place;
		else
			pet->otherProjectionDataDic->Erase(mode);
	}
}

// The same for the pet house.
void PetLineUpEditing::SetCopyPetProjectionData(PetProjectionType type) {
	SetCopyPetProjectionData(PlayerData::GetPetHouse(), type);
}
void PetLineUpEditing::SetPetCodeID() { SetPetCodeID(PlayerData::GetPetHouse()); }
void PetLineUpEditing::PVPPetDown(PetProjectionType type, int Clumon, int StartPoint) {
	PVPPetDown(PlayerData::GetPetHouse(), type, Clumon, StartPoint);
}
void PetLineUpEditing::PVPPetAllDownByType(PetProjectionType type) {
	PVPPetAllDownByType(PlayerData::GetPetHouse(), type);
}
void PetLineUpEditing::PVPPetValueChange(PetProjectionType type, int CodeID, const std::string &NewValue) {
	PVPPetValueChange(PlayerData::GetPetHouse(), type, CodeID, NewValue);
}
void PetLineUpEditing::GetPVPPetProjection(Records<Pet> &UpPetList, PetProjectionType type) {
	// The house is passed by reference, so even this reading call erases broken pets from it.
	GetPVPPetProjection(UpPetList, PlayerData::GetPetHouse(), type);
}
void PetLineUpEditing::SavePetProjectionData(PetProjectionType type) {
	SavePetProjectionData(PlayerData::GetPetHouse(), type);
}
