/*
 * Glides its node up by 80 units at a random speed between 30 and 80, then removes it.
 */
#include "game/fight/encounters/views/ActionDamageMove.h"

#include "engine/base/Whim.h"
#include "game/fight/encounters/views/UnitMoves.h"

COMPONENT_NAME(ActionDamageMove)

Task ActionDamageMove::Rise() {
	constexpr float Way = 80;
	co_await UnitMoves::Glide(node, Vec2(node->LocalPos()) + Vec2{0, Way}, float(Whim::Range(30, 80)));
	node->Remove();
}
