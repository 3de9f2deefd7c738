/*
 * Registers the story and the tutorial of the wheel battle with the world map's popups, the plots
 * and the guide. Two saved flags carry the progress: the end of the story sets IsShowPlot and
 * begins the tutorial, and the end of the tutorial sets isFinishGuide.
 */
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/guide/GuidePositions.h"
#include "game/world/guide/GuideRange.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/worldmap/EntryPopups.h"

// How the player hears of the wheel battle: the world map tells a story, and the tutorial follows.

namespace WheelBattle {
namespace {

constexpr int Story = 21180, FirstStep = 3100, LastStep = 3111;

// Stays due until both flags are set, so a tutorial that was broken off after the story is offered
// again.
bool IsDue() { return !WheelBattle::Instance->IsShowPlot || !WheelBattle::Instance->isFinishGuide; }
bool IsOver() { return WheelBattle::Instance->isFinishGuide && !LoadPanel::PanelIsActive("WheelBattleChallengePanel"); }
void Introduce() {
	// A story that has been told is not repeated; the player goes straight to the first step.
	if (WheelBattle::Instance->IsShowPlot)
		GuidePanel::Begin(FirstStep);
	else
		ArrivalPlots::Tell(Story, HintPlotType::车轮战);
}
const EntryPopups::Of introduction({.scene = MapIds::Station, .isDue = IsDue, .tell = Introduce, .isOver = IsOver});

const PlotSequel::Of storyTold(HintPlotType::车轮战, [] {
	WheelBattle::Instance->IsShowPlot = true;
	GuidePanel::Begin(FirstStep);
});

Vec3 GetWheelBattleGuide(int GuideID) {
	using namespace GuidePositions;
	constexpr int FirstOfLineUps = 3106, LastOfLineUps = 3110;
	// Without the service there are no others' line-ups to show.
	if (GuideID >= FirstOfLineUps && GuideID <= LastOfLineUps && !WheelBattle::Instance->suggestions.IsLoaded()) {
		// Moves the guide past all five steps at once, to 3111. IsLoaded is also false when the
		// line-ups are from an earlier week.
		WorldRecords::Progress().GuideID = LastOfLineUps + 1;
		return Nowhere;
	}
	if (IsTelling(GuideID)) return Nowhere;
	return PointInto({{3100, 3100, "WorldMapPanel"},
	                  {3102, 3102, "SystemHelpHintPanel"},
	                  {3104, 3104, "WheelBattleRankListPanel"},
	                  {3101, 3111, "WheelBattleChallengePanel"}},
	                 GuideID, OwnPlace(GuideID));
}

// The popup is over only when this is set and the challenge panel has been closed as well.
void FinishTutorial(bool) { WheelBattle::Instance->isFinishGuide = true; }

const GuideRange::Of tutorial({
    .first = 3020,
    .last = LastStep,
    .position = GetWheelBattleGuide,
    .finish = FinishTutorial,
});

} // namespace
} // namespace WheelBattle
