/*
 * Appends a pet, turned into JSON by way of its saved text, to the "petList" of the player's
 * record.
 */
#include "game/items/WarehouseSystem.h"

#include "game/save/PlayerData.h"
#include "game/units/PetData.h"

void Warehouse::WarehouseSystem::PutInWarehouse(const std::shared_ptr<Pet> &pet, bool isDrop) {
	if (!pet || pet->ID < 1) return;
	if (isDrop) pet->outWarehouse = false;
	PetData::ClearPetUpData(*pet);
	// Read, extended and then written back under the same key.
	Json pets = PlayerData::Me->WarehouseSystem["petList"];
	pets.Add(Json::Parse(SavedText(*pet)).value());
	PlayerData::Me->WarehouseSystem.Set("petList", std::move(pets));
}
