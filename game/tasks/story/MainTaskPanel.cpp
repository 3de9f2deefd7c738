#include "game/tasks/story/MainTaskPanel.h"

#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(MainTaskPanel)

void MainTaskPanel::Created() {
	details = Find<TaskDetails>("TaskInfo");
	OnClick("Ret", &MainTaskPanel::OnClose);
	OnClick("TaskInfo/True", &MainTaskPanel::OnClickTrue);
	TaskbarModule::UpdateTaskbarState_Type71(0, 0, 0);
	TaskbarModule::UpdateTask();
}

void MainTaskPanel::Init(MainTaskInfo &task, OpenPanelType openedFrom) {
	SetText("Title", TaskDetails::Title(task));
	details->Show(task, openedFrom);
	NoteSeen(task);
}

void MainTaskPanel::NoteSeen(MainTaskInfo &task) {
	if (!GuidePanel::Me) PlayerData::Me->explorationSchedule->IsLookMainTask = true;
	if (task.TaskState == MainTaskInfo::Runs) task.IsLookNoFinishTask = true;
}

/// Somebody may ask for something while a tutorial runs that knows nothing of it; then he gets his answer first.
bool MainTaskPanel::TakesTap() const {
	if (ListenMouseClick::GetButtonIsCanClick()) return true;
	auto &guide = *GuidePanel::Me;
	return guide && !guide->HandIsMove() && !guide->PointsAt(At("Ret")->WorldPos());
}

void MainTaskPanel::OnClickTrue() {
	if (!TakesTap()) return;
	LoadPanel::ClosePanel(node); // what follows may show the next task
	details->Act();
}

void MainTaskPanel::OnClose() {
	if (TakesTap()) LoadPanel::ClosePanel(node);
}
