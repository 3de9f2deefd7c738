#pragma once

#include "engine/ui/Button.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"

#include <functional>

/// The question with which a handler begins in dialogs that respect a pause: nothing above the dialog has stopped the
/// world, and ListenMouseClick lets the click through. Ask once for each tap.
inline bool TakesTap(const NodeRef &dialog) {
	return !Screen::WorldStands(dialog) && ListenMouseClick::GetButtonIsCanClick();
}

/// Gives a button its one handler, which acts only when ListenMouseClick lets the click through.
inline void OnGuardedTap(Node &parent, std::string_view button, std::function<void()> action) {
	parent.Find<Button>(button)->click.Set([action = std::move(action)] {
		if (ListenMouseClick::GetButtonIsCanClick()) action();
	});
}

/// The same for a button of a dialog that respects a pause.
inline void OnDialogTap(const NodeRef &dialog, std::string_view button, std::function<void()> action) {
	dialog->Find<Button>(button)->click.Set([dialog, action = std::move(action)] {
		if (TakesTap(dialog)) action();
	});
}
