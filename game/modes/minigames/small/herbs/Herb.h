#pragma once

#include "engine/base/Geometry.h"

#include <vector>

namespace Herb {

/// Something that can be ground, and leads a pot over the map of formulas.
struct Herb {
	int id = 0;
	int res = 0;              ///< number of its picture
	std::vector<Vec2> ways{}; ///< its stretch of the pot's way
	int breakPoint = 0;       ///< the last point of that stretch while it is not ground
	bool isGrinded = false;
};

/// The way on which herbs lead the pot, one after the other. Each begins where the one before ended by its own measure.
std::vector<Vec2> WayOf(const std::vector<Herb> &herbs);

/// X and Y are the lower left corner.
struct Rectangle {
	float X = 0, Y = 0, Width = 0, Height = 0;
};

/// How much two rectangles have in common.
namespace OverlapCalculator {
float GetIntersectionArea(Rectangle a, Rectangle b);
/// In percent of the smaller one.
float CalculateOverlapPercentage(Rectangle a, Rectangle b);
/// In percent of the first.
float OverlapRelativeToA(Rectangle a, Rectangle b);
} // namespace OverlapCalculator

} // namespace Herb
