/*
 * Turns a row of herbs into the points a pot travels, and measures how far two rectangles overlap
 * as an area or a percentage.
 */
#include "game/modes/minigames/small/herbs/Herb.h"

#include <algorithm>

namespace Herb {

std::vector<Vec2> WayOf(const std::vector<Herb> &herbs) {
	std::vector<Vec2> way;
	Vec2 start;
	// With ways (0,0), (1,0), (2,0) and breakPoint 1, an unground herb gives two points and ends
	// at (1,0). A next one with (0,0), (0,1) gives (1,0), (1,1), and sets start to (0,1), not to
	// the sum. A negative breakPoint counts as 0; a herb without ways leaves start alone.
	for (const Herb &herb : herbs) {
		size_t points = herb.ways.size();
		if (!herb.isGrinded) points = std::min(points, size_t(std::max(herb.breakPoint, 0)) + 1);
		for (size_t i = 0; i < points; i++) way.push_back(start + herb.ways[i]);
		if (points > 0) start = herb.ways[points - 1];
	}
	return way;
}

float OverlapCalculator::GetIntersectionArea(Rectangle a, Rectangle b) {
	float width = std::min(a.X + a.Width, b.X + b.Width) - std::max(a.X, b.X);
	float height = std::min(a.Y + a.Height, b.Y + b.Height) - std::max(a.Y, b.Y);
	return std::max(width, 0.0f) * std::max(height, 0.0f);
}

static float Percent(float part, float whole) { return whole == 0 ? 0 : part / whole * 100; }

float OverlapCalculator::CalculateOverlapPercentage(Rectangle a, Rectangle b) {
	return Percent(GetIntersectionArea(a, b), std::min(a.Width * a.Height, b.Width * b.Height));
}

float OverlapCalculator::OverlapRelativeToA(Rectangle a, Rectangle b) {
	return Percent(GetIntersectionArea(a, b), a.Width * a.Height);
}

} // namespace Herb
