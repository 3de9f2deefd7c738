/*
 * Makes each child of Content/Keys a key that appends its node's name to the island's shared
 * stelePassword.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_StelePanel.h"

#include "game/modes/volcanic_island/VolcanicIsland.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_StelePanel)

void VolcanicIsland_StelePanel::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	for (const NodeRef &key : At("Content/Keys")->Children())
		OnClick("Content/Keys/" + key->name, &VolcanicIsland_StelePanel::OnClickKey);
}

void VolcanicIsland_StelePanel::OnClickKey(NodeRef key) {
	std::string &typed = VolcanicIsland::Instance->stelePassword;
	// Once the code is full, further presses are dropped. The limit counts characters, so a key's
	// name should be a single one.
	if (typed.size() < VolcanicIsland::StelePasswordLength) typed += key->name;
}

} // namespace VolcanicIsland
