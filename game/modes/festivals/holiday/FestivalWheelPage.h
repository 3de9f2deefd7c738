#pragma once

#include "game/shop/mall/ShopView.h"

class PrizeWheel;

/// The festival's wheel. Part of FestivalPanel.
class FestivalWheelPage : public ShopView {
public:
	void Created() override;
	void Shown() override;
	void Hidden() override { IsDraw = false; } // the pointer's task has ended
	void InitWheelDisc(int ShopID);

private:
	void ShowTickets();
	void DrawOut(int times);
	Task Spin(std::vector<int> drawn);
	void ShowPrizes(const std::vector<int> &drawn);
	void InitProbabilityUI();

	Ref<PrizeWheel> wheel;
	int draw = 0;
	bool IsDraw = false; ///< the pointer turns
};
