/*
 * Closes the log panel from its `Ret` button.
 */
#include "game/world/elements/notices/ComputerLogsPanel.h"

COMPONENT_NAME(ComputerLogsPanel)

void ComputerLogsPanel::Created() { OnClick("Ret", &ComputerLogsPanel::OnClose); }
