/*
 * Shows the recipes of a casting device and rewrites the product text, so that description,
 * attributes and special effect stand together.
 */
#include "game/modes/expedition/OutMapSmithyPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(OutMapSmithyPanel)

void OutMapSmithyPanel::Init(int makeDevice, const std::string &deviceName) {
	ShowDevice(makeDevice, deviceName);
	CountLuck();
}

std::vector<CraftingPanel::Obstacle> OutMapSmithyPanel::Obstacles() const {
	using enum Obstacle;
	std::vector minded{Strength, Locked, Limit, Weight, Materials};
	// While a guide is running, a lack of strength does not hold up the crafting.
	if (GuidePanel::Me) std::erase(minded, Strength);
	return minded;
}

/// Nobody knows these things from home.
void OutMapSmithyPanel::ShowProduct(const Recipe &recipe) {
	PieceCrafting::ShowProduct(recipe);
	// The base has filled the panel already; a recipe with several possible products keeps its
	// text.
	if (recipe->target_id().size() != 1) return;
	std::string text = PropModule::GetPropDesc(recipe->disp_type(), recipe->disp_id()) + "\n" +
	                   GetEquipAttribDesc(recipe->target_equip_disp_id()[0], 3);
	std::string special = DescFormat::GetDesc(recipe->target_desc1());
	// Added unless the text begins with it already, which would show it twice.
	if (!text.starts_with(special)) text += (text.ends_with('\n') ? "" : "\n") + special;
	SetText("Center/Right/Type2/Desc", text);
}
