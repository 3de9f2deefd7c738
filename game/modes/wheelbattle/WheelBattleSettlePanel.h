#pragma once

#include "game/fight/replay/SettlePanel.h"
#include "game/ui/dialogs/Dialog.h"

namespace WheelBattle {

/// After a fight of the wheel battle, which has counted before: on to the next stage, or once more to this one.
class WheelBattleSettlePanel : public Dialog<WheelBattleSettlePanel, SettlePanel> {
public:
	void Init(std::shared_ptr<NewFightData> fightData, int result);
	void OnClose() override;

private:
	void LineUpAgain();
};

} // namespace WheelBattle
