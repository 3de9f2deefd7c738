#include "game/modes/remademap/RemakeMapPanel.h"

#include "game/modes/remademap/MapMaster.h"
#include "game/ui/Screen.h"
#include "game/ui/gestures/GuardedTap.h"
#include "game/world/MapIds.h"

namespace RemakeMap {

COMPONENT_NAME(RemakeMapPanel)
SCREEN(RemakeMapPanel, .isMap = true, .isQuiet = true, .stays = true, .under = "PlayerHandPanel")

void RemakeMapPanel::Created() { OnGuardedTap(*node, "Export", GoHome); }

void RemakeMapPanel::GoHome() { MapMaster::JumpMap(MapType::主线地图, MapIds::Home); }

} // namespace RemakeMap
