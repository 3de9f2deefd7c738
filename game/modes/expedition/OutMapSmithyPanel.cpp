#include "game/modes/expedition/OutMapSmithyPanel.h"

#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(OutMapSmithyPanel)

void OutMapSmithyPanel::Init(int makeDevice, const std::string &deviceName) {
	ShowDevice(makeDevice, deviceName);
	CountLuck();
}

std::vector<CraftingPanel::Obstacle> OutMapSmithyPanel::Obstacles() const {
	using enum Obstacle;
	std::vector minded{Strength, Locked, Limit, Weight, Materials};
	if (GuidePanel::Me) std::erase(minded, Strength);
	return minded;
}
