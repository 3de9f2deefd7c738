/*
 * Tells a drag of the map from a tap on something lying on it: PointerDown notes where the touch
 * began, Frame watches the pointer while it is held, and Release ends the touch and takes the
 * map's drag flag back.
 */
#include "game/world/scenes/ListenMapElementClick.h"

#include "engine/ui/Input.h"
#include "game/ui/gestures/TapRange.h"
#include "game/world/OpenMap.h"

#include <utility>

COMPONENT_NAME(ListenMapElementClick)

/// False when no map is open.
static bool SetIsMoveMap(bool isMoved) {
	if (OpenMap::Me) OpenMap::Me->SetIsMoveMap(isMoved);
	return bool(OpenMap::Me);
}

void ListenMapElementClick::PointerDown(const PointerEvent &) {
	IsMove = false;
	isTouched = true;
	fingerBegin = Input::Pointer();
}

void ListenMapElementClick::Frame() {
	if (!isTouched) return;
	// IsMove becomes true only if a map was there to be told, so without one this is tried again
	// in the next frame.
	if (!IsMove && IsNoTap(fingerBegin)) IsMove = SetIsMoveMap(true);
	if (!Input::Held()) Release();
}

void ListenMapElementClick::Release() {
	// Clearing the flag in the same step lets Hidden call this after a finished touch without any
	// effect.
	if (std::exchange(isTouched, false)) SetIsMoveMap(false);
}
