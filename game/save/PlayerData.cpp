#include "game/save/PlayerData.h"

#include "game/home/DefenseBuild.h"
#include "game/home/FunctionBuild.h"
#include "game/home/ProgressInfo.h"
#include "game/home/SkinInfo.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/items/Backpack.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/pets/SnaresSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PetRecords.h"
#include "game/shop/AdvertisementInfo.h"
#include "game/shop/FileShopInfo.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarNature.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MapWidgetNature.h"
#include "game/world/ResourceMapInfo.h"
#include "game/world/WorldBaseInfo.h"

Global<PlayerData> PlayerData::Me;

PlayerData::PlayerData() = default;

using namespace RemakeMap;

HeroInfo *PlayerData::GetHero() {
	if (MapManager::GetMapType() != MapType::主线地图) return &*HeroDataManager::GetHeroData();
	if (Me->hero->ID == 0) Me->hero = HeroDataManager::GetHeroData();
	return &*Me->hero;
}
Backpack *PlayerData::GetbackpackInfo() {
	if (MapManager::GetMapType() != MapType::主线地图) return &*BackpackManager::GetBackpack();
	if (Me->backpackInfo->PropList.empty()) Me->backpackInfo = BackpackManager::GetBackpack();
	return &*Me->backpackInfo;
}
Records<Pet> &PlayerData::GetPetHouse() {
	if (MapManager::GetMapType() != MapType::主线地图) return *PetHouseManager::GetPetHouse();
	if (Me->PetHouse->empty()) Me->PetHouse = PetHouseManager::GetPetHouse();
	return *Me->PetHouse;
}
WorldBaseInfo *PlayerData::GetWorldInfo() { return GetWorldInfo(int(MapManager::GetMapType())); }
WorldBaseInfo *PlayerData::GetWorldInfo(int mapType) {
	return mapType == 0 ? &*Me->WorldInfo : &*EnvironmentDataManager::GetWorldBaseInfo(MapType(mapType));
}

void PlayerData::Clear() {
	PlayerData next;
	next.isPaying = Me->isPaying;
	next.IsStartGame = Me->IsStartGame;
	Me = std::move(next);
	*GameInfoData::Me = {};
	*PetRecords::Me = {};
}
