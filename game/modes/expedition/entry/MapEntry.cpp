/*
 * Decides whether a map may still be entered and lays out a fresh run on it. SetOut checks the
 * day's limit and then sends the hero off or opens the way in; Prepare resets the map's record,
 * the player's state and the puzzle. Neither raises dayIntoCount, which is only read here.
 */
#include "game/modes/expedition/entry/MapEntry.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "tables/survive_instance_def.h"

#include <algorithm>

namespace {

// playerData and jigsawInfo are left alone, since Prepare replaces both for every map.
void ForgetRun() {
	OutMapSystem &visit = *OutMapSystem::Instance;
	visit.outBackpack = {};
	visit.EventDataDic.Clear();
	visit.sceneTaskList.clear();
	visit.PassEventID.clear();
	visit.outMapBuildDatas.clear();
	visit.outMapPresetsBuildDatas.clear();
}

} // namespace

bool MapEntry::IsUsedUp(const OutMapData &map) {
	int most = OutMapUtil::GetDayMaxIntoTimes(map.MapID);
	// A limit of -1 means no limit, while 0 closes the map altogether.
	return most != -1 && map.dayIntoCount >= most;
}

std::string MapEntry::CountText(const OutMapData &map) {
	int most = OutMapUtil::GetDayMaxIntoTimes(map.MapID);
	if (most < 1) return "";
	int left = std::max(most - map.dayIntoCount, 0); // a right to more may have been refunded
	return Format("{0}{1}/{2}", Word(Words::TriesLeft), left, most);
}

void MapEntry::Prepare(int mapID) {
	auto map = OutMapUtil::GetOutMapData(mapID);
	map->isFinish = map->stoneIsOpen = map->bossIsShow = map->isShowAd_Vigor = map->isShowAd_Food = false;
	map->bossLV = 1;
	// Whoever was chosen for the winter stays at home when the player thinks better of it.
	if (mapID == FirstMap || OutMapSystem::Instance->playerData.MapID == FirstMap) ForgetRun();
	if (mapID == FirstMap) {
		map->onceChallengeBuyTimes.Clear();
		map->mainTaskInfo = Shared<MainTaskInfo>();
		MapInfoModule::DeleteAllMapWidgetNature(MapInfoModule::OnExplorationMap, mapID);
	}

	auto *row = CSV::survive_instance_def::Get(mapID);
	// This replaces the whole record, so it must follow the test above that reads the old MapID. A
	// map without a row starts at box 0_0.
	OutMapSystem::Instance->playerData = {
	    .MapID = mapID,
	    .BoxPosition = row ? Coordinate{row->birth_point_x(), row->birth_point_y()}.Text() : "0_0",
	    .maxSleepTimes = OutMapUtil::GetSleepLimitTimes(),
	    .maxReliveTimes = OutMapUtil::GetMaxReliveTimes()};
	std::vector<int> chips{31, 32, 33, 34, 35, 36, 37, 38, 39, 41, 42, 44, 47, 48, 49, 58};
	// The same chips come in a new order on each run.
	OutMapUtil::RandomSort(chips);
	OutMapSystem::Instance->jigsawInfo = {};
	OutMapSystem::Instance->jigsawInfo.MapID = mapID;
	OutMapSystem::Instance->jigsawInfo.DebrisList = chips;
}

bool MapEntry::SetOut(int mapID) {
	if (IsUsedUp(*OutMapUtil::GetOutMapData(mapID))) {
		Toast(Words::NoTriesLeft);
		return false;
	}
	// A hero who is elsewhere must travel first; one already at the map goes straight to the fade.
	if (PlayerData::GetHero()->MoveState.StartPlaceID != mapID)
		Hero::SetMoveDestination(mapID);
	else if (auto fade = Open<SceneOverloadPanel>())
		fade->Init(mapID);
	return true;
}
