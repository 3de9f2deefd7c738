#pragma once

#include "game/home/buildings/crafting/SmithyPanel.h"

/// A casting table on an expedition, which makes equipment of what the player carries.
class OutMapSmithyPanel : public Dialog<OutMapSmithyPanel, PieceCrafting> {
public:
	/// The device is a make_device.
	void Init(int makeDevice, const std::string &deviceName);

private:
	std::vector<Obstacle> Obstacles() const override;
	void ShowProduct(const Recipe &recipe) override;
	bool SuitsAsFirst(const Recipe &) const override { return true; }
	void AfterStep() override {}
};
