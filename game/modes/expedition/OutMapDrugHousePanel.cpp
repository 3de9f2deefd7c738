/*
 * Shows the recipes of one device and runs a callback once when the player leaves; the overrides
 * choose which obstacles count and which recipes are listed.
 */
#include "game/modes/expedition/OutMapDrugHousePanel.h"

COMPONENT_NAME(OutMapDrugHousePanel)

void OutMapDrugHousePanel::Created() {
	GoodsCrafting::Created();
	Find<Button>("Ret")->click.Add([this] {
		// Emptied before the call, so a second tap runs nothing.
		if (auto callback = std::exchange(onCloseCallback, nullptr)) callback();
	});
}

void OutMapDrugHousePanel::Init(int makeDevice, const std::string &deviceName, std::function<void()> callback) {
	onCloseCallback = std::move(callback);
	ShowDevice(makeDevice, deviceName);
}

std::vector<CraftingPanel::Obstacle> OutMapDrugHousePanel::Obstacles() const {
	using enum Obstacle;
	return {Strength, Locked, Limit, Weight, Materials, Right};
}

bool OutMapDrugHousePanel::IsListed(const Recipe &recipe) const {
	// An InBag recipe drops out once one more would pass its limit.
	return recipe->limit_type() != Recipe::InBag || recipe.IsWithinLimit(1);
}
