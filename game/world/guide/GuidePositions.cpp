#include "game/world/guide/GuidePositions.h"

#include "engine/scene/Clock.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/save/PlayerData.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "tables/game_guide_def.h"

#include <initializer_list>

namespace {

constexpr Vec3 Origin;

/// The screen into which some steps point.
struct Target {
	int first, last;
	const char *panel;
};
using Targets = std::initializer_list<Target>;

bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }
int &Step() { return WorldRecords::Progress().GuideID; }

const GuideTarget *FindTarget(const char *panel) {
	if (NodeRef open = LoadPanel::GetPanelTrans(panel))
		for (auto &component : open->Components())
			if (auto *target = dynamic_cast<GuideTarget *>(component.get())) return target;
	return nullptr;
}

Vec3 PointInto(const char *panel, int step) {
	const GuideTarget *target = FindTarget(panel);
	return target ? target->GetGuidePosition(step) : GuidePositions::Nowhere;
}

/// For a step that no screen is named for: `otherwise`.
Vec3 PointInto(Targets targets, int step, Vec3 otherwise) {
	for (const Target &target : targets)
		if (step >= target.first && step <= target.last) return PointInto(target.panel, step);
	return otherwise;
}

/// Some steps say themselves where they point.
Vec3 OwnPlace(int step) {
	const auto *row = CSV::game_guide_def::Find(step);
	return row ? Vec3(row->x_ratio(), row->y_ratio()) : GuidePositions::Nowhere;
}

/// Whether a step's story is being told, or begins now. Its end leads to the next step.
bool IsTelling(int step, bool isReady = true) {
	if (HintPlotPanel::Me) return true;
	const auto *row = CSV::game_guide_def::Find(step);
	if (!row || row->guide_plot() == 0) return false;
	if (!isReady) return true;
	if (auto panel = Open<HintPlotPanel>()) panel->Init(row->guide_plot(), 0, HintPlotType::其他);
	return true;
}

} // namespace

Vec3 GuidePositions::GetStartGuidePosition(int GuideID) {
	bool isReady = true;
	if (GuideID == 11) isReady = IsOpen("SceneMapPanel") && !IsOpen("SceneOverloadPanel");
	if (GuideID == 24) isReady = IsOpen("HomeFunctionPanel") && !IsOpen("SceneOverloadPanel");
	if (IsTelling(GuideID, isReady)) return Nowhere;
	if (GuideID >= 7 && GuideID <= 10) {
		Step() = 11;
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

/// From the first scene to the home. Nothing points anywhere while the hero is on his way; if he has not set out, he is
/// asked again.
Vec3 GuidePositions::FirstJourney() {
	constexpr int FirstScene = 1001;
	constexpr double Pause = 0.5;
	if (IsOpen("SceneInfoPanel")) return PointInto("SceneInfoPanel", Step());
	if (IsOpen("HomeFunctionPanel")) {
		Step() = 24;
	} else if (PlayerData::GetHero()->MoveState.IsMoving) {
		ClickBtnST = Clock::Game();
	} else if (Clock::Game() - ClickBtnST > Pause) {
		if (auto panel = Open<SceneInfoPanel>()) panel->Init(FirstScene);
		ClickBtnST = Clock::Game();
	}
	return Nowhere;
}

Vec3 GuidePositions::GetHomeGuidePosition(int GuideID) {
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

Vec3 GuidePositions::GetLostLandGuidePosition(int GuideID) {
	bool isOnMap = (GuideID >= 200 && GuideID <= 203) || GuideID == 206;
	if (isOnMap && !LostLandExplorePanel::Me && !IsOpen("DeadPanel")) {
		Open<LostLandExplorePanel>();
		return Nowhere;
	}
	return PointInto({{200, 203, "LostLandExplorePanel"},
	                  {204, 205, "LostLandBagPanel"},
	                  {206, 206, "LostLandExplorePanel"},
	                  {207, 211, "LostLandChildPanel"}},
	                 GuideID, Origin);
}

Vec3 GuidePositions::GetArtifactPosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return IsOpen("ArtifactShowPanel") ? PointInto("ArtifactShowPanel", GuideID) : Origin;
}

Vec3 GuidePositions::GetForeverEquipPosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{401, 401, "ForeverEquipMainPanel"},
	                  {402, 402, "ForeverEquipListPanel"},
	                  {403, 404, "ForeverEquipInfoPanel"},
	                  {405, 405, "ForeverEquipLvUpPanel"},
	                  {406, 406, "ForeverEquipInfoPanel"},
	                  {407, 407, "ForeverEquipAddStarPanel"},
	                  {408, 408, "ForeverEquipInfoPanel"},
	                  {409, 412, "ForeverEquipMainPanel"},
	                  {413, 413, "ForeverEquipListPanel"},
	                  {414, 414, "ForeverEquipRecyclingPanel"}},
	                 GuideID, Origin);
}

