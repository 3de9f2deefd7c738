#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// What the best place that the player ever held among all collections is worth, each once.
class MuseumRankListRewardPanel : public Dialog<MuseumRankListRewardPanel> {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void InitList();
	void OnClickReceive(int id);
};

}
