/*
 * Sets its node's height from the part's: above 80, part 200 and below 40 make 320.
 */
#include "game/ui/widgets/EndsBelow.h"

#include "engine/scene/Node.h"

COMPONENT_NAME(EndsBelow)

void EndsBelow::Measure() {
	Vec2 size = node->Size();
	float high = above + node->At(part)->Size().y + below;
	if (size.y != high) node->SetSize({size.x, high});
}
