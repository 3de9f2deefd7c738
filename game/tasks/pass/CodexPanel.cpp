/*
 * Gives the game pass its own screen: Created notes the day of the visit, and FirstFrame brings
 * the tasks up to date and dresses the screen before PassPage starts.
 */
#include "game/tasks/pass/CodexPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/tasks/pass/PassPage.h"

COMPONENT_NAME(CodexPanel)

void CodexPanel::Created() {
	PlayerData::Me->eventHappenTimes->DayTaskIntoDay = TimeFormat::GetNowDay();
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
}

void CodexPanel::FirstFrame() {
	TaskbarModule::UpdateTaskbarState_Type244();
	DayAndWeekTaskPanel::CheckTasks();
	SetUIBG();
	node->Get<PassPage>()->Init();
}

/// Between two seasons the screen is plain.
void CodexPanel::SetUIBG() {
	if (ActivitiesModule::GetGamePassID() == 0) return;
	Find<Image>("Content/Image")->sprite = LoadSprite::GetCodexUIRes("BG_2");
	Find<Image>("Content/Ret")->sprite = LoadSprite::GetCodexUIRes("Ret_2");
	// PassPage gets the lookup instead of finished pictures, so it can fetch by name whichever
	// ones it needs.
	node->Get<PassPage>()->Dress([](const char *name) { return LoadSprite::GetCodexUIRes(name); });
}
