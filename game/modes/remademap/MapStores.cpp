/*
 * Gives access to what each world owns: hero, backpack, pet house and world clock, held in
 * GameInfoData::Me under the number of the map type. The getters return a reference to the stored
 * pointer itself, so the Add methods replace an entry by assigning through it. Overloads that take
 * a map ID turn it into a type first, where 1 is the remade main line and any other number the
 * island.
 */
#include "game/modes/remademap/MapStores.h"

#include "game/items/Backpack.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/world/WorldBaseInfo.h"

namespace RemakeMap {

MapType MapManager::GetMapType() { return GameInfoData::Me->MapManager.CurrentMapType; }

// Changes only which world is current; the stores stay as they are. Getters called without a type
// answer for the new world from here on, so references taken before still point into the old one.
void MapManager::SwichMapType(MapType type, int mapID) {
	GameInfoData::Me->MapManager.CurrentMapType = type;
	GameInfoData::Me->MapManager.CurrentMapID = mapID;
}

Shared<HeroInfo> &HeroDataManager::GetHeroData(MapType type) {
	return GameInfoData::Me->HeroDataManager.heroDatas[int(type)];
}
void HeroDataManager::AddHeroData(MapType type, Shared<HeroInfo> hero) { GetHeroData(type) = std::move(hero); }
void HeroDataManager::AddHeroData(int mapID, Shared<HeroInfo> hero) {
	AddHeroData(MapManager::GetMapTypeByID(mapID), std::move(hero));
}

Shared<Backpack> &BackpackManager::GetBackpack(MapType type) {
	return GameInfoData::Me->BackpackManager.backpacks[int(type)];
}
void BackpackManager::AddItem(MapType type, Shared<Backpack> backpack) { GetBackpack(type) = std::move(backpack); }
void BackpackManager::AddItem(int mapID, Shared<Backpack> backpack) {
	AddItem(MapManager::GetMapTypeByID(mapID), std::move(backpack));
}

Shared<Records<Pet>> &PetHouseManager::GetPetHouse(MapType type) {
	return GameInfoData::Me->PetHouseManager.petHouses[int(type)];
}
void PetHouseManager::AddPet(MapType type, Shared<Records<Pet>> pets) { GetPetHouse(type) = std::move(pets); }
void PetHouseManager::AddPet(int mapID, Shared<Records<Pet>> pets) {
	AddPet(MapManager::GetMapTypeByID(mapID), std::move(pets));
}
void PetHouseManager::AddPet(int mapID, std::shared_ptr<Pet> pet) {
	GetPetHouse(MapManager::GetMapTypeByID(mapID))->push_back(std::move(pet));
}
// Looks with Find, so that removing from a world without a pet house does not make one. The pet is
// matched by pointer: another object with the same ID is not removed, and a pet that is not there
// changes nothing.
void PetHouseManager::RemovePet(int mapID, const std::shared_ptr<Pet> &pet) {
	auto *pets = GameInfoData::Me->PetHouseManager.petHouses.Find(int(MapManager::GetMapTypeByID(mapID)));
	if (!pets) return;
	auto found = std::find(pets->begin(), pets->end(), pet);
	if (found != pets->end()) (*pets)->erase(found);
}

Shared<WorldBaseInfo> &EnvironmentDataManager::GetWorldBaseInfo(MapType type) {
	return GameInfoData::Me->EnvironmentDataManager.worldBaseInfos[int(type)];
}
void EnvironmentDataManager::AddWorldBaseInfo(MapType type, Shared<WorldBaseInfo> world) {
	GetWorldBaseInfo(type) = std::move(world);
}
void EnvironmentDataManager::AddWorldBaseInfo(int mapID, Shared<WorldBaseInfo> world) {
	AddWorldBaseInfo(MapManager::GetMapTypeByID(mapID), std::move(world));
}

// The player's own objects win over the stored ones, but only where a stored entry exists and the
// player's has content. A hero with ID 0, an empty backpack or an empty pet house therefore leaves
// the stored one untouched. The remade main line's entries are not concerned.
void JoinWithPlayer() {
	PlayerData &player = *PlayerData::Me;
	GameInfoData &stores = *GameInfoData::Me;
	int normal = int(MapType::主线地图);
	if (auto *hero = stores.HeroDataManager.heroDatas.Find(normal); hero && player.hero->ID != 0) *hero = player.hero;
	if (auto *backpack = stores.BackpackManager.backpacks.Find(normal);
	    backpack && !player.backpackInfo->PropList.empty())
		*backpack = player.backpackInfo;
	if (auto *pets = stores.PetHouseManager.petHouses.Find(normal); pets && !player.PetHouse->empty())
		*pets = player.PetHouse;
}

}
