#pragma once

#include "game/ui/dialogs/Dialog.h"

/// Asks whether the player wants to run from a fight or to leave his work. The whole game stands still until he has
/// said.
class EndFightPanel : public Dialog<EndFightPanel> {
public:
	void Init(int EventID);

	void Created() override;
	void Shown() override;
	void Hidden() override;

private:
	void OnClickTrueBtn();
};
