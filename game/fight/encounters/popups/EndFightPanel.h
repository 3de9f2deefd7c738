#pragma once

#include "engine/scene/Hold.h"
#include "game/ui/dialogs/Dialog.h"

/// Asks whether the player wants to run from a fight or to leave his work. The whole game stands still until he has
/// said.
class EndFightPanel : public Dialog<EndFightPanel> {
public:
	void Init(int EventID);

	void Created() override;

private:
	void OnClickTrueBtn();

	Clock::Hold pause;
};
