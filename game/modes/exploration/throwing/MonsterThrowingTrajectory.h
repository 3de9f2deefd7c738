#pragma once

#include "game/modes/exploration/throwing/AimLine.h"

namespace NewMap_2 {

/// Lets a beast aim at the hero, wherever he goes meanwhile. It is put on the beast, and throws once for each weapon
/// that it gets.
class MonsterThrowingTrajectory : public AimLine {
public:
	int equipID = -1, bulletID = -1;

protected:
	Vec2 Start() const override;
	std::vector<Vec2> Directions() const override;
	void Throw(Vec2 start, const std::vector<Vec2> &ends) override;
};

} // namespace NewMap_2
