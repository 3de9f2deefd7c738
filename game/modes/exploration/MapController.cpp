/*
 * Turns the finger's input on the map into a drag or a tap, both ignored while isCanMove is false.
 * A tap goes to the thing named under the pointer, or else to the hero as a target.
 */
#include "game/modes/exploration/MapController.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/modes/exploration/map/NamesAbove.h"
#include "game/modes/exploration/units/FishController.h"
#include "game/world/OpenMap.h"

namespace NewMap_2 {

COMPONENT_NAMED(MapController, "ExplorationMap")

void MapController::DragBegin(const PointerEvent &) {
	if (isCanMove) MoveStart();
}

void MapController::Click(const PointerEvent &) {
	if (!isCanMove || Destination::WasJustTapped() || !OpenMap::TakesTap()) return;
	auto thing = node->At("Objects")->Get<NamesAbove>()->Named(Canvas::ToWorld(Input::Pointer()));
	if (!thing) return void(RoleController::Me->Target());
	thing->OnClickItem();
	// Fish answer a second time, after the click that all things share.
	if (auto fish = thing->node->Get<FishController>()) fish->TellHow();
}

} // namespace NewMap_2
