/*
 * Clears the IsTimeOut flag of the time schedule and closes its own panel when Play is tapped.
 */
#include "game/world/mainscreen/PausePanel.h"

#include "game/ui/LoadPanel.h"
#include "game/world/TimeSchedule.h"

COMPONENT_NAME(PausePanel)

void PausePanel::Created() { OnClick("Play", &PausePanel::OnClickPlay); }

void PausePanel::OnClickPlay() {
	TimeSchedule::Me->IsTimeOut = false;
	LoadPanel::ClosePanel("PausePanel");
}
