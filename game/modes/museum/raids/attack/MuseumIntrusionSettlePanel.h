#pragma once

#include "game/items/PropInfo.h"
#include "game/modes/museum/raids/records/MuseumCombatProcess.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// How a whole raid went, and what the player has won by it.
class MuseumIntrusionSettlePanel : public Dialog<MuseumIntrusionSettlePanel> {
public:
	void Init(const MuseumCombatProcess &raid, const Records<PropInfo> &propList, int intrusionIntegral);
	void Created() override;

private:
	void ShowOutcome(const MuseumCombatProcess &raid);
};

}
