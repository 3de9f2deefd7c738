#pragma once

#include "engine/ui/Button.h"
#include "game/ui/ListenMouseClick.h"

#include <functional>

/// Gives a button its one handler, which acts only when ListenMouseClick lets the click through.
inline void OnGuardedTap(Node &parent, std::string_view button, std::function<void()> action) {
	parent.Find<Button>(button)->click.Set([action = std::move(action)] {
		if (ListenMouseClick::GetButtonIsCanClick()) action();
	});
}
