/*
 * Swaps the node's image between two pictures every half second, beginning with Build_1, in a loop
 * without an end.
 */
#include "game/home/yard/BuildAnimation.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"

COMPONENT_NAME(BuildAnimation)

Task BuildAnimation::UpdateBuildImage() {
	constexpr double Pause = 0.5;
	for (bool isRaised = false;; isRaised = !isRaised) {
		node->Find<Image>("")->sprite = LoadSprite::GetCommen(isRaised ? "Build_2" : "Build_1");
		co_await Seconds(Pause);
	}
}
