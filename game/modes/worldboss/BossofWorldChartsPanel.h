#pragma once

#include "game/modes/ranks/RankScreen.h"
#include "game/ui/dialogs/Dialog.h"

/// The ranking of those who fight the world boss. Here a player can also change the name under which he stands there.
class BossofWorldChartsPanel : public Dialog<BossofWorldChartsPanel, RankScreen> {
public:
	void Created() override;

private:
	int Row() const override { return 706001; }
	void ShowRewards() override;
};
