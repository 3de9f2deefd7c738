/*
 * Runs one coroutine for each Init: it moves and scales the node, waits, lowers the alpha of its
 * image and at last calls back.
 */
#include "game/ui/effects/IconMove.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

using namespace AnimationEffect;

static constexpr float FlyTime = 1, RestTime = 1; ///< seconds

void IconMove::Init(Vec3 position, std::function<void()> callBack) {
	EndCallBack = std::move(callBack);
	Run(Fly(position));
}

Task IconMove::Fly(Vec3 target) {
	// Both rates come from the state at the start, so flight and growth end together: from a scale
	// of 0.4 the growth is 0.6 a second.
	const float speed = Distance(node->LocalPos(), target) / FlyTime, growth = (1 - node->scale.x) / FlyTime;
	Vec3 place = node->LocalPos();
	// An icon that already stands at its target skips the growth, too.
	while (Distance(place, target) >= 1e-5f) {
		co_await NextFrame();
		node->scale = {node->scale.x + growth * Clock::Step(), node->scale.y + growth * Clock::Step(), 0};
		place = MoveTowards(place, target, speed * Clock::Step());
		node->SetLocalPos(place);
	}
	co_await Seconds(RestTime);
	auto icon = node->Find<Image>("");
	while (icon->color.a > 0) {
		co_await NextFrame();
		icon->color = Color{1, 1, 1, icon->color.a - Clock::Step()};
	}
	if (EndCallBack) EndCallBack();
}
