/*
 * Steps through a task's story by taps and then lets TaskbarModule go on with the task. Init
 * chooses the story by the task's state and may start in its middle, which is how
 * MainTaskAnimation resumes it after a flight. The task is held weakly, so a tap after it is gone
 * merely closes the panel.
 */
#include "game/tasks/plots/PlotPanel.h"

#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "tables/maintask_def.h"
#include "tables/plot_def.h"

COMPONENT_NAME(PlotPanel)
SCREEN(PlotPanel, .stays = true)

Global<Ref<PlotPanel>> PlotPanel::Me;

void PlotPanel::Created() {
	Me = this;
	OnClick("BG", &PlotPanel::OnClickBG);
}

void PlotPanel::Init(MainTaskInfo &task, int row) {
	mainTaskInfo = task.weak_from_this();
	// This has to be set before FindRows, which looks for the first row only when the start is 0.
	StartPlotID = row;
	const auto *def = task.Row();
	TargetPlot = !def ? 0 : task.TaskState < MainTaskInfo::Done ? def->start_plot() : def->end_plot();
	FindRows(TargetPlot);
	NowPlotID = StartPlotID;
	if (NowPlotID == 0) {
		LoadPanel::ClosePanel(node);
		// There is no such story; the reward must not depend on it.
		if (task.TaskState == MainTaskInfo::HandedIn) TaskbarModule::GoOnAfterPlot(task);
		return;
	}
	InitPlot();
	if (FunctionpenHintPanel::Me) FunctionpenHintPanel::Me->Hide();
}

void PlotPanel::OnClickBG() {
	auto task = mainTaskInfo.lock();
	if (!task) return LoadPanel::ClosePanel(node);
	const auto *row = CSV::plot_def::Get(NowPlotID);
	bool isLast = NowPlotID >= EndPlotID, hasFlight = row && row->ani_type() != 0;
	if (!isLast && !hasFlight) {
		NowPlotID++;
		return InitPlot();
	}
	// It closes first: what follows may tell the next story.
	LoadPanel::ClosePanel(node);
	// The flight takes over the rest. In a story of rows 40 to 42 with a flight at 41, the
	// animation reopens this panel at 42; after a flight at 42 it lets the task go on itself.
	if (hasFlight) {
		Open<MainTaskAnimation>();
		MainTaskAnimation::Me->Init(*task, NowPlotID, isLast);
	} else {
		TaskbarModule::GoOnAfterPlot(*task);
	}
	constexpr int PageStory = 1018;
	if (isLast && TargetPlot == PageStory) PlotSequel::ShowPage(1, 110010);
}
