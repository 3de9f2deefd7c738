/*
 * Steps a fraction from 0 to 1, capped so that the last step lands on the target.
 */
#include "game/ui/tweens/Glide.h"

#include <algorithm>

Task Glide(NodeRef node, Vec2 from, Vec2 to, float seconds) {
	for (float part = 0; part < 1;) {
		part = std::min(part + Clock::Step() / seconds, 1.0f);
		node->SetLocalPos(from + (to - from) * part);
		co_await NextFrame();
	}
}
