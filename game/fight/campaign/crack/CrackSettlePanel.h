#pragma once

#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

/// After a fight in the crack.
class CrackSettlePanel : public Dialog<CrackSettlePanel, SettlePanel> {
public:
	/// Settles the level that is chosen, whatever `layerID` says.
	void Init(int layerID, std::shared_ptr<NewFightData> fightData, int ResultID);
	void OnClose() override;

private:
	void LineUpAgain();
};
