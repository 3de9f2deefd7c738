#include "engine/scene/Clock.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/worldmap/SceneInfoPanel.h"

#include <algorithm>

// The two parts of the tutorial that belong to no feature: from the beach to the first night at home, and the first
// invasion.

using namespace GuidePositions;
using WorldRecords::Progress;

namespace {

constexpr int AtHome = 24; ///< the first step there

bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }

// From the beach to the first night

/// From the first scene to the home. Nothing points anywhere while the hero is on his way; if he has not set out, he is
/// asked again.
Vec3 FirstJourney() {
	constexpr int FirstScene = 1001;
	constexpr double Pause = 0.5;
	double &asked = GuidePanel::Me->ClickBtnST;
	int &step = Progress().GuideID;
	if (IsOpen("SceneInfoPanel")) return PointInto({{step, step, "SceneInfoPanel"}}, step, Origin);
	if (PlayerData::GetHero()->MoveState.IsMoving) {
		asked = Clock::Game();
	} else if (Clock::Game() - asked > Pause) {
		if (auto panel = Open<SceneInfoPanel>()) panel->Init(FirstScene);
		asked = Clock::Game();
	}
	return Nowhere;
}

/// The steps take strength. Whoever left the program open for an hour would have none, and nothing but the steps can be
/// tapped.
void KeepStrong() {
	constexpr double Enough = 250;
	HeroInfo &hero = *PlayerData::GetHero();
	for (double *value : {&hero.Hp, &hero.Vigor, &hero.Food}) *value = std::max(*value, Enough);
}

Vec3 GetStartGuidePosition(int GuideID) {
	KeepStrong();
	if (GuideID < AtHome && IsOpen("HomeFunctionPanel")) {
		Progress().GuideID = AtHome; // also after a death on the beach
		return Nowhere;
	}
	bool isReady = true;
	if (GuideID == 11) isReady = IsOpen("SceneMapPanel") && !IsOpen("SceneOverloadPanel");
	if (GuideID == AtHome) isReady = IsOpen("HomeFunctionPanel") && !IsOpen("SceneOverloadPanel");
	if (IsTelling(GuideID, isReady)) return Nowhere;
	if (GuideID >= 7 && GuideID <= 10) {
		Progress().GuideID = 11;
		return Nowhere;
	}
	if (GuideID == 23) return FirstJourney();
	return PointInto({{-1, -1, "SceneMapPanel"},    {2, 4, "MainPanel"},           {5, 5, "MainAttribInfoPanel"},
	                  {6, 6, "MainPanel"},          {12, 12, "SceneMapPanel"},     {13, 13, "AutomaticBattlePanel"},
	                  {14, 15, "OtherEventPanel"},  {16, 16, "SceneMapPanel"},     {17, 17, "SceneTaskPanel"},
	                  {19, 19, "SceneTaskPanel"},   {20, 20, "SceneMapPanel"},     {21, 21, "ExitPanel"},
	                  {22, 22, "WorldMapPanel"},    {25, 25, "HomeFunctionPanel"}, {26, 30, "SmithyPanel"},
	                  {32, 32, "MainPanel"},        {33, 33, "PlayerInfoPanel"},   {34, 34, "PropInfoPanel"},
	                  {35, 35, "PlayerInfoPanel"},  {37, 37, "HomeFunctionPanel"}, {38, 41, "SleepPanel"},
	                  {42, 42, "MainPanel"},        {43, 43, "AchievementPanel"},  {44, 44, "ShowHintInfoPanel"},
	                  {45, 46, "AchievementPanel"}, {47, 47, "MainPanel"},         {48, 48, "TaskPanel"}},
	                 GuideID, Origin);
}

void FinishStart(bool isPass) {
	if (isPass)
		Progress().GuideID = GuideRange::MaxStartGuide + 1;
	else
		FileSaveData::Me->GSystem.IsCanPassGuild = true;
}

const GuideRange::Of startTutorial({
    .first = 0,
    .last = GuideRange::MaxStartGuide,
    .position = GetStartGuidePosition,
    .finish = FinishStart,
    .resume =
        [] {
	        if (auto panel = Open<GuidePanel>()) panel->InitStartGuideID();
        },
});

// The first invasion

Vec3 GetHomeGuidePosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{101, 101, "MainPanel"},
	                  {102, 104, "InvasionChooseLvPanel"},
	                  {106, 106, "HomePanel"},
	                  {107, 109, "HomeBuildPlacePanel"},
	                  {110, 110, "HomePanel"},
	                  {111, 111, "HomeBuildPlacePanel"},
	                  {112, 112, "InvasionSettlePanel"}},
	                 GuideID, Origin);
}

/// The player has not placed the tower yet, so it is put where the tutorial would have led him; then the first
/// invasion is over at once.
void DefendHome() {
	constexpr int Tower = 2200, X = 23, Y = 21;
	if (HomePanel::Me) HomePanel::Me->CancelPlace();
	if (!DefendBuildModule::Place(Tower, X, Y)) DefendBuildModule::Add(DefendBuildModule::Create(Tower, X, Y));
}

void FinishHome(bool isPass) {
	constexpr int Last = GuideRange::MaxHomeGuide;
	if (!isPass) return;
	int &step = Progress().GuideID;
	if (step < Last) {
		DefendHome();
		HomeInvasionModule::BeginRun();
	}
	if (step <= Last && PlayerData::Me->homeInvasion->InvasionIsHappen) HomeInvasionModule::InvasionSettle();
	step = Last + 1;
}

const GuideRange::Of homeTutorial({
    .first = 100,
    .last = GuideRange::MaxHomeGuide,
    .position = GetHomeGuidePosition,
    .finish = FinishHome,
    .resume =
        [] {
	        if (auto panel = Open<GuidePanel>()) panel->InitHomeGuideID();
        },
});

} // namespace
