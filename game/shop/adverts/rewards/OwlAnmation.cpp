/*
 * Runs an endless coroutine that lets the owl rest for the table's cooldown, then plays one
 * movement for 1.4 seconds. Fidget picks the movement into ActiveSate, and Pose turns that and the
 * progress from 0 to 1 into a tilt and a scale.
 */
#include "game/shop/adverts/rewards/OwlAnmation.h"

#include "engine/base/Whim.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "tables/advertisement_owl_def.h"

#include <cmath>
#include <numbers>

COMPONENT_NAME(OwlAnmation)

enum Movement { Tilt = 1, LookRound, PuffUp, NodOff };

static constexpr float Duration = 1.4f; ///< seconds

void OwlAnmation::Shown() { Run(Fidget()); }

Task OwlAnmation::Fidget() {
	auto *owl = CSV::advertisement_owl_def::Get(1);
	if (!owl) co_return;
	// Pose alters x and y but leaves z, so the resting size can be had from z even if a movement
	// was broken off.
	const Vec3 size{std::abs(node->scale.z), std::abs(node->scale.z), node->scale.z};
	for (;;) {
		ActiveSate = 0;
		Pose(0, size);
		co_await Seconds(owl->action_cooldown());
		ActiveSate = Whim::Range(int(Tilt), NodOff + 1);
		for (float passed = 0; passed < Duration; passed += Clock::Step()) {
			Pose(passed / Duration, size);
			co_await NextFrame();
		}
	}
}

void OwlAnmation::Pose(float progress, Vec3 size) {
	float swell = std::sin(progress * std::numbers::pi_v<float>),
	      sway = std::sin(progress * 2 * std::numbers::pi_v<float>);
	node->angles.z = ActiveSate == Tilt ? 14 * sway : ActiveSate == NodOff ? -8 * swell : 0;
	// The width shrinks to nothing at a swell of 1/6 and is fully mirrored from 1/3 on.
	if (ActiveSate == LookRound) size.x *= std::clamp(1 - 6 * swell, -1.0f, 1.0f);
	if (ActiveSate == PuffUp) size.x *= 1 + 0.18f * swell, size.y *= 1 + 0.08f * swell;
	if (ActiveSate == NodOff) size.y *= 1 - 0.1f * swell;
	node->scale = size;
}
