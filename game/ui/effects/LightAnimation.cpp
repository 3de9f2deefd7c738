/*
 * Moves one visible light at a time along its edge and hands over to the next when it arrives. The
 * index names both the child that runs and, less one, its row in the table of edges. Q starts the
 * round and E hides all lights and goes back to the first.
 */
#include "game/ui/effects/LightAnimation.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Input.h"

COMPONENT_NAME(LightAnimation)

static constexpr float Crossing = 400; ///< units a second
// Row 0 belongs to the child "1", and so on.
static constexpr struct {
	Vec2 from, to;
} Streaks[] = {
    {{-172, 250}, {121, 250}}, {{150, 264}, {150, -238}}, {{126, -258}, {-174, -258}}, {{-150, -255}, {-150, 255}}};

void LightAnimation::Place(int streak, NodeRef light) {
	// A child with any other number keeps its place.
	if (streak >= 1 && streak <= 4) light->SetLocalPos(Vec3(Streaks[streak - 1].from));
}

void LightAnimation::StartAnimation() {
	for (const NodeRef &light : node->Children()) {
		Place(ToInt(light->name), light);
		light->Show(light->name == "1");
	}
	isPlay = true;
}

void LightAnimation::ResetAnimation() {
	index = 1;
	isPlay = false;
	for (const NodeRef &light : node->Children()) light->Show(false);
}

void LightAnimation::Frame() {
	if (Input::KeyDown(KeyCode::Q)) StartAnimation();
	if (Input::KeyDown(KeyCode::E)) ResetAnimation();
	if (!isPlay) return;
	NodeRef light = node->At(AsText(index));
	Vec3 end(Streaks[index - 1].to), place = MoveTowards(light->LocalPos(), end, Crossing * Clock::Step());
	light->SetLocalPos(place);
	if (Distance(place, end) >= 0.01f) return;
	light->Show(false);
	// Goes round: 3 is followed by 4, and 4 by 1.
	index = index % 4 + 1;
	light = node->At(AsText(index));
	light->Show(true);
	// Its last run left it at the far end of its edge, so it has to go back to the start.
	Place(index, light);
}
