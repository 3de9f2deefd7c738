/*
 * Wraps a button's action in conditions that are asked at each click and not at binding, so one
 * binding follows the changing state of world and layout.
 */
#include "game/world/mainscreen/buttons/GuardedButtons.h"

#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/world/mainscreen/MainPanel.h"

void GuardedButtons::Bind(const char *button, Kind kind, std::function<void()> act) {
	OnClick(button, [kind, act = std::move(act)] {
		if (kind != Always && Screen::WorldStands()) return;
		if (kind == Lockable && !MainPanel::Me->IsCanClickBtn) return;
		if (ListenMouseClick::GetButtonIsCanClick()) act();
	});
}
