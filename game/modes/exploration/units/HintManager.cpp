/*
 * Copies the template "HintItem" under the map's "Hints" node, places the copy 60 above the given
 * spot and sets its text; without an open map panel it does nothing.
 */
#include "game/modes/exploration/units/HintManager.h"

#include "engine/ui/Text.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/ui/widgets/PanelUtil.h"

namespace NewMap_2 {

void HintManager::CreateHint_1(const std::string &desc, Vec2 startPosition) {
	constexpr Vec2 AboveIt{0, 60};
	if (!NewSceneMapPanel::Me) return;
	NodeRef hints = NewSceneMapPanel::Me->node->At("Map/Hints");
	NodeRef hint = PanelUtil::CloneObj(hints->At("HintItem"), hints);
	hint->name = "Hint";
	hint->SetLocalPos(startPosition + AboveIt);
	hint->Get<Text>()->text = desc;
}

} // namespace NewMap_2
