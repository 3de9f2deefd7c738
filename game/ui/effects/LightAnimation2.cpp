/*
 * Moves a single particle child towards the corner that the index names, and picks the next corner
 * on arrival. Q starts it, E stops and hides it.
 */
#include "game/ui/effects/LightAnimation2.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(LightAnimation2)

static constexpr float Speed = 400; ///< units a second

void LightAnimation2::StartAnimation() {
	node->At("Particle System")->Show(true);
	isPlay = true;
}

void LightAnimation2::ResetAnimation() {
	// Only the goal goes back to the first corner; the light itself keeps its place.
	index = 1;
	isPlay = false;
	node->At("Particle System")->Show(false);
}

void LightAnimation2::Frame() {
	if (Input::KeyDown(KeyCode::Q)) StartAnimation();
	if (Input::KeyDown(KeyCode::E)) ResetAnimation();
	if (!isPlay) return;
	NodeRef light = node->At("Particle System");
	// The corner's place is read in each frame, so a corner that moves is still met.
	Vec3 end = node->At(AsText(index))->LocalPos(), place = MoveTowards(light->LocalPos(), end, Speed * Clock::Step());
	light->SetLocalPos(place);
	if (Distance(place, end) < 0.01f) index = index % 4 + 1;
}
