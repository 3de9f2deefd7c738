#include "engine/plays/PlayHand.h"
#include "game/ui/LoadPanel.h"

/// "unbox": takes the box that a fight, a piece of work or a sleep may have left by chance. Without one it does
/// nothing.
static const bool unboxTaught = PlayHand::Teach("unbox", [](PlayHand &hand, std::string_view) {
	return LoadPanel::PanelIsActive("BoxDropPanel") ? hand.Do("tap BoxDropPanel/TrueBtn") : std::nullopt;
});
