#pragma once

#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// After a fight of the wheel battle: on to the next stage, or once more to this one.
class WheelBattleSettlePanel : public Dialog<WheelBattleSettlePanel, SettlePanel> {
public:
	void Init(int layerID, std::shared_ptr<NewFightData> fightData, int result, int fightRound);
	void OnClose() override;

private:
	void LineUpAgain();
};

} // namespace WheelBattle
