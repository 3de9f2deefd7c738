#include "game/world/riddles/collection/Puzzle_ColorHint.h"

#include "game/ui/LoadPanel.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_ColorHint)

void Puzzle_ColorHint::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
}

} // namespace Puzzle
