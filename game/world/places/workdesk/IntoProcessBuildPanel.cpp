/*
 * Asks before going to the work desk: True opens ProcessingPanel and closes this one, Ret only
 * closes. Row 1 gives the title.
 */
#include "game/world/places/workdesk/IntoProcessBuildPanel.h"

#include "game/ui/LoadPanel.h"
#include "game/world/places/workdesk/ProcessingPanel.h"
#include "tables/work_desk_radio_def.h"

COMPONENT_NAME(IntoProcessBuildPanel)

void IntoProcessBuildPanel::Created() {
	ClosesOn({"Ret"});
	OnClick("True", [this] {
		Open<ProcessingPanel>();
		Close();
	});
	if (auto *row = CSV::work_desk_radio_def::Get(1)) SetDesc("Title", row->res_name());
}
