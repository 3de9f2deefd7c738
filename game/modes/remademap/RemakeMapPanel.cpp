#include "game/modes/remademap/RemakeMapPanel.h"

#include "game/modes/remademap/MapMaster.h"
#include "game/ui/Screen.h"
#include "game/world/MapIds.h"

namespace RemakeMap {

COMPONENT_NAME(RemakeMapPanel)
SCREEN(RemakeMapPanel, .taps = Screen::Guided, .isMap = true, .isQuiet = true, .stays = true,
       .under = "PlayerHandPanel")

void RemakeMapPanel::Created() { OnClick("Export", GoHome); }

void RemakeMapPanel::GoHome() { MapMaster::JumpMap(MapType::主线地图, MapIds::Home); }

} // namespace RemakeMap
