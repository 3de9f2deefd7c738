#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

/// Lists by name the materials that some work on a building takes, with how many the player has of each.
class MaterialListInfoPanel : public Dialog<MaterialListInfoPanel> {
public:
	void Init(std::string titleName, const Costs &materials);

	void Created() override;
};
