/*
 * Moves its node between one unit left and one unit right of its resting x, about ten times a
 * second, while the mining system works, and back to rest otherwise.
 */
#include "game/modes/handymen/armour/ArmorWorkingEffect.h"

#include "engine/scene/Node.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"

COMPONENT_NAME(ArmorWorkingEffect)

void ArmorWorkingEffect::FirstFrame() { rest = node->LocalPos().x; }

void ArmorWorkingEffect::Frame() {
	constexpr double IntervalTime = 0.1;
	Vec3 place = node->LocalPos();
	if (!GameInfoData::Me->miningSystem->IsWorking) {
		place.x = rest;
	} else if (Clock::Game() - ST > IntervalTime) {
		ST = Clock::Game();
		place.x = place.x == rest - 1 ? rest + 1 : rest - 1;
	}
	node->SetLocalPos(place);
}
