#pragma once

#include "game/home/buildings/crafting/DrugHousePanel.h"

#include <functional>

/// A furnace, a cooking table or a workbench on an expedition: provisions, medicine and defences, made of what the
/// player carries.
class OutMapDrugHousePanel : public Dialog<OutMapDrugHousePanel, GoodsCrafting> {
public:
	enum Device : int { Stand = 200000, CookingTable = 300000 };
	static constexpr int FieldWorkbench = 2977; ///< a text that names any of them

	/// The device is a make_device. The callback runs when the player leaves.
	void Init(int makeDevice, const std::string &deviceName, std::function<void()> onCloseCallback);

	void Created() override;

private:
	std::vector<Obstacle> Obstacles() const override;
	bool SuitsAsFirst(const Recipe &) const override { return true; }
	/// What he has enough of is not listed.
	bool IsListed(const Recipe &recipe) const override;
	void AfterStep() override {}

	std::function<void()> onCloseCallback;
};
