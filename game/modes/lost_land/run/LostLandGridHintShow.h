#pragma once

#include "engine/ui/Panel.h"

/// A box on the map: its colour tells its level, its sign what happens there. What a skill has just opened or raised
/// says so for a while.
class LostLandGridHintShow : public Panel {
public:
	void Show(int box);

	void Frame() override;

private:
	void ShowStay();

	int BoxID = 0;
	double HintShowST = 0; ///< game time at which the hint appeared; 0 for none
};
