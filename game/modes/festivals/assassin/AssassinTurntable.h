#pragma once

#include "game/modes/festivals/assassin/HolidyDraw.h"
#include "game/shop/mall/ShopView.h"

class PrizeWheel;

/// The event's turntable. What is drawn has come before the pointer turns. Part of IslandAssassinMainPanel.
class AssassinTurntable : public ShopView {
public:
	void Created() override;
	void Hidden() override { isTurning = false; } // the pointer's task has ended
	void InitTurntable();
	void MaterialNum();

private:
	void DrawOut(int times);
	Task Spin(std::vector<IslandAssassin::DrawItem> won);
	void Reward(const std::vector<IslandAssassin::DrawItem> &won);

	Ref<PrizeWheel> wheel;
	std::vector<IslandAssassin::DrawItem> drawItems; ///< by sector
	bool isTurning = false;
};
