#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class lostland_grid_def;
}

/// What a locked box asks for before the explorer may stop there: a fight, a skill, items, or somebody who is good at
/// something.
class LostLandUnLockPanel : public Dialog<LostLandUnLockPanel> {
public:
	void Init(int box);

	void Created() override;
	void Frame() override;

private:
	void ShowStay();
	void OnClickStay();
	void OnClickTrueBtn();
	void Fight();
	void UnLock();

	const CSV::lostland_grid_def *box = nullptr;
};
