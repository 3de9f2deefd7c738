#include "game/pets/PetLeaving.h"

#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/save/PetRecords.h"
#include "game/save/PlayerData.h"
#include "game/ui/ListenMouseClick.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"

#include <algorithm>

/// The pet on guard for which a defender stands. A save may have parted them; then his place tells.
static std::shared_ptr<Pet> GuardBehind(const Pet &defender) {
	std::string post = Format("{0}_{1}_{2}", defender.placeX, defender.placeY, defender.MapID);
	std::shared_ptr<Pet> there;
	for (const auto &pet : PlayerData::GetPetHouse()) {
		const std::string *place = pet->ProjectionDataDic->Find(KeyOf(PetProjectionType::家园防守));
		if (!place) continue;
		if (PetData::AreOne(defender, *pet)) return pet;
		if (*place == post) there = pet;
	}
	return there;
}

bool PetLeaving::Leave(const std::shared_ptr<Pet> &pet, std::optional<PetLoseWay> way) {
	if (!pet) return false;
	auto &house = PlayerData::GetPetHouse();
	auto found = std::ranges::find(house, PetData::Original(pet));
	if (found == house.end()) return false;
	ListenMouseClick::NoteCost(); // the next one of a list may be chosen now
	if (way) PetRecords::Me->RecordsLostWay(**found, *way);
	house.erase(found);
	UpdateDuties();
	return true;
}

void PetLeaving::PutInWarehouse(const std::shared_ptr<Pet> &pet) {
	auto stored = pet; // the reference may point into the house
	if (Leave(stored)) Warehouse::WarehouseSystem::Instance->PutInWarehouse(stored, false);
}

void PetLeaving::UpdateDuties() {
	PlayerData::GetHero()->pet = *PetData::GetFightPet();
	std::erase_if(PlayerData::Me->homeInvasion->PlacePetList, [](const auto &defender) {
		auto pet = GuardBehind(*defender);
		if (pet) defender->ProjectionDataDic = pet->ProjectionDataDic;
		return !pet;
	});
}

void PetLeaving::GiveUpPlaces(Pet &pet) {
	PetData::ClearPetUpData(pet);
	pet.ProjectionHpDataDic->Erase(KeyOf(PetProjectionType::外出布阵));
}
