/*
 * Shows the remade map as a screen with one way out, the "Export" button, which starts the jump
 * home through MapMaster.
 */
#include "game/modes/remademap/RemakeMapPanel.h"

#include "engine/ui/Canvas.h"
#include "game/modes/remademap/MapMaster.h"
#include "game/modes/remademap/views/RemakeMapManager.h"
#include "game/ui/Screen.h"
#include "game/world/MapIds.h"

#include <utility>

namespace RemakeMap {

COMPONENT_NAME(RemakeMapPanel)
SCREEN(RemakeMapPanel, .taps = Screen::Guided, .isMap = true, .isQuiet = true, .stays = true,
       .under = "PlayerHandPanel")

void RemakeMapPanel::Created() { OnClick("Export", GoHome); }

/// The whole map is seen, also in a window that changes.
void RemakeMapPanel::Frame() {
	// The exchange hands back the size of the last frame, so the map is fitted again only when the
	// canvas has changed.
	if (std::exchange(window, Canvas::Size()) == Canvas::Size() || !RemakeMapManager::Instance) return;
	RemakeMapManager::Instance->MapSelfAdaptation();
}

void RemakeMapPanel::GoHome() { MapMaster::JumpMap(MapType::主线地图, MapIds::Home); }

} // namespace RemakeMap
