#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class password_input_mods;
}

/// A code lock: a box for each digit, to be typed into or turned with its arrows, and a button to try it.
class PasswordInputModsPanel : public Dialog<PasswordInputModsPanel> {
public:
	/// A row of password_input_mods. `callBack` runs when the lock opens.
	void Init(int id, std::function<void()> callBack = {});

	void Created() override;

private:
	void AddBox(int index);
	Task ShowCoolDown();
	void OnApply();
	void OnClose() { LoadPanel::ClosePanel(node); }

	const CSV::password_input_mods *row = nullptr;
	std::function<void()> callBack;
};
