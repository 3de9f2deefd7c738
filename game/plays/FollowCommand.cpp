#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/world/guide/GuidePanel.h"

namespace {

/// "follow": taps what the tutorial's hand points at, for things whose names depend on chance.
std::optional<std::string> Follow(PlayHand &hand, std::string_view) {
	if (!GuidePanel::Me || GuidePanel::Me->HandIsMove()) return "no hand rests on anything";
	Input::Press(Canvas::ToScreen(GuidePanel::Me->node->At("Hand")->WorldPos()));
	hand.Do("wait 0.1");
	Input::Release();
	return hand.Do("wait 0.5");
}

const bool followTaught = PlayHand::Teach("follow", Follow);

} // namespace
