#pragma once

#include "game/save/Records.h"

struct Backpack;
struct HeroInfo;
struct Pet;
class WorldBaseInfo;

/// The remade main line is a world of its own, with another hero, backpack, pet house and clock. Here is what each
/// world has, and in which of them the player is. All of it is saved with the game. Rules ask PlayerData, which asks
/// here.
namespace RemakeMap {

enum class MapType : int {
	主线地图, ///< the island
	主线重做  ///< the remade main line
};

/// In which world the player is.
class MapManager {
public:
	static MapType GetMapType();
	static bool OnMainIsland() { return GetMapType() == MapType::主线地图; }
	static void SwichMapType(MapType type, int mapID);
	/// Map 1 is the remade main line.
	static MapType GetMapTypeByID(int mapID) { return mapID == 1 ? MapType::主线重做 : MapType::主线地图; }

	MapType CurrentMapType = MapType::主线地图;
	int CurrentMapID = 0; ///< given at the last switch in this run

	SAVED(CurrentMapType)
};

/// One for each world, by its type; made when it is first asked for.
template<class T> using PerWorld = OrderedMap<int, Shared<T>>;

class HeroDataManager {
public:
	static Shared<HeroInfo> &GetHeroData(MapType type = MapManager::GetMapType());
	static void AddHeroData(MapType type, Shared<HeroInfo> hero);
	static void AddHeroData(int mapID, Shared<HeroInfo> hero);

	PerWorld<HeroInfo> heroDatas;

	SAVED(heroDatas)
};

class BackpackManager {
public:
	static Shared<Backpack> &GetBackpack(MapType type = MapManager::GetMapType());
	static void AddItem(MapType type, Shared<Backpack> backpack);
	static void AddItem(int mapID, Shared<Backpack> backpack);

	PerWorld<Backpack> backpacks;

	SAVED(backpacks)
};

class PetHouseManager {
public:
	static Shared<Records<Pet>> &GetPetHouse(MapType type = MapManager::GetMapType());
	static void AddPet(MapType type, Shared<Records<Pet>> pets);
	static void AddPet(int mapID, Shared<Records<Pet>> pets);
	static void AddPet(int mapID, std::shared_ptr<Pet> pet);
	static void RemovePet(int mapID, const std::shared_ptr<Pet> &pet);

	PerWorld<Records<Pet>> petHouses;

	SAVED(petHouses)
};

class EnvironmentDataManager {
public:
	static Shared<WorldBaseInfo> &GetWorldBaseInfo(MapType type = MapManager::GetMapType());
	static void AddWorldBaseInfo(MapType type, Shared<WorldBaseInfo> world);
	static void AddWorldBaseInfo(int mapID, Shared<WorldBaseInfo> world);

	PerWorld<WorldBaseInfo> worldBaseInfos;

	SAVED(worldBaseInfos)
};

/// In a running game the player's own hero, backpack and pet house may also be those stored here for the normal world.
/// A file holds them twice: this makes them one again after loading.
void JoinWithPlayer();

}
