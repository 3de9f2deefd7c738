#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace VolcanicIsland {

/// Five wheels that show what was typed at the stele, and a handle that tries it.
class VolcanicIsland_DetonatorPanel : public Dialog<VolcanicIsland_DetonatorPanel> {
public:
	void Created() override;

	/// Blows up the boulder if the right code is typed; false if it is not.
	static bool Detonate();

private:
	void BindButton(int number, const char *picture, void (VolcanicIsland_DetonatorPanel::*press)());
	void SetPasswordShow();
	void OnClickDetonate();
	void OnClickReset();
};

} // namespace VolcanicIsland
