#include "game/world/riddles/collection/Puzzle_ColorHint.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/LoadPanel.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_ColorHint)

void Puzzle_ColorHint::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	// The puzzle itself offers only what the player has, so here he learns what else it takes, and where that is found.
	for (const NodeRef &colour : At("Content/Colours")->Children()) {
		Cost material{PropType::Material, ToInt(colour->name), 1};
		colour->Find<Text>("Name")->text = PropModule::GetPropName(material.type, material.id);
		colour->Find<Button>("Icon")->click.Add([material] { PropInfoPanel::ShowOwned(material); });
	}
}

} // namespace Puzzle
