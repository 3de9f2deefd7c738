#pragma once

#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

/// After a practice fight: it only tells how that went.
class SimulationChallengeSettlePanel : public Dialog<SimulationChallengeSettlePanel, SettlePanel> {
public:
	void Init(int result, std::shared_ptr<NewFightData> fightData);
};
