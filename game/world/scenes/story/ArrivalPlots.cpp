/*
 * Decides whether a story is due where the hero is, and opens the panel that tells it. The main
 * task has a panel of its own, while hint stories go through the two Tell overloads. TellOnce and
 * TellAfterWaterClue look into PlotPlayed first, but only TellOnce adds to it here.
 */
#include "game/world/scenes/story/ArrivalPlots.h"

#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/maintask_def.h"

using namespace WorldRecords;

bool ArrivalPlots::TellMainTaskPlot() {
	constexpr int OnSceneAtNight = 4;
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	auto *row = CSV::maintask_def::Find(task.TaskID);
	if (!row || row->trigger_para() != Whereabouts().MapID) return false;
	bool isNight = PlayerData::GetWorldInfo()->TimeInterval == 0;
	bool isTime = row->plot_trigger() == MainTaskInfo::OnScene || (row->plot_trigger() == OnSceneAtNight && isNight);
	// A task that waits may tell its story; in any other state it must be one for which IsStory
	// holds.
	if (!isTime || (task.TaskState != MainTaskInfo::Waits && !task.IsStory())) return false;
	if (auto story = Open<PlotPanel>()) story->Init(task, 0);
	return true;
}

void ArrivalPlots::TellSideTaskPlots() { TaskbarModule::SideTaskTigger(MainTaskInfo::OnScene, Whereabouts().MapID); }

void ArrivalPlots::Tell(int plot, HintPlotType type) {
	if (auto story = Open<HintPlotPanel>()) story->Init(plot, 0, type);
}

void ArrivalPlots::Tell(int plot, std::function<void()> then) {
	auto story = Open<HintPlotPanel>();
	// If the panel does not open, `then` is not called.
	if (!story) return;
	story->SetCallBack([then = std::move(then)] {
		// Closed before going on, so that `then` can open the same panel for another story.
		LoadPanel::ClosePanel("HintPlotPanel");
		then();
	});
	story->Init(plot, 0, HintPlotType::其他);
}

void ArrivalPlots::TellOnce(int plot) {
	// The plot is recorded only at its end, so until then the open panel is what stops a repeated
	// call from starting it again.
	if (Has(Happened().PlotPlayed, plot) || LoadPanel::PanelIsActive("HintPlotPanel")) return;
	Tell(plot, [plot] { AddOnce(Happened().PlotPlayed, plot); });
}

void ArrivalPlots::TellAfterWaterClue(int plot, HintPlotType type) {
	// MonsterSignsShow asks in every frame, so this must stay harmless when repeated: it does
	// nothing for a plot already recorded or while the screen is taken.
	if (Has(Happened().PlotPlayed, plot)) return;
	auto clue = MapInfoModule::FindMapWidgetNature(WidgetIds::WaterClue);
	if (clue && clue->IsUse() && PopupWindowManager::ScreenIsFree()) Tell(plot, type);
}
