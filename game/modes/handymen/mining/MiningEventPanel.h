#pragma once

#include "game/ui/dialogs/Dialog.h"

/// One thing that the suit has come upon, on a screen of its own. No button leads there.
class MiningEventPanel : public Dialog<MiningEventPanel> {
public:
	void Init(int EventID);

	void Created() override;

private:
	void ShowFight();
	void ShowTest();
	void OnClickFihgtBtn();
	void OnClickGetRewardBtn();
	void OnClickBreakThrough();

	int event = 0;
};
