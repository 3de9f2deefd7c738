#pragma once

#include "game/home/invasion/InvasionDialog.h"

/// Offers to rebuild the map as it stood in the last invasion, for diamonds.
class HomeReductionPanel : public InvasionDialog<HomeReductionPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void Init();
	void OnClickTrueBtn();
	static void Reduction(int price);

	int oldDiamondNum = -1;
};
