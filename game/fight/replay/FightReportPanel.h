#pragma once

#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/ui/dialogs/Dialog.h"

/// What each unit of a side has dealt, taken and healed in a fight that is over.
class FightReportPanel : public Dialog<FightReportPanel> {
public:
	/// Only in the campaign the layer is shown.
	void Init(int ResultID, int LayerID, std::shared_ptr<NewFightData> data, NewFightType type);
	void Created() override;

private:
	void InitContent();

	std::shared_ptr<NewFightData> fightData;
	bool isWon = true, showsPlayers = true;
};