Vec3 GuidePositions::GetMiningPosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{506, 506, "ArmorMiningBagPanel"}, {501, 508, "ArmorMiningPanel"}}, GuideID, Origin);
}

Vec3 GuidePositions::GetFightPosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{1001, 1005, "NewFightSquarePanel"}, {1010, 1014, "NewFightPanel"}}, GuideID, Origin);
}

Vec3 GuidePositions::GetPuzzle1EndGuidePosition(int GuideID) {
	if (IsTelling(GuideID, GuideID != 2004 || !IsOpen("MapWidgetPanel_7"))) return Nowhere;
	return PointInto({{2002, 2002, "SceneMapPanel"},
	                  {2003, 2003, "MapWidgetPanel_7"},
	                  {2005, 2005, "SceneMapPanel"},
	                  {2006, 2006, "MapWidgetPanel_6"}},
	                 GuideID, Origin);
}

/// The stone on the map (2008) and its riddle (2009): which of them it is depends on what is open.
Vec3 GuidePositions::GetOpenPuzzle1GuidePosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	bool isRiddleOpen = IsOpen("MapWidgetPanel_7");
	if (GuideID == 2008 && IsOpen("SceneMapPanel") && isRiddleOpen) Step() = 2009;
	if (GuideID == 2009 && !isRiddleOpen) {
		Step() = 2008;
		return Nowhere;
	}
	return PointInto({{2008, 2008, "SceneMapPanel"}, {2009, 2009, "MapWidgetPanel_7"}}, GuideID, Origin);
}

Vec3 GuidePositions::GetPVPGuidePosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{3001, 3001, "HomeFunctionPanel"},
	                  {3002, 3002, "WildKingMainPanel"},
	                  {3003, 3005, "PVPSquarePanel"},
	                  {3006, 3006, "WildKingMainPanel"},
	                  {3007, 3008, "PVPRankListPanel"},
	                  {3009, 3009, "WildKingMainPanel"},
	                  {3010, 3011, "BossOfWorldExchangePanel"},
	                  {3012, 3012, "WildKingMainPanel"}},
	                 GuideID, OwnPlace(GuideID));
}

Vec3 GuidePositions::GetWheelBattleGuide(int GuideID) {
	constexpr int FirstOfLineUps = 3106, LastOfLineUps = 3110;
	// Without the service there are no others' line-ups to show.
	if (GuideID >= FirstOfLineUps && GuideID <= LastOfLineUps &&
	    !WheelBattle::WheelBattle::Instance->suggestions.IsLoaded()) {
		Step() = LastOfLineUps + 1;
		return Nowhere;
	}
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{3100, 3100, "WorldMapPanel"},
	                  {3102, 3102, "SystemHelpHintPanel"},
	                  {3104, 3104, "WheelBattleRankListPanel"},
	                  {3101, 3111, "WheelBattleChallengePanel"}},
	                 GuideID, OwnPlace(GuideID));
}

Vec3 GuidePositions::GetVolcanicIslandGuide(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	constexpr const char *Vineyard = "VolcanicIsland_ViticulturePanel";
	return PointInto({{3200, 3200, Vineyard}, {3202, 3205, Vineyard}}, GuideID, OwnPlace(GuideID));
}

Vec3 GuidePositions::GetIslandElimatePosition(int GuideID) {
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{4002, 4003, "IslandsPlunderMapPanel"},
	                  {4005, 4005, "ElimimateLineUpPanel"},
	                  {4007, 4007, "ElimimateRestraintPanel"},
	                  {4008, 4008, "ElimimateLineUpPanel"},
	                  {4009, 4009, "IslandsPlunderMapPanel"},
	                  {4011, 4011, "EliminateCallPanel"},
	                  {4012, 4012, "IslandsPlunderMapPanel"}},
	                 GuideID, OwnPlace(GuideID));
}
