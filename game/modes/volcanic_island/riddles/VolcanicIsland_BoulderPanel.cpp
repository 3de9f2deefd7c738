/*
 * Shows a panel whose only control bound here is the button that closes it.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_BoulderPanel.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_BoulderPanel)

void VolcanicIsland_BoulderPanel::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
}

} // namespace VolcanicIsland
