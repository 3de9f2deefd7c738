/*
 * Aims from 40 above the beast's position along the way from that position to the hero, and throws
 * what equipID or bulletID names.
 */
#include "game/modes/exploration/throwing/MonsterThrowingTrajectory.h"

#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/throwing/ThrowingBullet.h"

namespace NewMap_2 {

Vec2 MonsterThrowingTrajectory::Start() const {
	constexpr Vec2 Eyes{0, 40};
	return Vec2(node->LocalPos()) + Eyes;
}

std::vector<Vec2> MonsterThrowingTrajectory::Directions() const {
	Vec2 way = RoleController::Me->GetDownLocalPosition() - Vec2(node->LocalPos());
	return {way.Length() > 1e-5f ? way / way.Length() : Vec2()};
}

void MonsterThrowingTrajectory::Throw(Vec2 start, const std::vector<Vec2> &ends) {
	if (equipID > 0 || bulletID > 0)
		for (Vec2 end : ends) ThrowingBullet::CreateBullet(start, end, OutMapUnitType::Monster, equipID, bulletID);
	// Clearing both after a throw keeps later ones empty until a new weapon or arrow is set.
	equipID = bulletID = -1;
}

} // namespace NewMap_2
