#include "game/ui/GameLink.h"

#include "engine/scene/Clock.h"
#include "game/app/media/AudioPanel.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/items/BackpackModule.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/achievements/AchievementPanel.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/worldmap/FocusingAnimation.h"
#include "tables/game_para.h"

#include <algorithm>

namespace {

using Names = std::initializer_list<std::string_view>;

/// While one of these is open the world's clock runs slower.
constexpr Names Menus = {"MainTargetPanel",       "PlayerInfoPanel",
                         "DebrisPanel",           "AchievementPanel",
                         "SystemPanel",           "ShopPanel",
                         "HomeAdornmentPanel",    "MapWidgetPanel_1",
                         "MapWidgetPanel_2",      "WalkerBusinessmanPanel",
                         "MysteriousOldManPanel", "HomeInvasionHintPanel",
                         "JigsawPanel",           "EnergyDetectionPanel",
                         "SudokuPanel",           "SalvagePanel"};
constexpr Names EventFights = {"FightEventPanel", "OtherEventPanel"};
constexpr Names OtherSlowing = {"NewFightTowerPanel", "ThreeConsumerGamePanel", "PeakPVPPanel"};

/// These interrupt the hero's way.
constexpr Names Interruptions = {"FightEventPanel", "OtherEventPanel", "MoveEventPanel_Fall", "DeadPanel"};

bool Is(std::string_view name, Names names) { return std::find(names.begin(), names.end(), name) != names.end(); }

bool IsFight(std::string_view name) { return Is(name, EventFights) || name == "NewFightPanel"; }

void SlowClock(std::string_view name) {
	if (!TimeSchedule::Me) return;
	float &speed = TimeSchedule::Me->UITimeSpeedPara;
	if (name == "PeakPVPPanel") speed = 0.001f;
	constexpr int SpeedInMenus = 13, SpeedInFights = 14; // rows of game_para
	int parameter = Is(name, Menus) ? SpeedInMenus : Is(name, EventFights) ? SpeedInFights : 0;
	if (parameter == 0) return;
	if (auto *row = CSV::game_para::Get(parameter)) speed = row->para();
}

void ResetClock(std::string_view name) {
	bool slowing = Is(name, Menus) || Is(name, EventFights) || Is(name, OtherSlowing);
	if (slowing && TimeSchedule::Me) TimeSchedule::Me->UITimeSpeedPara = 1;
}

void ResetMonsters() {
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	world.MonsterAttAddOn = world.MonsterDefendAddOn = world.MonsterHpAddOn = 1;
}

void EndFight() {
	if (AudioPanel::Me) {
		AudioPanel::Me->SetBGAudio("BG");
		AudioPanel::Me->SetWeatherAudio(PlayerData::GetWorldInfo()->WeatherID);
	}
	ResetMonsters();
}

} // namespace

bool GameLink::WorldIsStopped() { return TimeSchedule::Me && TimeSchedule::Me->IsTimeOut; }

void GameLink::StopWorld(bool isStopped) {
	if (TimeSchedule::Me) TimeSchedule::Me->IsTimeOut = isStopped;
}

bool GameLink::StoryIsTold() {
	return PlotPanel::Me || GuidePanel::Me || MainTaskAnimation::Me || HintPlotPanel::Me ||
	       (FocusingAnimation::Me && FocusingAnimation::Me->ing);
}

bool GameLink::MainScreenIsCovered() {
	return LoadPanel::PanelIsActive("NewSceneMapPanel") ||
	       RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做;
}

int GameLink::Diamonds() { return BackpackModule::GetPropNum(Items::Diamond); }

void GameLink::OfferRating() {
	if (LoadPanel::PanelIsActive("AchievementPanel") && AchievementPanel::Me &&
	    AchievementPanel::Me->ClickTipsID == 1 && TaskbarModule::TaskTipsGetRewardProgress(1))
		LoadPanel::AddPanel("EvaluatePanel");
}

// Taps

bool GameLink::TutorialIsOpening() {
	constexpr int OpeningSteps = 44;
	return PlayerData::Me->explorationSchedule->GuideID <= OpeningSteps;
}

bool GameLink::AllowsTap(const NodeRef &button) {
	if (FunctionIconMovePanel::Me) return false;
	if (!GuidePanel::Me) return true;
	return !GuidePanel::Me->IsMove && button && GuidePanel::Me->IsClickPosition(button->WorldPos());
}

// Panels

void GameLink::BeforeOpening() {
	if (NodeRef map = LoadPanel::GetPanelTrans("SceneMapPanel"))
		if (NodeRef image = map->Child("Image"))
			if (auto move = image->Get<MapMove>()) move->MoveEnd();
}

void GameLink::Opened(std::string_view name) { SlowClock(name); }

void GameLink::Removed(std::string_view name, bool isByNode) {
	if (Is(name, Interruptions)) {
		if (PlayerData::GetHero()->Hp > 0) Hero::SetMoveState();
		if (LoadPanel::PanelIsActive("HomePanel") && HomePanel::Me) HomePanel::Me->IsOpenRoundModule = false;
	}
	if (!isByNode && name == "NewFightPanel" && Clock::Scale() == 0) Clock::SetScale(1);
	if (IsFight(name) || (isByNode && name == "NewFightTowerPanel")) EndFight();
}

void GameLink::Closed(std::string_view name, bool isByNode) {
	if (LoadPanel::PanelIsActive("MainPanel") && MainPanel::Me) MainPanel::Me->SetRedHint();
	ResetClock(name);
	if (name == "AdvertisementHintPanel") StopWorld(false);
	if (isByNode) HomeInvasionModule::ResetInvasionCDTime();
}

void GameLink::Cleared(std::string_view name) {
	ResetClock(name);
	if (IsFight(name)) ResetMonsters();
}
