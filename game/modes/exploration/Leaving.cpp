/*
 * Ends a visit to an exploration map. NewMapFinish does the work on the saved data: it closes the
 * map's record, brings back the old weather and clears the map. GoHome wraps it with what concerns
 * the screens and then jumps to where the hero now is.
 */
#include "game/modes/exploration/Leaving.h"

#include "engine/base/Texts.h"
#include "game/app/media/AudioPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/weather/WeatherMoudle.h"

namespace NewMap_2 {

/// It goes on where it was when he came.
static void RestoreWeather(const OutMapData &map) {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	world.SeasonID = map.oldSeasonID;
	// Season and weather both start anew at this hour with the lengths kept in the record; with
	// the old starts, the time spent away would count against them.
	world.SeasonStartTime = world.WeatherStartTime = WeatherMoudle::ThisHour();
	world.SeasonContinueTime = map.oldSeasonContinueTime;
	world.WeatherID = map.oldWeatherID;
	world.WeatherContinueTime = map.oldWeatherContinueTime;
	world.NextWeatherID = map.oldNextWeatherID;
	world.NextWeatherContinueTime = map.oldNextWeatherContinueTime;
}

void Leaving::NewMapFinish() {
	int mapID = PlayerData::GetHero()->MoveState.MapID;
	if (auto *map = OutMapSystem::Instance->OutMapDic.Find(AsText(mapID))) {
		(*map)->isFinish = true;
		if (mapID == MapIds::WinterMap) (*map)->onceChallengeBuyTimes.Clear();
		RestoreWeather(**map);
	}
	PetData::NewMapPetAllDown();
	if (mapID == MapIds::WinterMap) MapInfoModule::DeleteAllMapWidgetNature(MapInfoModule::OnExplorationMap, mapID);
	PlayerData::GetHero()->heroState.IsSleep = false;
	OutMapUtil::ClearMapData(mapID);
	// A map that is kept holds on to what has been explored.
	if (!OutMapUtil::IsKept(mapID)) OutMapUtil::CoverWithFog(mapID);
}

void Leaving::GoHome() {
	int mapID = PlayerData::GetHero()->MoveState.MapID;
	// Read before NewMapFinish, which sets the flag and would hide that the player left early.
	bool wasFinished = OutMapUtil::GetOutMapData(mapID)->isFinish;
	LoadPanel::ClearPanel();
	NewMapFinish();
	// The map is read again because NewMapFinish has put the hero back where he came from.
	MapJumpModule::MapJump(PlayerData::GetHero()->MoveState.MapID, false);
	Hero::InitPropChangeAttrib();
	Hero::InitLiftAttrrib();
	if (AudioPanel::Me) AudioPanel::Me->InitWeatherSound();
	WeatherMoudle::GetTempIn();
	WeatherMoudle::GetTempOut();
	if (!wasFinished) TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "手动退出副本", AsText(mapID));
}

} // namespace NewMap_2
