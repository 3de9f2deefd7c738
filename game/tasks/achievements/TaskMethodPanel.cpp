/*
 * Tells the tips of one achievement: Created sets the fixed texts, and whoever opens the panel
 * then calls Init with the id.
 */
#include "game/tasks/achievements/TaskMethodPanel.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "tables/achievement_role_function.h"

COMPONENT_NAME(TaskMethodPanel)

void TaskMethodPanel::Created() {
	OnClick("True", &TaskMethodPanel::OnClose);
	SetText("Title", Word(1082));
	SetText("True/Text", Word(Words::Confirm));
}

void TaskMethodPanel::Init(int TaskID) {
	auto *achievement = CSV::achievement_role_function::Get(TaskID);
	// An id that the table lacks leaves the description blank.
	SetText("Desc", achievement ? DescFormat::GetDesc(achievement->tips()) : "");
}
