/*
 * Changes maps by moving the hero, closing the open map screens and opening the new one, then
 * restarting the weather sound. The two overloads differ only in their second parameter: a bool
 * selects the plain jump, an int the jump by map type. Passing 1 instead of true would therefore
 * make the map's number a type.
 */
#include "game/world/MapJumpModule.h"

#include "game/app/Log.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/NumFormat.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/modes/expedition/causeway/OutMapMainPanel_Backup.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "tables/instance_def.h"

using namespace WorldRecords;

static void SwitchTo(std::string_view screen) {
	LoadPanel::CloseAll(&Screen::isMap, screen);
	LoadPanel::AddPanel(screen);
}

static void OpenScreen(int MapID) {
	switch (MapID) {
	case MapIds::Home: PetData::ResetOutProjectionHpData(); return SwitchTo("HomeFunctionPanel");
	case MapIds::InvadedHome: return SwitchTo("HomePanel");
	case MapIds::WorldMap: return SwitchTo("WorldMapPanel");
	case MapIds::Volcano:
		SwitchTo("VolcanicIslandMapPanel");
		return TalkingDataMoudle::GameMonitorByKeyValuePair("火山岛", "进入副本", "*");
	}
	LoadPanel::CloseAll(&Screen::isMap); // each scene gets a screen of its own
	Open<SceneMapPanel>();
	// A scene without a row still gets its screen; only the report, which needs a name, is left
	// out.
	if (CSV::instance_def::Find(MapID))
		TalkingDataMoudle::GameMonitorByKeyValuePair("进入场景", "名称", GetSceneInfo::GetSceneName(MapID));
}

static void RestartSounds() {
	if (AudioPanel::Me) AudioPanel::Me->InitWeatherSound();
}

void MapJumpModule::MapJump(int MapID, bool intoMap) {
	// Copied before Hero::IntoMap, so that the tests below refer to the map being left.
	int from = Whereabouts().MapID;
	// Jumping to the map he is already on keeps the time.
	if (MapID != from) PlayerData::Me->StayTime = 0;
	if (MapID == MapIds::WorldMap && from == MapIds::Home) {
		Progress().GoToWorldMapTimes = NumFormat::Sum(Progress().GoToWorldMapTimes, 1);
		PlayerData::GetHero()->IsCanSceneMapFight = true; // also for who goes alone
	}
	if (intoMap) Hero::IntoMap(MapID);
	OpenScreen(MapID);
	// Asked after the new screen has opened, so a tutorial panel that exists by then counts.
	bool hasRoomForStrip = (MapID == MapIds::Home || MapID == MapIds::WorldMap) && !GuidePanel::Me;
	if (MainPanel::Me) MainPanel::Me->InitTakeInState(hasRoomForStrip ? 1 : 0);
	// Counted by the map's number as text, on each plain jump, even if the hero stays behind or
	// the map is the same. The exploration branches below do not count here.
	int &entries = Progress().IntoSceneNumDic[AsText(MapID)];
	entries = NumFormat::Sum(entries, 1);
	RestartSounds();
}

void MapJumpModule::MapJump(int MapType, int MapID) {
	constexpr int OlderExploration = 3, Exploration = 4;
	if (MapType == Exploration) {
		Hero::IntoMap(MapID);
		LoadPanel::CloseAll(&Screen::isMap);
		if (auto map = Open<NewMap_2::NewSceneMapPanel>()) map->Init(MapID, true);
		LoadPanel::AddPanel("OutMapMainPanel");
		RestartSounds();
	} else if (MapType == OlderExploration) {
		// Logged as an error, yet the map is still opened.
		Log::Error("打开了原新地图");
		LoadPanel::CloseAll(&Screen::isMap);
		CausewayVisit::Begin(MapID);
		Open<NewSceneMapPanel_Backup>();
		Open<OutMapMainPanel_Backup>();
		RestartSounds();
	} else {
		// The bool selects the other overload, so this does not call itself.
		MapJump(MapID, true);
	}
}
