/*
 * Shared behaviour of the map screens, reached through Me: dragging, taps and renewing widgets.
 */
#include "game/world/OpenMap.h"

#include "game/app/Words.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/world/scenes/MapMove.h"

#include <utility>

Global<Ref<OpenMap>> OpenMap::Me;

void OpenMap::SetIsMoveMap(bool info) {
	// Repeating the current state does nothing, so a drag is not started or ended twice.
	if (std::exchange(IsMoveMap, info) == info) return;
	if (auto drag = Find<MapMove>("Image"); info)
		drag->MoveStart();
	else
		drag->MoveEnd();
}

bool OpenMap::UseSpecialProp(int type, int id) {
	Toast(Words::NoneHere);
	return false;
}

bool OpenMap::TakesTap() {
	// The tutorial is asked last, only for taps that passed the other tests.
	return !(Me && Me->IsMoveMap) && !Screen::WorldStands() && ListenMouseClick::GetButtonIsCanClick();
}

void OpenMap::Refresh() {
	if (!Me) return;
	Me->SetWidgetIDList();
	Me->InitWidgetList();
}
