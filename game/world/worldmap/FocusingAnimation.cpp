/*
 * Zooms by giving every recorded child a new scale and position each frame, reckoned from the
 * picture's middle. StartAnimation remembers the view it leaves, and Reduction returns to it. Both
 * run through Play, which holds `ing` meanwhile, so further orders are dropped along with their
 * callbacks.
 */
#include "game/world/worldmap/FocusingAnimation.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/world/scenes/MapMove.h"
#include "game/world/worldmap/WorldMapPanel.h"

Global<Ref<FocusingAnimation>> FocusingAnimation::Me;

static constexpr float ContinueTime = 2; ///< seconds of a zoom, and of a whole fade

void FocusingAnimation::Created() {
	Me = this;
	mapImage = At("Map");
	// The picture itself is among them with distance 0, so Apply moves it too. Children added
	// later stay where they are.
	for (const NodeRef &child : node->Children())
		if (child->name != "Make") children.emplace_back(child, child->LocalPos() - mapImage->LocalPos());
}

void FocusingAnimation::StartAnimation(Vec3 targetScale, Vec3 targetPosition, FocusingAnimationType type,
                                       std::function<void()> callback) {
	if (ing) return;
	origin = {mapImage->scale, mapImage->LocalPos()};
	bool isFog = type == FocusingAnimationType::NewMap;
	auto picture = Find<Image>(isFog ? "Fog/4" : "VolcanicIsland/VolcanicIsland");
	Task fade = isFog ? Fade(picture, picture->color.a, WorldMapPanel::Lifted) : Fade(picture, 0, 1);
	Run(Play(Zoom({targetScale, MapMove::Covering(*mapImage, targetPosition, targetScale)}), std::move(fade),
	         std::move(callback)));
}

void FocusingAnimation::Reduction(bool playAnimation, std::function<void()> callback) {
	if (ing) return;
	if (playAnimation)
		Run(Play(Zoom(origin), {}, std::move(callback)));
	else
		Apply(origin);
}

void FocusingAnimation::Apply(View view) {
	for (auto &[child, offset] : children) {
		child->scale = view.scale;
		// At scale 2, a child 100 from the middle comes to lie 200 from it.
		child->SetLocalPos(view.position + offset * view.scale.x);
	}
}

Task FocusingAnimation::Play(Task first, Task second, std::function<void()> callback) {
	ing = true;
	co_await first;
	co_await second;
	// Cleared before the callback, which may give the next order.
	ing = false;
	if (callback) callback();
}

Task FocusingAnimation::Zoom(View to) {
	View from{mapImage->scale, mapImage->LocalPos()};
	for (float part = 0; part < 1;) {
		part += Clock::Step() / ContinueTime;
		Apply({Lerp(from.scale, to.scale, part), Lerp(from.position, to.position, part)});
		co_await NextFrame();
	}
	// The last step can carry `part` past 1; this lands exactly on the target.
	Apply(to);
}

Task FocusingAnimation::Fade(Ref<Image> picture, float from, float to) {
	float &alpha = picture->color.a;
	for (alpha = from; alpha != to; co_await NextFrame()) alpha = MoveTowards(alpha, to, Clock::Step() / ContinueTime);
}
