#include "game/world/scenes/ListenMapElementClick.h"

#include "engine/ui/Input.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/invasion/HomePanel.h"
#include "game/world/scenes/SceneMapPanel.h"

#include <utility>

COMPONENT_NAME(ListenMapElementClick)

/// False when no map is open.
static bool SetIsMoveMap(bool isMoved) {
	if (HomePanel::Me)
		HomePanel::Me->SetIsMoveMap(isMoved);
	else if (HomeFunctionPanel::Me)
		HomeFunctionPanel::Me->SetIsMoveMap(isMoved);
	else if (SceneMapPanel::Me)
		SceneMapPanel::Me->SetIsMoveMap(isMoved);
	else
		return false;
	return true;
}

void ListenMapElementClick::PointerDown(const PointerEvent &event) {
	IsMove = false;
	isTouched = true;
	fingerBegin = event.screen;
}

void ListenMapElementClick::Frame() {
	if (!isTouched) return;
	if (!IsMove && Input::Pointer() != fingerBegin) IsMove = SetIsMoveMap(true);
	if (!Input::Held()) Release();
}

void ListenMapElementClick::Release() {
	if (std::exchange(isTouched, false)) SetIsMoveMap(false);
}
