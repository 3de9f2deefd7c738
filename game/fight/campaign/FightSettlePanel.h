#pragma once

#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

/// After a fight of the campaign: on to the next layer or chapter, or once more.
class FightSettlePanel : public Dialog<FightSettlePanel, SettlePanel> {
public:
	/// A win moves the ladder on and is rewarded.
	void Init(int layerID, int ResultID);
	void OnClose() override;

private:
	void OnClickUnLockBtn();
	void LineUpFor(int layerID);
};
