#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Offers the next level after one was won.
class LvUnLockHintPanel : public InvasionDialog<LvUnLockHintPanel> {
public:
	void Init(int lv);
};
