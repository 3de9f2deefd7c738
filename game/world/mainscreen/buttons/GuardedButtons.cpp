#include "game/world/mainscreen/buttons/GuardedButtons.h"

#include "game/ui/ListenMouseClick.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/mainscreen/MainPanel.h"

void GuardedButtons::Bind(const char *button, Kind kind, std::function<void()> act) {
	OnClick(button, [kind, act = std::move(act)] {
		if (kind != Always && TimeSchedule::Me->IsTimeOut) return;
		if (kind == Lockable && !MainPanel::Me->IsCanClickBtn) return;
		if (ListenMouseClick::GetButtonIsCanClick()) act();
	});
}
