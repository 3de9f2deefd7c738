/*
 * Plays an attack as a coroutine of four glides that begins and ends at StartPosition. It takes
 * 0.6 seconds, and hit runs after 0.3.
 */
#include "game/modes/islands/tiles/ElimimatePetController.h"

#include "game/app/media/AudioPanel.h"
#include "game/ui/tweens/Glide.h"

namespace IslandsPlunder {

COMPONENT_NAME(ElimimatePetController)

Task ElimimatePetController::StartAtt(Vec2 target, std::function<void()> hit) {
	constexpr Vec2 Leap{50, 50};
	constexpr const char *Sound = "1";
	co_await Glide(node, StartPosition, target, 0.1f);
	if (AudioPanel::Me) AudioPanel::Me->SetPetAtt(Sound);
	co_await Glide(node, target, target + Leap, 0.2f);
	hit();
	co_await Glide(node, target + Leap, target, 0.2f);
	// Looked up again, because the audio panel may have gone during the glides.
	if (AudioPanel::Me) AudioPanel::Me->StopPetAtt(Sound);
	co_await Glide(node, target, StartPosition, 0.1f);
}

} // namespace IslandsPlunder
