/*
 * Answers the panels' questions from the features' current state and passes openings and closings
 * on to them. Many features are reached through a `Me` that is empty while they are absent, so it
 * is tested before use. LoadPanel calls BeforeOpening before it makes a panel, Removed once an
 * open one has been taken away, and Closed at the end of a closing.
 */
#include "game/ui/GameLink.h"

#include "game/app/media/AudioPanel.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/remademap/MapStores.h"
#include "game/net/requests/HttpRequest.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/achievements/AchievementPanel.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/worldmap/FocusingAnimation.h"

bool GameLink::StoryIsTold() {
	return PlotPanel::Me || GuidePanel::Me || MainTaskAnimation::Me || HintPlotPanel::Me ||
	       (FocusingAnimation::Me && FocusingAnimation::Me->ing);
}

// The remade map counts even with no such screen open. LoadPanel scales the main screen to nothing
// while this is true.
bool GameLink::MainScreenIsCovered() {
	return Screen::AnyOpen(&Screen::hidesMainScreen) ||
	       RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做;
}

std::string GameLink::Diamonds() { return DiamondCount::Text(); }

void GameLink::OfferRating() {
	if (LoadPanel::PanelIsActive("AchievementPanel") && AchievementPanel::Me &&
	    AchievementPanel::Me->ClickTipsID == 1 && TaskbarModule::TaskTipsGetRewardProgress(1))
		LoadPanel::AddPanel("EvaluatePanel");
}

void GameLink::StopWaiting() { NetServices::HttpRequest::StopWaiting(); }

// Taps

bool GameLink::TutorialIsOpening() {
	constexpr int OpeningSteps = 44;
	// Step 44 still counts, step 45 no longer does.
	return PlayerData::Me->explorationSchedule->GuideID <= OpeningSteps;
}

bool GameLink::AllowsTap(const NodeRef &button) {
	// Flying icons block every tap, even one that the tutorial would allow. Without a tutorial all
	// others pass, an empty button too.
	if (FunctionIconMovePanel::Me) return false;
	return !GuidePanel::Me || GuidePanel::Me->Allows(button);
}

// Panels

void GameLink::BeforeOpening() {
	if (NodeRef image = OpenMap::Me ? OpenMap::Me->node->Child("Image") : NodeRef())
		if (auto move = image->Get<MapMove>()) move->MoveEnd();
}

void GameLink::Removed(std::string_view name) {
	const Screen &screen = Screen::For(name);
	if (screen.haltsHero) {
		// The closed panel is already hidden and renamed. If another screen still halts the hero,
		// he stays put until that one goes as well; a dead hero is never set moving.
		if (PlayerData::GetHero()->Hp > 0 && !Screen::AnyOpen(&Screen::haltsHero)) Hero::SetMoveState();
		if (LoadPanel::PanelIsActive("HomePanel") && HomePanel::Me) HomePanel::Me->IsOpenRoundModule = false;
	}
	if (!AudioPanel::Me) return;
	// A line-up closes when the music of its fight has begun.
	if (screen.hasMusic && !LoadPanel::PanelIsActive("NewFightPanel")) {
		AudioPanel::Me->EndEventAudio();
		AudioPanel::Me->SetWeatherAudio(PlayerData::GetWorldInfo()->WeatherID);
	}
	// Reached for screens without music too.
	AudioPanel::Me->LeaveMenus();
}

void GameLink::Closed(bool isByNode) {
	if (LoadPanel::PanelIsActive("MainPanel") && MainPanel::Me) MainPanel::Me->SetRedHint();
	// True only from the ClosePanel that takes a node; closing by name leaves the invasion's time
	// alone.
	if (isByNode) HomeInvasionModule::ResetInvasionCDTime();
}
