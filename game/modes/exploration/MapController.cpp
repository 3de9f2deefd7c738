#include "game/modes/exploration/MapController.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/modes/exploration/map/NamesAbove.h"
#include "game/world/OpenMap.h"

namespace NewMap_2 {

COMPONENT_NAMED(MapController, "ExplorationMap")

void MapController::DragBegin(const PointerEvent &) {
	if (isCanMove) MoveStart();
}

void MapController::Click(const PointerEvent &) {
	if (!isCanMove || Destination::WasJustTapped() || !OpenMap::TakesTap()) return;
	if (auto thing = node->At("Objects")->Get<NamesAbove>()->Named(Canvas::ToWorld(Input::Pointer())))
		thing->OnClickItem();
	else
		RoleController::Me->Target();
}

} // namespace NewMap_2
