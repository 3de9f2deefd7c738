#pragma once

#include "engine/base/Geometry.h"
#include "game/save/Records.h"
#include "game/units/MonsterInfo.h"

#include <optional>

/// Whom a bullet touches. Its box is tested along the whole of its step, so that a slow frame skips nobody.
struct BulletCollision {
	Vec2 from, step;
	Vec2 direction{1, 0}; ///< of its length; a unit vector
	Vec2 size;

	/// The share of the step after which it first touches a box; none when it does not.
	std::optional<float> Touches(Rect box) const;
	/// The monsters that it touches, the nearest first.
	Records<MonsterInfo> Touched() const;
};
